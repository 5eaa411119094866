#include "fighters/BodyPartsHelper.h"

BodyPartsHelper::BodyPartsType BodyPartsHelper::TypeByName(std::string_view boneName)
{
    const auto names = [boneName](std::string_view part) { return boneName.find(part) != std::string_view::npos; };
    if (names("head"))
        return BodyPartsTypeHead;
    if (names("body"))
        return BodyPartsTypeBody;
    if (names("thigh") || names("shin"))
        return BodyPartsTypeLegs;
    return BodyPartsTypeNone;
}
