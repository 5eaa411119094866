#pragma once

#include "engine/Component.h"
#include "engine/Maths.h"

class FlatTextMesh;
class InterfaceParts;

// The aiming readout: power in percent and angle in degrees, near the shooter.
class DraggerGizmos : public Component
{
public:
    // The usual colour. The text is green while the player's aim matches the one that the tutorial shows.
    static constexpr Color textColor{0.4745098f, 0.23529412f, 0.5176471f, 1};

    static DraggerGizmos* AddTo(InterfaceParts& ui);

    void SetPosition(Vector3 screenPosition); // window pixels
    void SetHighestPlace(float y) { highestPlace = y; } // health bars, counters and turn timer are above this height
    void SetParametrs(int32_t ratio, int32_t angle); // percent, degrees from 0 to 360
    void SetColor(Color color);

private:
    // Template values
    Ref<FlatTextMesh> strengthlabel, anglelabel, strengthText, angleText;

    float highestPlace = 1e6f;

    REFLECT(DraggerGizmos, strengthlabel, anglelabel, strengthText, angleText)
};
