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

// Knows the newest of them. There is never one.
class NxPromoFetcher
{
public:
    static void Initialize() {}
    static NxPromoFetcherUnit PromoFetcherActiveUnit() { return {}; }
    static void visitActiveUnit(NxPromoVisitType) {}
};
