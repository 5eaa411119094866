#include "session/TestScenes.h"

#include "core/CustomDebug.h"
#include "core/GUI.h"
#include "duel/Level.h"
#include "duel/LevelsManager.h"
#include "duel/Location.h"
#include "engine/Camera.h"
#include "engine/Input.h"
#include "engine/Lines.h"
#include "engine/Random.h"
#include "engine/SoundSource.h"
#include "engine/Texture.h"
#include "fighters/Character.h"
#include "render/MaskBase.h"
#include "render/MaskManager.h"
#include "session/StartGame.h"
#include "ui/GUIScreenManager.h"

void TestScene::OnFirstFrame()
{
    constexpr float spread = 10; // units
    for (const Ref<Character>& fighter : chrs)
        for (MaskBase* mask : fighter->MasksManager()->CurrentMasks())
        {
            const Vector2 direction = Vector2{1, 0}.Rotated(Random::Looks.Range(0, 360));
            const Vector2 offset = direction.Rotated(Random::Looks.Range(0, 360)) * Random::Looks.Range(0, spread);
            mask->AddCutDecal(fighter->GetTransform()->Position().XY() + offset, direction);
        }
}

void TestMusic::OnFirstFrame()
{
    CustomDebug::Log("====>TestMusicStart");
    source->Play();
}

void TestMusic::OnFrame()
{
    constexpr int32_t tapsToGame = 5;
    const bool wasPressed = std::exchange(isPressed, Input::IsMouseButtonDown(0) || !Input::Touches().empty());
    if (!wasPressed || isPressed)
        return;
    CustomDebug::Log("====>TestMusic Down");
    test->Play();
    if (++cnt == tapsToGame)
    {
        Owner()->Destroy();
        StartGame();
    }
}

void TestImageShow::OnAfterFrame()
{
    if (!GUI::Button({0, 0, 300, 80}, images[mIndex]))
        return;
    mIndex = (mIndex + 1) % images.size();
    mTex.reset();
    mTex = Texture::Load(images[mIndex]);
}

void FloorTestHeight::OnFrame()
{
    const Level* level = LevelsManager::Instance()->CurrentLevel();
    if (!level || !level->Location())
        return;
    const Vector3 place = GetTransform()->Position();
    rend->points = {place, level->Location()->GetPositionOnFloor(place.x)};
}

Vector3 LineGizmos::ToWorld(Vector2 screenPoint) const
{
    const Camera* camera = GUIScreenManager::Instance()->uiCamera;
    return {camera->ScreenToWorld(screenPoint).XY(), GetTransform()->Position().z};
}

void LineGizmos::StartLine(Vector2 screenPoint)
{
    start = ToWorld(screenPoint);
    lineRenderer->points = {start, start};
}

void LineGizmos::FinishLine(Vector2 screenPoint) { lineRenderer->points = {start, ToWorld(screenPoint)}; }
