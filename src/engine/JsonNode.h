#pragma once

#include <cstdint>
#include <string>
#include <vector>

// A piece of a JSON text that knows its line.
struct JsonNode
{
    enum Kind
    {
        Null,
        Bool,
        Whole,
        Number,
        Text,
        List,
        Object
    };

    int line = 0;
    Kind kind = Null;
    std::string name; // as a member of an object
    int64_t whole = 0; // also of a bool
    double number = 0; // also of a whole one
    std::string text;
    std::vector<JsonNode> items; // of a list or an object
};
