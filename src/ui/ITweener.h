#pragma once

#include "engine/Delegate.h"

#include <string>

class ITweener;
using TweenCallback = Delegate<ITweener*>;

// A tween as those see it who wait for its end.
class ITweener
{
public:
    virtual ~ITweener() = default;

    virtual std::string TargetName() const = 0;
    virtual bool IsRun() const = 0;
    virtual void AddOnFinishedDelegate(const TweenCallback& callback) = 0;
    virtual void RemoveOnFinishedDelegate(const TweenCallback& callback) = 0;
    virtual void SetOnFinishedDelegate(const TweenCallback& callback) = 0; // instead of all others
};

// A tween as a control sees it: something that is at its begin, at its end or on the way.
class ITweenerMini
{
public:
    virtual ~ITweenerMini() = default;

    virtual bool IsBeginStateSet() const = 0;
    virtual bool IsEndStateSet() const = 0;
    virtual void SetBeginState(float delay, const TweenCallback& callback) = 0;
    virtual void SetEndState(float delay, const TweenCallback& callback) = 0;
    virtual void SetBeginStateImmediately() = 0;
    virtual void SetEndStateImmediately() = 0;
};
