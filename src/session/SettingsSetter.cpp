#include "session/SettingsSetter.h"

#include "core/StoredRecord.h"
#include "screens/TutorialManager.h"

void SettingsSetter::OnCreate()
{
    // All lessons count as seen, except those of Raccoon and MjolnirUpgrade.
    const std::vector<int32_t> seen{11, 8,  18, 1,  2, 19, 3,  15, 20, 4,  13, 6,  16, 23,
                                    7,  14, 5,  22, 9, 17, 12, 10, 21, 11, 24, 25, 27, 28};
    CustomPlayerPrefs::DeleteAll();
    StoredRecord::Set("unlocked_activations", seen);
    CustomPlayerPrefs::SetBool("is_vs_comp_tutorial_finished", true);
    CustomPlayerPrefs::SetInt("Music", 0);
    CustomPlayerPrefs::SetInt("Sounds", 0);
}

void SettingsSetter::OnFirstFrame() { TutorialManager::Instance()->SetIsVSCompTutorialInProgress(false); }
