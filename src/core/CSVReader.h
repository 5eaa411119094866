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
    const std::string* At(size_t column, size_t row) const; // none where a row is shorter, and outside

private:
    std::vector<std::vector<std::string>> rows;
};

// Lines of values between commas. A comma in a value is written as ",", with its quotes, and a quote as two. A line
// with [@comment] anywhere is a remark.
class CSVReader
{
public:
    static constexpr std::string_view COMMENT_KEY = "[@comment]";

    static std::vector<std::string> SplitCsvGridByRows(std::string_view text);
    static std::vector<std::string> SplitCsvLine(std::string_view line);
    static CSVGrid SplitCsvGrid(std::string_view text);

    // As one value. A text with a quote beside a comma or another quote may come back altered: not for new data.
    static std::string GetJsonStringWithCsvFormat(std::string_view json);

    static void SaveCSV(const std::vector<std::pair<std::string, std::string>>& lines, const std::string& path);
    // Adds a line to a table of texts in the project's folder, for whoever writes them. The game never does.
    static void SaveLineToCSV(std::string_view key, std::string_view value, std::string_view fileName);
    static void DebugOutputGrid(const CSVGrid& grid);
};
