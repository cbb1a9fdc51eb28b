#include "game/GameManager.h"

#include "core/UIBase.h"
#include "net/WWWServer.h"
#include "requests/PlayerReplies.h"

static const Registered<GameManager> registered;

void GameManager::ShowPanel(Ref<Object> panel) {
    if (bChangeUIAnimation) return;
    m_uistack.push_back(panel);
    panel->SetActive(true);
    panel->Get<UIBase>()->OpenPopAnimation({});
}

void GameManager::OnBack() {
    if (bChangeUIAnimation || m_uistack.empty()) return;
    m_uistack.back()->Get<UIBase>()->ClosePopAnimation({});
}

void GameManager::ContinuePanel() {
    if (m_uistack.empty()) return;
    const Ref<UIBase> top = m_uistack.back()->Get<UIBase>();
    top->RefreshPanel();
    top->DoCallBack();
}

void GameManager::ClosePanel() {
    if (m_uistack.empty()) return;
    const Ref<Object> closed = m_uistack.back();
    m_uistack.pop_back();
    closed->Get<UIBase>()->DoCallBack();
    closed->SetActive(false);
    if (!m_uistack.empty()) m_uistack.back()->Get<UIBase>()->RefreshPanel();
}

void GameManager::OpenBlackMarket(int, int) {}

void GameManager::InitGameScene() {}

void GameManager::ShowResUpdate(int64_t food, int64_t iron, int64_t core, int64_t uranium) {
    const auto& player = WWWServer::instance()->nx_basic;
    if (!player) return;
    player->food_num = food;
    player->iron_num = iron;
    player->core_num = core;
    player->uranium_num = uranium;
}

void GameManager::CheckNewMark() {}

void GameManager::AskConstructShipWorkDone(std::function<void()> nothingToFinish) {
    if (nothingToFinish) nothingToFinish();
}
