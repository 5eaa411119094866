#pragma once

#include "engine/Delegate.h"

#include <string>

class ITweener;
using TweenCallback = Delegate<ITweener*>;

// The interface of a tween for code that waits for its end.
class ITweener
{
public:
    virtual ~ITweener() = default;

    virtual std::string TargetName() const = 0;
    virtual bool IsRun() const = 0;
    virtual void AddOnFinishedDelegate(const TweenCallback& callback) = 0;
    virtual void RemoveOnFinishedDelegate(const TweenCallback& callback) = 0;
    virtual void SetOnFinishedDelegate(const TweenCallback& callback) = 0; // replaces all other callbacks
};

// The interface of a tween that can run to its begin or its end state.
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
