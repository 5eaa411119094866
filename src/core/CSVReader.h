#pragma once

#include <string>
#include <string_view>
#include <utility>
#include <vector>

// A table's cells by column and row.
class CSVGrid
{
public:
    explicit CSVGrid(std::vector<std::vector<std::string>> rows) : rows(std::move(rows)) {}

    size_t RowCount() const { return rows.size(); }
    size_t ColumnCount() const; // of the widest row
    const std::string* At(size_t column, size_t row) const; // null if the cell doesn't exist

private:
    std::vector<std::vector<std::string>> rows;
};

// Reads and writes tables as text: a line for each row, with commas between the values. Within a value, "," (with the
// quotes) stands for a comma, and two quotes stand for one. Lines that contain [@comment] are skipped.
class CSVReader
{
public:
    static constexpr std::string_view COMMENT_KEY = "[@comment]";

    static std::vector<std::string> SplitCsvGridByRows(std::string_view text);
    static std::vector<std::string> SplitCsvLine(std::string_view line);
    static CSVGrid SplitCsvGrid(std::string_view text);

    // Encodes the text as one value of a line. Some texts are read back wrongly, so don't use this for new data.
    static std::string GetJsonStringWithCsvFormat(std::string_view json);

    static void SaveCSV(const std::vector<std::pair<std::string, std::string>>& lines, const std::string& path);
    // Adds a line to a table of texts in the project's folder. Only for developers: the game never calls it.
    static void SaveLineToCSV(std::string_view key, std::string_view value, std::string_view fileName);
    static void DebugOutputGrid(const CSVGrid& grid);
};
