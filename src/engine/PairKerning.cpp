#include "engine/PairKerning.h"

#include <algorithm>
#include <bit>

constexpr uint32_t kernTag = 'k' << 24 | 'e' << 16 | 'r' << 8 | 'n';
constexpr uint32_t pairLookup = 2, extensionLookup = 9;
constexpr uint32_t advanceBit = 4; // X_ADVANCE in GPOS's ValueFormat

uint32_t PairKerning::Read16(size_t at) const
{
    return at + 2 <= table.size() ? static_cast<uint32_t>(table[at] << 8 | table[at + 1]) : 0;
}

PairKerning::PairKerning(std::vector<uint8_t> gposTable) : table(std::move(gposTable))
{
    const size_t features = Read16(6), lookupList = Read16(8);
    std::vector<uint32_t> wanted;
    for (uint32_t i = 0; i < Read16(features); i++)
    {
        const size_t record = features + 2 + 6 * i, feature = features + Read16(record + 4);
        if (Read32(record) != kernTag)
            continue;
        for (uint32_t k = 0; k < Read16(feature + 2); k++)
            wanted.push_back(Read16(feature + 4 + 2 * k));
    }
    std::sort(wanted.begin(), wanted.end());
    wanted.erase(std::unique(wanted.begin(), wanted.end()), wanted.end());

    for (const uint32_t index : wanted)
    {
        const size_t lookup = lookupList + Read16(lookupList + 2 + 2 * index);
        const uint32_t kind = Read16(lookup);
        std::vector<size_t> subtables;
        for (uint32_t i = 0; i < Read16(lookup + 4); i++)
        {
            const size_t subtable = lookup + Read16(lookup + 6 + 2 * i);
            if (kind == pairLookup)
                subtables.push_back(subtable);
            else if (kind == extensionLookup && Read16(subtable + 2) == pairLookup)
                subtables.push_back(subtable + Read32(subtable + 4));
        }
        lookups.push_back(std::move(subtables));
    }
}

int32_t PairKerning::Get(uint32_t leftGlyph, uint32_t rightGlyph) const
{
    if (lookups.empty())
        return 0;
    const auto [place, isNew] = known.try_emplace(static_cast<uint64_t>(leftGlyph) << 32 | rightGlyph, 0);
    if (isNew)
        place->second = Look(leftGlyph, rightGlyph);
    return place->second;
}

int32_t PairKerning::Look(uint32_t leftGlyph, uint32_t rightGlyph) const
{
    int32_t sum = 0;
    for (const std::vector<size_t>& subtables : lookups)
    {
        bool isFound = false; // only the first subtable with the pair counts
        for (size_t i = 0; i < subtables.size() && !isFound; i++)
            sum += LookInSubtable(subtables[i], leftGlyph, rightGlyph, isFound);
    }
    return sum;
}

int32_t PairKerning::LookInSubtable(size_t subtable, uint32_t leftGlyph, uint32_t rightGlyph, bool& isFound) const
{
    const int32_t covered = CoverageIndex(subtable + Read16(subtable + 2), leftGlyph);
    const uint32_t leftFormat = Read16(subtable + 4), rightFormat = Read16(subtable + 6);
    if (covered < 0 || !(leftFormat & advanceBit))
        return 0;
    const size_t valueSize = 2 * static_cast<size_t>(std::popcount(leftFormat) + std::popcount(rightFormat));
    const size_t advanceAt = 2 * static_cast<size_t>(std::popcount(leftFormat & (advanceBit - 1)));
    const auto advance = [&](size_t value) {
        return static_cast<int32_t>(static_cast<int16_t>(Read16(value + advanceAt)));
    };

    if (Read16(subtable) == 1) // pairs of glyphs
    {
        const size_t set = subtable + Read16(subtable + 10 + 2 * static_cast<size_t>(covered));
        for (uint32_t i = 0; i < Read16(set); i++)
        {
            const size_t pair = set + 2 + i * (2 + valueSize);
            if (Read16(pair) != rightGlyph)
                continue;
            isFound = true;
            return advance(pair + 2);
        }
        return 0;
    }

    // Otherwise the subtable has pairs of glyph classes.
    isFound = true;
    const uint32_t leftClass = ClassOf(subtable + Read16(subtable + 8), leftGlyph);
    const uint32_t rightClass = ClassOf(subtable + Read16(subtable + 10), rightGlyph);
    return advance(subtable + 16 + (leftClass * Read16(subtable + 14) + rightClass) * valueSize);
}

int32_t PairKerning::CoverageIndex(size_t coverage, uint32_t glyph) const
{
    const bool isList = Read16(coverage) == 1; // otherwise ranges
    for (uint32_t i = 0; i < Read16(coverage + 2); i++)
    {
        const size_t entry = coverage + 4 + i * (isList ? 2 : 6);
        if (isList ? Read16(entry) == glyph : Read16(entry) <= glyph && glyph <= Read16(entry + 2))
            return static_cast<int32_t>(isList ? i : Read16(entry + 4) + glyph - Read16(entry));
    }
    return -1;
}

uint32_t PairKerning::ClassOf(size_t classes, uint32_t glyph) const
{
    if (Read16(classes) == 1)
    {
        const uint32_t first = Read16(classes + 2);
        return glyph >= first && glyph < first + Read16(classes + 4) ? Read16(classes + 6 + 2 * (glyph - first)) : 0;
    }
    for (uint32_t i = 0; i < Read16(classes + 2); i++)
    {
        const size_t range = classes + 4 + 6 * i;
        if (Read16(range) <= glyph && glyph <= Read16(range + 2))
            return Read16(range + 4);
    }
    return 0;
}
