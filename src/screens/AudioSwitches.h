#pragma once

class GUIButton;

// The two buttons that switch music and sounds, as the settings and the pause have them.
namespace AudioSwitches
{
void ShowMusic(GUIButton* button, bool isOn);
void ShowSound(GUIButton* button, bool isOn);
void SwitchMusic();
void SwitchSound();
} // namespace AudioSwitches
