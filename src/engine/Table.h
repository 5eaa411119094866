#pragma once

#include "engine/JsonNode.h"
#include "engine/Reflect.h"
#include "engine/Trouble.h"

#include <map>
#include <optional>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

// Tables are JSON files of assets/tables ("weapons.json") with one record a row, comments allowed. A row sets reflected
// fields by their names; what it leaves out keeps its default. Mistakes are logged with file, line and field, and the
// row's other fields hold.
class TableReader
{
public:
    // Fills one object from the file's single record.
    static bool ReadRecord(const std::string& assetName, ReflectedPart object);
    // The same from the table that bears the class's name; false if there is none.
    static bool ReadOwnRecord(ReflectedPart object);
    // Sets fields from a text such as {"speed": 900}; `source` names it in messages.
    static bool ReadText(std::string_view json, ReflectedPart object, std::string_view source);

    // A saved table takes effect while the game runs: the window asks every second whether there is one, and then what
    // was read in an earlier edition is read again when it is next needed.
    static bool NoticeSavedFiles();
    static uint32_t Edition();
};

// One row with its pattern's fields, for whoever spreads it over several objects: those first take out what is theirs.
// What stands in both the row and its pattern is the row's, and a record is laid over the pattern's.
class TableRow
{
public:
    std::string Text(std::string_view member) const; // empty without one
    std::string TakeText(std::string_view member);
    std::optional<TableRow> TakeRecord(std::string_view member);
    std::vector<TableRow> TakeRecords(std::string_view member); // of a list
    void SetFields(ReflectedPart object) const;
    void Complain(const std::string& mistake) const;

private:
    template <class Row>
    friend std::vector<Row> ReadTable(const std::string& assetName);
    static std::vector<TableRow> ReadRows(const std::string& assetName);
    std::optional<JsonNode> Take(std::string_view member);
    TableRow Part(JsonNode part) const;

    std::string source;
    int number = 0; // from 1
    JsonNode node;
};

template <class Row>
std::vector<Row> ReadTable(const std::string& assetName)
{
    std::vector<TableRow> rows = TableRow::ReadRows(assetName);
    if constexpr (std::is_same_v<Row, TableRow>)
        return rows;
    else
    {
        std::vector<Row> result(rows.size());
        for (size_t i = 0; i < rows.size(); i++)
            rows[i].SetFields(Reflected(result[i]));
        return result;
    }
}

// Tables by name, each read once, and again after it was saved.
template <class Row>
class Table
{
public:
    static const std::vector<Row>& Get(const std::string& assetName) // holds until a table is saved
    {
        static std::map<std::string, Table, std::less<>> tables;
        Table& table = tables[assetName];
        if (table.edition == TableReader::Edition())
            return table.rows;
        std::vector<Row> rows = ReadTable<Row>(assetName);
        if (!rows.empty())
            table.rows = std::move(rows);
        else if (table.rows.empty()) // otherwise the old ones hold until its mistake is mended
            Trouble::EndGame("The table " + assetName + " can't be read; the line above says why.");
        table.edition = TableReader::Edition();
        return table.rows;
    }

private:
    uint32_t edition = 0;
    std::vector<Row> rows;
};
