/*
 * Shows the loading sign one frame after the start, then loads the screen named in
 * PublicVar::NEXT_SCENE, which has to be set beforehand.
 */
#include "boot/LoadingManager.h"

#include "boot/LoadingAnimation.h"
#include "core/PublicVar.h"
#include "engine/objects/Screens.h"

template struct Registered<LoadingManager>;

void LoadingManager::OnStart() { StartRoutine(&LoadingManager::StartLoad); }

Routine LoadingManager::StartLoad() {
    co_await NextFrame{};
    loadingPop->ShowLoading(0, false);
    Screens::Load(PublicVar::NEXT_SCENE);
}
