/*
 * Gives panels their callbacks and short ways to the managers. The base versions of opening and
 * closing only store the action; DoCallBack later runs what is stored.
 */
#include "core/UIBase.h"

#include "game/GameManager.h"
#include "map/SectorManager.h"
#include "missions/BlackBoxManager.h"
#include "net/WWWServer.h"
#include "popups/PopupManager.h"
#include "resources/ResManager.h"
#include "ship/PartsManager.h"

void UIBase::OnCreate() {}

void UIBase::OpenPopAnimation(Action action) { openCallback = std::move(action); }

void UIBase::ClosePopAnimation(Action action) { closeCallback = std::move(action); }

void UIBase::DoCallBack() {
    // Emptied before the call, so each action runs once and may store a new one. Closing goes
    // first: an openCallback that it sets runs right after.
    if (const Action closed = std::exchange(closeCallback, {})) closed();
    if (const Action opened = std::exchange(openCallback, {})) opened();
}

// Asked for anew at each call; no panel keeps a manager.
Ref<GameManager> UIBase::GM() const { return GameManager::instance(); }
Ref<WWWServer> UIBase::WWWS() const { return WWWServer::instance(); }
Ref<ResManager> UIBase::RESM() const { return ResManager::instance(); }
Ref<SectorManager> UIBase::STM() const { return SectorManager::instance(); }
Ref<BlackBoxManager> UIBase::BBM() const { return BlackBoxManager::instance(); }
Ref<PopupManager> UIBase::POPM() const { return PopupManager::instance(); }
Ref<PartsManager> UIBase::PM() const { return PartsManager::instance(); }
