#include "engine/Layers.h"
#include "engine/Physics.h"
#include "platform/native_ads/NativeADUGUI.h"
#include "platform/native_ads/SceneNativeAD.h"
#include "render/FlatBaseSprite.h"
#include "render/FlatSpriteFromTexture.h"
#include "render/FlatTextMesh.h"

// Builds a billboard from the back to the front. All parts have the same sorting order, so each is placed a bit nearer
// to the camera than the one before.
class BillboardParts
{
public:
    explicit BillboardParts(SceneObject* content) : content(content) {}

    SceneObject* Object(std::string_view name, Vector2 place, SceneObject* parent = nullptr)
    {
        SceneObject* object = SceneObject::CreateTemplate(name, parent ? parent : content);
        object->SetLocalPosition({place.x, place.y, -static_cast<float>(++count)});
        return object;
    }

    template <class T>
    T* Part(std::string_view name, Vector2 place, SceneObject* parent = nullptr)
    {
        constexpr int32_t order = 22;
        T* part = Object(name, place, parent)->template Add<T>();
        part->sortingLayer = SortingLayer::Background;
        part->sortingOrder = order;
        return part;
    }

    FlatTextMesh* Text(std::string_view name, Vector2 place, const char* font, const FlatTextMeshData& look,
                       SceneObject* parent = nullptr)
    {
        auto* text = Part<FlatTextMesh>(name, place, parent);
        text->fontName = font;
        text->SetData(look);
        return text;
    }

    SceneObject* TouchArea(std::string_view name, Vector2 place, Vector2 size, NativeADUGUI* target, const char* method)
    {
        SceneObject* object = Object(name, place);
        object->SetLayer(Layer::IgnoreCollisions);
        object->Add<BoxCollider>()->SetBox({}, {size.x, size.y, 1});
        auto* tap = object->Add<SceneNativeAD>();
        tap->target = target;
        tap->MethodName = method;
        return object;
    }

private:
    SceneObject* content;
    int32_t count = 0;
};

SceneObject* NativeADUGUI::MakeTemplate()
{
    constexpr float upperEdge = 390, faceWidth = 420, faceHeight = 290; // the ad's area on the board
    auto* panel = SceneObject::CreateTemplate("CanvasAdsBanner")->Add<NativeADUGUI>();
    panel->mADContent = SceneObject::CreateTemplate("ADContent", panel->Owner());
    BillboardParts parts(panel->mADContent);

    parts.Part<FlatSprite>("Board", {})->SetSprite("ads/board", "ads/board");
    parts.TouchArea("Face", {0, upperEdge - faceHeight / 2}, {faceWidth, faceHeight}, panel, "OnClickGoto");
    panel->mADImage = parts.Part<FlatSpriteFromTexture>("ADImage", {0, upperEdge});
    panel->mADImage->anchor = AnchorEnum::UpperCenter;
    panel->pictureWidth = faceWidth;
    panel->mLogoImage = parts.Part<FlatSpriteFromTexture>("LogoImage", {-180, 360});
    panel->mLogoImage->pixelsPerMeter = 2;
    panel->mIconImage = parts.Part<FlatSpriteFromTexture>("IconImage", {-164, 145});
    panel->iconWidth = 80;

    constexpr Color ink = Color::FromHex(0x2b1b4d);
    panel->textWidth = 310;
    panel->mTitleText =
        parts.Text("TitleText", {-117, 171}, "plain",
                   {.fontSize = 28, .maxTextLength = panel->textWidth, .color = ink, .anchor = TextAnchor::MiddleLeft});
    panel->mDescText =
        parts.Text("DescText", {-117, 152}, "plain", {.fontSize = 20, .color = ink, .anchor = TextAnchor::UpperLeft});

    // The whole button is scaled down, since its frame is made for larger buttons.
    const auto button = [&](const char* name, Vector2 place, Vector2 size, const char* look, const char* method) {
        constexpr float scale = 0.6f;
        SceneObject* object = parts.TouchArea(name, place, size, panel, method);
        object->SetLocalScale({scale, scale, 1});
        auto* frame = parts.Part<FlatSlicedSprite>("Frame", {}, object);
        frame->SetSprite("interface", look);
        frame->SetDimensions(size);
        return object;
    };
    panel->mGotoButton = button("GotoButton", {142, 132}, {200, 90}, "ui/button-green", "OnClickGoto");
    panel->mGotoText =
        parts.Text("Text", {0, 4}, "title", {.fontSize = 38, .maxTextLength = 176, .anchor = TextAnchor::MiddleCenter},
                   panel->mGotoButton);
    panel->mCloseButton = button("CloseButton", {200, 380}, {107, 103}, "ui/button-red", "OnClickClose");
    parts.Part<FlatSprite>("Symbol", {0, 4}, panel->mCloseButton)->SetSprite("interface", "ui/symbol-close");
    return panel->Owner();
}
