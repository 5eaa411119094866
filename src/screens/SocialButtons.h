#pragma once

#include "engine/Component.h"
#include "platform/publisher/PublisherPages.h"

class FlatUIItem;
class GUIButton;
class InterfaceParts;

// Buttons that open the publisher's pages on social networks.
class SocialButtons : public Component
{
public:
    static void AddTo(InterfaceParts page);

    void OnEnable() override;

private:
    void Button_OnClick(FlatUIItem* sender);

    std::vector<Ref<GUIButton>> buttons;
    std::vector<SubscribeLink> links; // where the buttons lead

    REFLECT(SocialButtons, buttons, links)
};
