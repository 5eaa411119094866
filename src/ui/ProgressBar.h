#pragma once

#include "engine/Action.h"
#include "engine/Event.h"
#include "engine/Routine.h"
#include "ui/GUILayoutCell.h"

class FlatProgressBar;

// Base class of a match's screen. The flag is set while a bar moves, and stays set if the bar is hidden meanwhile.
class BarInterruption
{
public:
    virtual ~BarInterruption() = default;
    bool isBarInterrup = false;
};

// Fills or empties its picture at a constant speed. During a match, a bar that was hidden while it was moving continues
// when it is shown again.
class ProgressBar : public GUILayoutCell
{
public:
    static inline Event<> OnProgressBarEnded; // a bar has reached its target; only sent during a match

    void OnEnable() override;

    void SetFillAmount(float value, bool immediately, Action<> onFinished = nullptr); // value: 0 to 1
    void Stop() { filling.Stop(); } // leaves the bar where it is; onFinished isn't called
    void UpdateFill(float value, bool isIntermediateValue);

    float ActualFill() const;
    float SpeedFill() const; // change of ActualFill() per second
    float UsedTime() const; // length of this frame in seconds
    bool IsIgnoreTimeScale() const { return isIgnoreTimeScale; }
    void SetIsIgnoreTimeScale(bool value) { isIgnoreTimeScale = value; }

    // Template values
    Ref<FlatProgressBar> progressBar;
    float fillTime = 0; // seconds from empty to full, if minFill is 0 and maxFill is 1
    float minFill = 0.1f, maxFill = 0.9f; // shares of the picture that an empty and a full bar show

private:
    Routine Fill(float value, Action<> onFinished);
    void StartFill(float value, Action<> onFinished);

    float fillBar = 1; // the target of the last movement
    Ref<BarInterruption> gamescreen;
    bool isIgnoreTimeScale = false;
    Routine filling;

    REFLECT(ProgressBar, progressBar, fillTime, minFill, maxFill, isIgnoreTimeScale)
};
