#include "session/NativeEventsWrapper.h"

#include "engine/Window.h"
#include "render/ResourceManager.h"

REFLECT_FIELDS(NativeEventsWrapper)

void NativeEventsWrapper::OnEnable()
{
    ListenWhileEnabled(Window::OnLowMemory, &NativeEventsWrapper::ReceiveMemoryWarning);
}

void NativeEventsWrapper::ReceiveMemoryWarning()
{
    OnApplicationDidReceiveMemoryWarning();
    UnloadUnusedAssets();
}

void NativeEventsWrapper::UnloadUnusedAssets() { ResourceManager::Instance()->UnloadUnusedSpriteCollections(0); }
