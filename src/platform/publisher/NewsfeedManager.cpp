/*
 * Attaches the native board to the manager's own object and keeps the visible flag current,
 * updating it before the game's handler runs.
 */
#include "platform/publisher/NewsfeedManager.h"

#include "engine/SceneObject.h"
#include "platform/publisher/CApiNewsfeedImplementation.h"

void NewsfeedManager::OnCreate()
{
    instance = this;
    implementation = Owner()->Add<CApiNewsfeedImplementation>();
}

void NewsfeedManager::OnBoardDidAppear()
{
    isShowingNewsfeed = true;
    Game_OnBoardDidAppear();
}

void NewsfeedManager::OnBoardDidDisappear()
{
    isShowingNewsfeed = false;
    Game_OnBoardDidDisappear();
}
