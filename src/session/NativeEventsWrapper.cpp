#include "session/NativeEventsWrapper.h"

#include "engine/Window.h"
#include "render/ResourceManager.h"
#include "session/Managers.h"

void NativeEventsWrapper::OnEnable()
{
    ListenWhileEnabled(Window::OnLowMemory, &NativeEventsWrapper::ReceiveMemoryWarning);
}

void NativeEventsWrapper::ReceiveMemoryWarning()
{
    OnApplicationDidReceiveMemoryWarning();
    UnloadUnusedAssets();
}

void NativeEventsWrapper::UnloadUnusedAssets()
{
    Managers::Instance()->CachedResourceManager()->UnloadUnusedSpriteCollections(0);
}
