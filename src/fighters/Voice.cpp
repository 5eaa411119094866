#include "fighters/Voice.h"

#include "sound/AudioManager.h"

static std::string_view NameOf(CharacterVoiceType throat)
{
    switch (throat)
    {
    case CharacterVoiceType::ManBeefy: return "man_beefy";
    case CharacterVoiceType::ManPlumpy: return "man_plumpy";
    case CharacterVoiceType::Woman: return "woman";
    default: return "man";
    }
}

void PlayVoice(CharacterVoiceType throat, std::string_view feeling)
{
    AudioManager::PlayAudioWithKey("character_" + std::string(NameOf(throat)) + "_" + std::string(feeling));
}
