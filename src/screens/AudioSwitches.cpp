#include "screens/AudioSwitches.h"

#include "sound/AudioManager.h"
#include "ui/GUIButton.h"

static void Show(GUIButton* button, const std::string& name, bool isOn)
{
    button->SetIcon("ui/symbol-" + name + (isOn ? "-on" : "-off"));
    button->SetColour(isOn ? PartColour::Violet : PartColour::Grey);
}

void AudioSwitches::ShowMusic(GUIButton* button, bool isOn) { Show(button, "music", isOn); }
void AudioSwitches::ShowSound(GUIButton* button, bool isOn) { Show(button, "sound", isOn); }

void AudioSwitches::SwitchMusic()
{
    AudioManager* audio = AudioManager::Instance();
    audio->SetIsMusicEnabled(!audio->IsMusicEnabled());
}

void AudioSwitches::SwitchSound()
{
    AudioManager* audio = AudioManager::Instance();
    audio->SetIsSoundsEnabled(!audio->IsSoundsEnabled());
}
