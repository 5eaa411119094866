#pragma once

#include <nlohmann/json.hpp>
#include <string>

// How the publisher's services want their JSON: compact, and of values of any type. The game's records have a mapper of
// their own.
namespace Vor_ServicesUtils::Json
{
inline std::string Serialize(const nlohmann::json& value)
{
    constexpr int compact = -1;
    return value.dump(compact, ' ', false, nlohmann::json::error_handler_t::replace); // a broken text harms nobody
}
} // namespace Vor_ServicesUtils::Json
