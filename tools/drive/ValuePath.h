#pragma once

#include <nlohmann/json.hpp>
#include <optional>
#include <string>

// A value of the running game by its path: "Duel/Axe.RigidBody.mass". After the object and its component come fields,
// a list's items by their index and a map's by their key; a reference leads on into the component that it points to.
// Of the object itself there are "position", "rotation" and "isActive". A member of the state is a path too. Empty
// while there is no such thing.
std::optional<nlohmann::json> FindValue(const std::string& path);
