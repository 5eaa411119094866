#include "weapons/FiringWeapon.h"

void FiringWeapon::OnTap()
{
    if (currentTapCount >= maxTapCount)
        return;
    EmitObjects();
    currentTapCount++;
    if (currentTapCount == maxTapCount)
        RemoveAllActivations();
    OnFired();
}
