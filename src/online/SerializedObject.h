#pragma once

#include "core/JsonValue.h"

// The binary format of cloud saves, [MS-NRBF]. A save holds a text. Saves of earlier versions hold a record of named
// fields.
struct SerializedObject
{
    std::string className; // empty for a text
    JsonValue value;

    static std::string WriteText(std::string_view text);
    // None if the bytes can't be read.
    static std::optional<SerializedObject> Read(std::string_view bytes);
};
