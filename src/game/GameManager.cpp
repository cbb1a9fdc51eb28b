#include "game/GameManager.h"

#include "core/UIBase.h"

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

void GameManager::CheckNewMark() {}

void GameManager::AskConstructShipWorkDone(std::function<void()> nothingToFinish) {
    if (nothingToFinish) nothingToFinish();
}
