#pragma once

class GUIButton;

// The two buttons that switch music and sounds, on the settings screen and the pause screen.
namespace AudioSwitches
{
void ShowMusic(GUIButton* button, bool isOn);
void ShowSound(GUIButton* button, bool isOn);
void SwitchMusic();
void SwitchSound();
} // namespace AudioSwitches
