/*
 * Hands its object's transform to SoundOutput::Update, which drives all playback.
 */
#include "engine/SoundListener.h"

#include "engine/SoundOutput.h"

void SoundListener::OnAfterFrame() { SoundOutput::Update(*GetTransform()); }
