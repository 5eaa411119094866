#pragma once

#include "engine/Component.h"
#include "platform/publisher/PublisherPages.h"

class FlatUIItem;
class GUIButton;
class InterfaceParts;

// The publisher's pages on social networks, a button for each that has an address.
class SocialButtons : public Component
{
public:
    static void AddTo(InterfaceParts page);

    void OnEnable() override;

private:
    void Button_OnClick(FlatUIItem* sender);

    std::vector<Ref<GUIButton>> buttons;
    std::vector<SubscribeLink> links; // where they lead

    REFLECT(SocialButtons, buttons, links)
};
