#pragma once

#include "engine/Reflect.h"

#include <functional>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

// Tables are JSON files of assets/tables ("weapons.json") with one record a row, comments allowed. A row sets reflected
// fields by their names; what it leaves out keeps its default. Mistakes are logged with file, line and field, and the
// row's other fields hold.
class TableReader
{
public:
    // Calls `make` for each row, in order, and fills the object that it returns.
    static bool Read(const std::string& assetName, const std::function<ReflectedPart()>& make);
    // Fills one object from the file's single record.
    static bool ReadRecord(const std::string& assetName, ReflectedPart object);
    // The same from the table that bears the class's name; false if there is none.
    static bool ReadOwnRecord(ReflectedPart object);
    // Sets fields from a text such as {"speed": 900}; `source` names it in messages.
    static bool ReadText(std::string_view json, ReflectedPart object, std::string_view source);

    // Every file read by Read again, after a designer saved one. True if any has changed since.
    static bool HaveFilesChanged();
};

template <class Row>
std::vector<Row> ReadTable(const std::string& assetName)
{
    std::vector<std::unique_ptr<Row>> rows;
    TableReader::Read(assetName, [&] {
        rows.push_back(std::make_unique<Row>());
        return Reflected(*rows.back());
    });
    std::vector<Row> result;
    for (auto& row : rows)
        result.push_back(std::move(*row));
    return result;
}
