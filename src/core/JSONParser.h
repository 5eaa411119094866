#pragma once

#include "core/JsonValue.h"

// Reads a text as the type that is expected. It comes from players' files and from peers: whatever it holds, the reader
// comes to an end and gives a value, null, or a JsonError.
class JSONParser
{
public:
    // Without a type, numbers are int32_t, or float if they have a point. What follows the first value is ignored.
    static JsonValue Parse(std::string_view json, const ValueType* type = nullptr);

private:
    enum class Token
    {
        None,
        CurlyOpen, // stays in the text, and so do the square one, colons, texts and numbers
        CurlyClose,
        SquareOpen,
        SquareClose,
        Colon,
        Comma,
        Text,
        Number,
        True,
        False,
        Null
    };

    explicit JSONParser(std::string_view json) : json(json) {}

    JsonValue ReadValue(const ValueType* type);
    JsonValue ReadValue(const ValueType* type, Token token);
    JsonValue ReadRecord(const TypeInfo& type);
    JsonValue ReadMap(const ValueType* type); // without a type: an untyped object
    JsonValue ReadList(const ValueType* item);
    JsonValue ReadNumber(const ValueType* type);
    std::string ReadText();
    char32_t ReadEscapedCharacter();
    char32_t ReadUnit(); // the four digits of one

    Token NextToken();
    bool TakeColon();
    void SkipWhitespace();
    std::string_view TakeWord();

    std::string_view json; // what is left of it
    int32_t depth = 0;
    bool isTooDeep = false;
};
