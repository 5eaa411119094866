#include "platform/plugins/NxSystemPopupManager.h"

#include "core/Guid.h"
#include "core/LocalisationManager.h"

static std::string Localised(const std::string& text)
{
    return text.empty() ? text : LocalisationManager::LocalizedStringOrSource(text);
}

void NxSystemPopupManager::ShowPopUp(const std::string& title, const std::string& message,
                                     const std::string& buttonTitle, Action<> callback)
{
    std::string callbackName;
    if (callback)
    {
        callbackName = Guid::New().ToString();
        sendersCallback[callbackName] = std::move(callback);
    }
    CallStatic("NxSystemPopupManagerShowPopUp", Localised(title), Localised(message), Localised(buttonTitle),
               callbackName);
}

void NxSystemPopupManager::PopUpManagerCallback(const std::string& callbackName)
{
    if (const auto closed = sendersCallback.extract(callbackName))
        closed.mapped()();
}
