#pragma once

#include <nlohmann/json.hpp>
#include <optional>
#include <string>

// Returns a value of the running game, or none if there is no such value now. A path like
// "Weapons/Hatchet.RigidBody.mass" names an object, its component and a field. List indices, map keys and the fields of
// records or referenced components may follow. An object itself has "position", "rotation" and "isActive". The names
// that the driver's command `state` lists are paths too.
std::optional<nlohmann::json> FindValue(const std::string& path);
