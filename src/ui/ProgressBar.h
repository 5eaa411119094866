#pragma once

#include "engine/Action.h"
#include "engine/Event.h"
#include "engine/Routine.h"
#include "ui/GUILayoutCell.h"

class FlatProgressBar;

// The screen of a match: remembers that one of its bars was hidden while it moved.
class BarInterruption
{
public:
    virtual ~BarInterruption() = default;
    bool isBarInterrup = false;
};

// Fills or empties its picture at an even speed. On a match, a bar that was hidden while it moved goes on when it is
// shown again.
class ProgressBar : public GUILayoutCell
{
public:
    static inline Event<> OnProgressBarEnded; // one has finished its way, on a match

    void OnEnable() override;

    void SetFillAmount(float value, bool immediately, Action<> onFinished = nullptr); // 0 to 1
    void Stop() { filling.Stop(); } // where it is; what awaits its end isn't told
    void UpdateFill(float value, bool isIntermediateValue);

    float ActualFill() const;
    float SpeedFill() const; // per second
    float UsedTime() const;  // seconds of this frame
    bool IsIgnoreTimeScale() const { return isIgnoreTimeScale; }
    void SetIsIgnoreTimeScale(bool value) { isIgnoreTimeScale = value; }

    // Template values
    Ref<FlatProgressBar> progressBar;
    float fillTime = 0; // seconds in which the picture would go from empty to full
    float minFill = 0.1f, maxFill = 0.9f; // of the picture: where an empty and a full bar end

private:
    Routine Fill(float value, Action<> onFinished);
    void StartFill(float value, Action<> onFinished);

    float fillBar = 1; // where the last movement leads
    Ref<BarInterruption> gamescreen;
    bool isIgnoreTimeScale = false;
    Routine filling;

    REFLECT(ProgressBar, progressBar, fillTime, minFill, maxFill, isIgnoreTimeScale)
};
