/*
 * Lets a test screen run first, either by making the managers when none exist or by carrying its
 * buttons over into the game screen.
 */
#include "tools/TestScreens.h"

#include "boot/DontDestroyObject.h"
#include "core/player/PublicFunc.h"
#include "engine/objects/Screens.h"
#include "net/WWWServer.h"

template struct Registered<TestScreenManagers>;
template struct Registered<TestScreenOverGame>;

void TestScreenManagers::OnCreate() {
    if (!WWWServer::IsCreate()) DontDestroyObject::Provide();
}

void TestScreenOverGame::OnStart() {
    // Without this the load below would end this component, and OnFrame with it.
    object->KeepAcrossScreens();
    Screens::Load("BootScene");
}

void TestScreenOverGame::OnFrame() {
    objButtons->SetActive(Screens::Active() == "GameScene" && !PublicFunc::instance()->IsBattleIng());
}
