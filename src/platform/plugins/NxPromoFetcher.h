#pragma once

#include "engine/Reflect.h"

#include <string>

ENUM(NxPromoType, Like = 0, Comment = 1)
ENUM(NxPromoVisitType, Opened = 0, Skipped = 1)

// A post on a social network that players are asked to open.
struct NxPromoFetcherUnit
{
    std::string promoURL; // empty: there is no post
    NxPromoType promoType{};
};

// Provides the newest post. No service sends any, so activeUnit is only set to show sample popups.
class NxPromoFetcher
{
public:
    static void Initialize() {}
    static NxPromoFetcherUnit PromoFetcherActiveUnit() { return activeUnit; }
    static void visitActiveUnit(NxPromoVisitType) {}

    static inline NxPromoFetcherUnit activeUnit;
};
