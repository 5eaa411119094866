#include "core/CSVReader.h"

#include "core/CustomDebug.h"
#include "engine/Files.h"

#include <algorithm>
#include <fstream>
#include <stdexcept>

size_t CSVGrid::ColumnCount() const
{
    size_t count = 0;
    for (const auto& row : rows)
        count = std::max(count, row.size());
    return count;
}

const std::string* CSVGrid::At(size_t column, size_t row) const
{
    return row < rows.size() && column < rows[row].size() ? &rows[row][column] : nullptr;
}

static std::string Replaced(std::string_view text, std::string_view from, std::string_view to)
{
    std::string result;
    for (size_t at; (at = text.find(from)) != text.npos; text.remove_prefix(at + from.size()))
        (result += text.substr(0, at)) += to;
    return result += text;
}

std::vector<std::string> CSVReader::SplitCsvGridByRows(std::string_view text)
{
    std::vector<std::string> lines;
    for (bool isLast = false; !isLast;)
    {
        const size_t end = text.find('\n');
        const std::string_view line = text.substr(0, end);
        if (line.find(COMMENT_KEY) == line.npos)
            lines.emplace_back(line);
        isLast = end == text.npos;
        text.remove_prefix(isLast ? text.size() : end + 1);
    }
    return lines;
}

std::vector<std::string> CSVReader::SplitCsvLine(std::string_view line)
{
    const std::string text = Replaced(line, "\"\"", "\"");
    std::vector<std::string> fields;
    const auto add = [&](size_t begin, size_t end) {
        fields.push_back(Replaced(std::string_view(text).substr(begin, end - begin), "\",\"", ","));
    };

    size_t begin = 0;
    for (size_t i = 0; i + 1 < text.size(); i++)
        if (text[i] == ',' && (i == 0 || text[i - 1] != '"'))
        {
            add(begin, i);
            begin = i + 1;
        }
    if (!text.empty())
        add(begin, text.size()); // including the last character, even if it is a comma
    return fields;
}

CSVGrid CSVReader::SplitCsvGrid(std::string_view text)
{
    std::vector<std::vector<std::string>> rows;
    for (const std::string& line : SplitCsvGridByRows(text))
        rows.push_back(SplitCsvLine(line));
    return CSVGrid(std::move(rows));
}

std::string CSVReader::GetJsonStringWithCsvFormat(std::string_view json)
{
    return Replaced(Replaced(json, "\"", "\"\""), ",", "\",\"");
}

void CSVReader::SaveCSV(const std::vector<std::pair<std::string, std::string>>& lines, const std::string& path)
{
    std::string text;
    for (const auto& [key, value] : lines)
        text += key + "," + value + "\n";
    if (!Files::WriteWhole(path, text))
        throw std::runtime_error("Can't write " + path);
}

void CSVReader::SaveLineToCSV(std::string_view key, std::string_view value, std::string_view fileName)
{
    const std::string path = (std::string("assets/texts/") += fileName) += ".csv";
    std::ofstream file(path, std::ios::app);
    if (!(file << key << ',' << value << '\n' << std::flush))
        throw std::runtime_error("Can't write " + path);
}

void CSVReader::DebugOutputGrid(const CSVGrid& grid)
{
    for (size_t row = 0; row < grid.RowCount(); row++)
    {
        const std::string* first = grid.At(0, row);
        if (!first || first->empty())
            continue;
        std::string line;
        for (size_t column = 0; column < grid.ColumnCount(); column++)
        {
            const std::string* cell = grid.At(column, row);
            line += (cell ? *cell : "") + ", ";
        }
        CustomDebug::Log(line);
    }
}
