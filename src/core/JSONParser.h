#pragma once

#include "core/JsonValue.h"

// Reads a text as a value of the expected type. The text may come from a player's files or from another device, so it
// can contain anything. Parsing always ends, with a value, null or a JsonError.
class JSONParser
{
public:
    // Without a type, numbers are int32_t, or float if they have a point. What follows the first value is ignored.
    static JsonValue Parse(std::string_view json, const ValueType* type = nullptr);

private:
    enum class Token
    {
        None,
        CurlyOpen, // NextToken leaves this in the text, and also SquareOpen, Colon, Text and Number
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
    JsonValue ReadMap(const ValueType* type); // null: the values may be of any type
    JsonValue ReadList(const ValueType* item);
    JsonValue ReadNumber(const ValueType* type);
    std::string ReadText();
    char32_t ReadEscapedCharacter();
    char32_t ReadUnit(); // reads the four digits of a UTF-16 unit

    Token NextToken();
    bool TakeColon();
    void SkipWhitespace();
    std::string_view TakeWord();

    std::string_view json; // the part that hasn't been read yet
    int32_t depth = 0;
    bool isTooDeep = false;
};
