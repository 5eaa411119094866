#pragma once

#include "fatalities/SceneProp.h"

// A loudspeaker that dances to its own music.
class MusicColumn : public SceneProp
{
public:
    static constexpr std::string_view TWERK_ANIMATION = "twerk";

    void OnFirstFrame() override;
    void ApplyMusic();

private:
    REFLECT(MusicColumn)
};

// A dancer who stands idle until the music starts.
class TwerkingWoman : public SceneProp
{
public:
    static constexpr std::string_view TWERK_ANIMATION = "twerk";

    void OnEnable() override;
    void ApplyTwerking();

private:
    REFLECT(TwerkingWoman)
};
