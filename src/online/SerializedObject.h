#pragma once

#include "core/JsonValue.h"

// The binary form of saves, [MS-NRBF]: a text, or in those of earlier versions a record with its fields' names and
// types.
struct SerializedObject
{
    std::string className; // empty for a text
    JsonValue value;

    static std::string WriteText(std::string_view text);
    // None if the bytes aren't whole, or hold anything else: they come from outside.
    static std::optional<SerializedObject> Read(std::string_view bytes);
};
