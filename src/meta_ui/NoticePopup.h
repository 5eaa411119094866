#pragma once

#include "ui/GUIPopup.h"

// A message that closes by its button or after some time. To add one, add a row to the list in NoticePopup.cpp.
class NoticePopup : public GUIPopup
{
public:
    void OnFrame() override;

    float lifeTime = 0; // template value, seconds; 0: the popup doesn't close by itself

private:
    REFLECT(NoticePopup, lifeTime)
};
