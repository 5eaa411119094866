#include "core/CSVReader.h"

#include <algorithm>
#include <cstdlib>

// Any text gives a table, with no more letters in it than the text has.
extern "C" int LLVMFuzzerTestOneInput(const uint8_t* data, size_t size)
{
    const std::string_view text(reinterpret_cast<const char*>(data), size);
    const CSVGrid grid = CSVReader::SplitCsvGrid(text);
    size_t letterCount = 0;
    for (size_t row = 0; row < grid.RowCount(); row++)
        for (size_t column = 0; const std::string* cell = grid.At(column, row); column++)
            letterCount += cell->size();
    if (letterCount > size || grid.RowCount() != CSVReader::SplitCsvGridByRows(text).size())
        std::abort();

    // A text without quotes and neighbouring commas can be a value.
    std::string value(text);
    std::erase(value, '"');
    const auto isDoubled = [](char a, char b) { return a == ',' && b == ','; };
    value.erase(std::unique(value.begin(), value.end(), isDoubled), value.end());
    if (!value.empty())
    {
        const auto fields = CSVReader::SplitCsvLine("key," + CSVReader::GetJsonStringWithCsvFormat(value));
        if (fields.size() != 2 || fields[1] != value)
            std::abort();
    }
    return 0;
}
