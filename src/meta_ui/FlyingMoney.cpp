#include "meta_ui/FlyingMoney.h"

#include "engine/Clock.h"
#include "engine/Random.h"
#include "render/FlatBaseSprite.h"
#include "sound/AudioManager.h"
#include "ui/GUIPopupManager.h"
#include "ui/InterfaceParts.h"

#include <algorithm>

void FlyingMoney::Send(bool areGems, const Transform* from, Transform* to, float jumpHeight)
{
    constexpr int32_t count = 9, inFront = 10000;
    constexpr float interval = 0.05f, scale = 0.95f, widest = 90;
    constexpr float lowest = 25, highest = 130; // above the start, since a reward's amount stands below it
    SceneObject* object = SceneObject::Create("FlyingMoney", GUIPopupManager::Instance()->GetTransform());
    auto* money = object->Add<FlyingMoney>();
    money->areGems = areGems;
    money->jumpHeight = jumpHeight;
    money->start = from->Position();
    money->target = to;
    money->targetScale = to->LocalScale();
    InterfaceParts parts(object);
    for (int32_t i = 0; i < count; i++)
    {
        FlatSprite* picture = parts.Picture({}, areGems ? "ui/gem" : "ui/coin", scale);
        picture->sortingLayer = SortingLayer::Overlayer;
        picture->sortingOrder = inFront + i;
        picture->Owner()->SetActive(false);
        money->pieces.push_back({picture->GetTransform(),
                                 {Random::Looks.Range(-widest, widest), Random::Looks.Range(lowest, highest)},
                                 interval * static_cast<float>(i)});
    }
}

void FlyingMoney::OnFrame()
{
    constexpr float jumpTime = 0.12f;
    if (!target)
    {
        Owner()->Destroy(); // the target was destroyed with its screen or popup
        return;
    }
    time += Clock::UnscaledDeltaTime();
    for (Piece& piece : pieces)
        if (piece.picture && time >= piece.delay)
            Move(piece, (time - piece.delay) / flightTime);

    jump = std::max(0.0f, jump - Clock::UnscaledDeltaTime() / jumpTime);
    target->SetLocalScale(targetScale * (1 + jumpHeight * jump));
    const bool isOnItsWay = std::any_of(pieces.begin(), pieces.end(), [](const Piece& piece) { return piece.picture; });
    if (!isOnItsWay && jump == 0)
        Owner()->Destroy();
}

// Each piece pops up near the start, and then flies to the target ever faster.
void FlyingMoney::Move(Piece& piece, float share)
{
    constexpr float poppingUp = 0.35f;
    if (share >= 1)
    {
        piece.picture->Object()->Destroy();
        piece.picture = nullptr;
        jump = 1;
        AudioManager::PlayAudioWithKey(areGems ? SoundKey("gems_changing") : "coins_changing");
        return;
    }
    const float rest = 1 - std::min(share / poppingUp, 1.0f), popped = 1 - rest * rest;
    const float pulled = std::max(share - poppingUp, 0.0f) / (1 - poppingUp);
    piece.picture->Object()->SetActive(true);
    piece.picture->SetPosition(start);
    const Vector3 from = piece.picture->LocalPosition() + Vector3(piece.scattering * popped);
    piece.picture->SetPosition(target->Position());
    piece.picture->SetLocalPosition(Lerp(from, piece.picture->LocalPosition(), pulled * pulled));
    piece.picture->SetLocalScale({popped, popped, 1});
}

void FlyingMoney::OnDestroy()
{
    if (target)
        target->SetLocalScale(targetScale);
}
