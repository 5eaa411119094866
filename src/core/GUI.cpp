#include "core/GUI.h"

#include "engine/Clock.h"
#include "engine/Input.h"
#include "engine/Layers.h"
#include "engine/Physics.h"
#include "engine/SceneObject.h"
#include "engine/Screen.h"
#include "engine/Sprite.h"

REFLECT_FIELDS(GUI)

void GUI::OnFrame()
{
    shownCount = 0;
    for (const Control& control : controls)
        control.back->Owner()->SetActive(control.frameNumber + 1 >= Clock::FrameNumber());
}

template <class T>
static T* AddPart(Transform* parent, int32_t order)
{
    SceneObject* object = SceneObject::Create("Control", parent);
    object->SetLayer(Layer::UI);
    T* part = object->Add<T>();
    part->sortingLayer = SortingLayer::Overlayer;
    part->sortingOrder = order;
    return part;
}

GUI::Control& GUI::NextControl()
{
    if (shownCount == controls.size())
    {
        constexpr int32_t inFront = 30000; // of every popup
        auto* back = AddPart<Sprite>(GetTransform(), inFront);
        back->SetPicture("interface", "ui/card");
        auto* text = AddPart<Text>(back->GetTransform(), inFront + 1);
        text->fontName = "plain";
        // The collider keeps touches from the objects behind the button.
        controls.push_back({back, text, back->Owner()->Add<BoxCollider>(), 0});
    }
    Control& control = controls[shownCount++];
    control.frameNumber = Clock::FrameNumber();
    control.back->Owner()->SetActive(true);
    return control;
}

void GUI::Show(const Rect& place, const std::string& text, const LabelStyle& style, bool isButton)
{
    const Control& control = Instance()->NextControl();
    const float height = static_cast<float>(Screen::Height());
    control.back->isVisible = isButton;
    control.back->size = {place.width, place.height};
    control.back->GetTransform()->SetPosition({place.x, height - place.y});
    control.collider->SetEnabled(isButton);
    control.collider->SetBox(Vector2{place.width, -place.height} / 2, {place.width, place.height, 1});
    control.text->text = text;
    control.text->size = style.fontSize;
    control.text->color = style.color;
    control.text->anchor = isButton ? TextAnchor::MiddleCenter : TextAnchor::UpperLeft;
    control.text->GetTransform()->SetLocalPosition(isButton ? Vector2{place.width / 2, -place.height / 2} : Vector2{});
}

void GUI::Label(const Rect& place, const std::string& text, const LabelStyle& style)
{
    Show(place, text, style, false);
}

bool GUI::Button(const Rect& place, const std::string& text)
{
    Show(place, text, {.fontSize = std::min(place.width, place.height) / 5, .color = Color::FromHex(0x2b1a3a)}, true);
    bool isPressed = false;
    for (const Touch& touch : Input::Touches())
        if (place.Contains({touch.position.x, static_cast<float>(Screen::Height()) - touch.position.y}))
            isPressed = isPressed || touch.phase == TouchPhase::Ended;
    return isPressed;
}
