#pragma once

#include <cstddef>
#include <cstdint>
#include <unordered_map>
#include <vector>

// How much a font's GPOS table changes the distance between two glyphs.
class PairKerning
{
public:
    PairKerning() = default;
    explicit PairKerning(std::vector<uint8_t> gposTable);

    int32_t Get(uint32_t leftGlyph, uint32_t rightGlyph) const; // font units; negative: closer together

private:
    // Offsets beyond the table read as 0, so that a broken font does no harm.
    uint32_t Read16(size_t at) const;
    uint32_t Read32(size_t at) const { return Read16(at) << 16 | Read16(at + 2); }
    int32_t Look(uint32_t leftGlyph, uint32_t rightGlyph) const;
    int32_t LookInSubtable(size_t subtable, uint32_t leftGlyph, uint32_t rightGlyph, bool& isFound) const;
    int32_t CoverageIndex(size_t coverage, uint32_t glyph) const; // -1 if the glyph isn't covered
    uint32_t ClassOf(size_t classes, uint32_t glyph) const;

    std::vector<uint8_t> table;
    std::vector<std::vector<size_t>> lookups; // for each lookup, the offsets of its subtables for pairs
    mutable std::unordered_map<uint64_t, int32_t> known;
};
