#pragma once

#include <nlohmann/json.hpp>
#include <string>

// Writes compact JSON, with values of any type, for the publisher's services.
namespace Vor_ServicesUtils::Json
{
inline std::string Serialize(const nlohmann::json& value)
{
    constexpr int compact = -1;
    return value.dump(compact, ' ', false, nlohmann::json::error_handler_t::replace); // replaces invalid UTF-8
}
} // namespace Vor_ServicesUtils::Json
