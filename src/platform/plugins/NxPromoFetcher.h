#pragma once

#include "engine/Reflect.h"

#include <string>

ENUM(NxPromoType, Like = 0, Comment = 1)
ENUM(NxPromoVisitType, Opened = 0, Skipped = 1)

// A post that players are asked to look at.
struct NxPromoFetcherUnit
{
    std::string promoURL; // empty: there is none
    NxPromoType promoType{};
};

// Knows the newest of them. No service tells it any: only samples do.
class NxPromoFetcher
{
public:
    static void Initialize() {}
    static NxPromoFetcherUnit PromoFetcherActiveUnit() { return activeUnit; }
    static void visitActiveUnit(NxPromoVisitType) {}

    static inline NxPromoFetcherUnit activeUnit;
};
