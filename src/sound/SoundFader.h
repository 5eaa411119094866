#pragma once

// The factor by which a sound's volume is multiplied during a fade.
class SoundFader
{
public:
    bool IsFading() const { return elapsed < fadeDuration; }
    float Fade() const; // 0 to 1

    void FadeIn(float time) { Begin(IsFading() ? Fade() : 0, 1, time); }
    void FadeOut(float time) { Begin(IsFading() ? Fade() : 1, 0, time); }
    void SetElapsed(float time) { elapsed = time; }
    void Reset() { *this = SoundFader(); }

private:
    void Begin(float from, float to, float time);

    float elapsed = 0, fadeDuration = 0; // seconds
    float initialValue = 1, targetValue = 1;
};
