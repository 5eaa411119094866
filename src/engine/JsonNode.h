#pragma once

#include <cstdint>
#include <string>
#include <vector>

// A value of a JSON text, with the number of its line.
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
    std::string name; // its key, if it is a member of an object
    int64_t whole = 0; // the value if kind is Whole; 0 or 1 if it is Bool
    double number = 0; // the value if kind is Number or Whole
    std::string text;
    std::vector<JsonNode> items; // of a list or an object
};
