#pragma once

#include "engine/Maths.h"
#include "engine/Text.h"

#include <string_view>

class Sprite;
class Transform;

// What screens are built of. Places are interface units: pixels of a view 736 high, y up.
namespace InterfaceParts
{
Vector2 ScreenSize();

// A child with a picture of an atlas; a higher order lies in front.
Sprite* AddPicture(Transform* parent, std::string_view name, std::string_view atlas, std::string_view region,
                   Vector2 position, int32_t order);
Text* AddText(Transform* parent, std::string_view name, Vector2 position, float size, TextAnchor anchor, int32_t order);
} // namespace InterfaceParts
