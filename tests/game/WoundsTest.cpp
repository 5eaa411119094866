/*
 * Checks how wounds on a fighter's body parts appear, add up and heal, using a fresh duel in each
 * test. Blood and cuts are put directly on a part, and the results are read from its child decals
 * and from the colours of its skeleton attachments; the last test goes through the damage path
 * instead.
 */
#include "TestDuel.h"

#include "render/MaskBase.h"
#include "render/MaskManager.h"
#include "render/MaskSkeleton.h"

#include <gtest/gtest.h>

static size_t DecalCount(const MaskBase& part) { return part.Owner()->GetAllInChildren<Decal>().size(); }

TEST(Wounds, TheOldestMakesRoomAndEachIsWornOnce)
{
    TestDuel duel;
    MaskBase* body = duel.First().MasksManager()->GetMask("body");
    ASSERT_TRUE(body);
    const Vector2 place = body->GetTransform()->Position().XY();

    // The fourth and fifth additions leave the count at 3, so each new wound displaces one already
    // there.
    for (const size_t expected : {1u, 2u, 3u, 3u, 3u}) // a part shows three wounds at most
    {
        body->AddDecal(DecalType::Blood, place);
        duel.Run({0.02f});
        EXPECT_EQ(DecalCount(*body), expected);
    }
    // Only the wounded fighter's body has a valid skeleton here; the other fighter's body, never
    // touched, is the control.
    EXPECT_TRUE(body->CachedMaskSkeleton()->IsValid());
    EXPECT_FALSE(duel.Second().MasksManager()->GetMask("body")->CachedMaskSkeleton()->IsValid());

    body->RemoveDecals();
    duel.Run({0.02f});
    EXPECT_EQ(DecalCount(*body), 0u);
}

TEST(Wounds, ASecondCutHidesThePartUntilItIsHealed)
{
    TestDuel duel;
    MaskBase* head = duel.First().MasksManager()->GetMask("head");
    // Looks the attachment up on every call, so each check sees the current alpha.
    const auto opacity = [&] { return head->CachedMaskSkeleton()->CachedSlot()->attachment->color.a; };
    const Ref cut = head->prefabsCutDecal.front();

    head->AddCutDecal(cut, {}, {1, 0});
    EXPECT_EQ(opacity(), 1);
    head->AddCutDecal(cut, {}, {1, 0});
    EXPECT_EQ(opacity(), 0);
    head->RemoveDecals();
    EXPECT_EQ(opacity(), 1);
}

TEST(Wounds, ACutTakesTheRestOfTheLimbAndHealingBringsItBackInItsColour)
{
    TestDuel duel;
    MaskBase* arm = duel.First().MasksManager()->GetMask("arm_r");
    // The hand is a separate slot from the arm that gets cut, which shows that a cut reaches
    // further down the limb. Its colour is copied before the cut, because healing must restore
    // that exact value and not just make it opaque.
    const auto& hand = arm->CachedMaskSkeleton()->skeletonAnimation->GetSkeleton().FindSlot("hand_r")->attachment;
    const Color skin = hand->color;
    arm->AddCutDecal({}, {1, 0});
    EXPECT_EQ(hand->color, Color::Clear());
    EXPECT_EQ(arm->CachedMaskSkeleton()->CachedSlot()->attachment->color.a, 1);
    arm->RemoveDecals();
    EXPECT_EQ(hand->color, skin);
}

TEST(Wounds, OrdinaryHitsLeaveNone)
{
    TestDuel duel;
    MaskBase* body = duel.Second().MasksManager()->GetMask("body");
    CollisionInfo hit;
    // Aims the hit at the same part whose decals are counted. Even with a blood decal type set,
    // this damage must add none.
    hit.otherCollider = body->CachedMaskCollider();
    hit.decalType = DecalType::Blood;
    hit.direction = {1, 0, 0};
    duel.Second().MasksManager()->ApplyDamage(hit);
    EXPECT_EQ(DecalCount(*body), 0u);
}
