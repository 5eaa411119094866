#include "core/Json.h"

#include "core/CustomDebug.h"
#include "core/JSONParser.h"
#include "core/JSONSerializer.h"

std::string Json::Write(const ValueType& type, const void* value) { return JSONSerializer::Write(type, value); }

bool Json::Read(std::string_view json, const ValueType& type, void* value)
{
    return JsonFields::Set(type, value, JSONParser::Parse(json, &type));
}

void JsonConvert::Complain(const JsonError& error)
{
    CustomDebug::LogWarning(std::string("A text that should be JSON is passed over: ") + error.what());
}
