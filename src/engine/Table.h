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

// Tables are JSON files of assets/tables: a list of rows (weapons.json) or a single record (GameManager.json). They set
// reflected fields by name, and fields that they leave out keep their defaults. A wrong field is logged, and the others
// are still set.
class TableReader
{
public:
    // Fills one object from the file's single record.
    static bool ReadRecord(const std::string& assetName, ReflectedPart object);
    // The same from the table that is named after the object's class; false if there is none.
    static bool ReadOwnRecord(ReflectedPart object);
    // Sets fields from a text such as {"speed": 900}; `source` names it in messages.
    static bool ReadText(std::string_view json, ReflectedPart object, std::string_view source);

    // The frame loop calls this every second. If a table was saved, the edition rises, and Table::Get reads its tables
    // again.
    static bool NoticeSavedFiles();
    static uint32_t Edition();
};

// One row, for code that fills several objects from it: the Take functions remove members, and SetFields uses the rest.
// A row with "like": "blade" starts with the values of an earlier row with "pattern": "blade".
class TableRow
{
public:
    std::string Text(std::string_view member) const; // empty if there is no such member
    std::string TakeText(std::string_view member);
    std::optional<TableRow> TakeRecord(std::string_view member);
    std::vector<TableRow> TakeRecords(std::string_view member); // the member is a list of records
    void SetFields(ReflectedPart object) const;
    void Complain(const std::string& mistake) const;

private:
    template <class Row>
    friend std::vector<Row> ReadTable(const std::string& assetName);
    static std::vector<TableRow> ReadRows(const std::string& assetName);
    std::optional<JsonNode> Take(std::string_view member);
    TableRow Part(JsonNode part) const;

    std::string source;
    int number = 0; // the row's, counted from 1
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

// Tables by name. Each is read once, and again after any table was saved.
template <class Row>
class Table
{
public:
    static const std::vector<Row>& Get(const std::string& assetName) // valid until a table is saved
    {
        static std::map<std::string, Table, std::less<>> tables;
        Table& table = tables[assetName];
        if (table.edition == TableReader::Edition())
            return table.rows;
        std::vector<Row> rows = ReadTable<Row>(assetName);
        if (!rows.empty())
            table.rows = std::move(rows);
        else if (table.rows.empty()) // otherwise the old rows stay in use until the mistake is corrected
            Trouble::EndGame("The table " + assetName + " can't be read; the line above says why.");
        table.edition = TableReader::Edition();
        return table.rows;
    }

private:
    uint32_t edition = 0;
    std::vector<Row> rows;
};
