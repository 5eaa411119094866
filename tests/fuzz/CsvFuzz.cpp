#include "core/CSVReader.h"

#include <algorithm>
#include <cstdlib>

// Any text must give a table that holds no more characters than the text.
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

    // A value that has no quotes and no neighbouring commas must stay the same when it is written and read.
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
