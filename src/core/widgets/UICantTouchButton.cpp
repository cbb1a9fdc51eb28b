/*
 * Takes the taps on a shield over the screen and hides it when MayGo agrees or the taps have run
 * out. Hiding it leads to OnDisable, where the home panel gets to check the shield, provided that
 * the game manager is there and shown.
 */
#include "core/widgets/UICantTouchButton.h"

#include "core/Utills.h"
#include "core/player/PublicFunc.h"
#include "game/GameManager.h"
#include "game/home/UIMainPanel.h"
#include "map/UISector.h"
#include "missions/events/UIKivPannel.h"

template struct Registered<UICantTouchButton>;

constexpr int kPatience = 20;  // taps

// A battle is enough even without a game manager. Otherwise a sector map or event panel anywhere
// in the stack will do, not just on top; empty entries are skipped.
static bool MayGo() {
    if (PublicFunc::instance()->IsBattleIng()) return true;
    if (!GameManager::IsCreate()) return false;
    return std::ranges::any_of(GameManager::instance()->m_uistack, [](const Ref<Object>& panel) {
        return panel && (panel->Get<UISector>() || panel->Get<UIKivPannel>());
    });
}

void UICantTouchButton::OnCreate() {
    if (!btnObj) btnObj = object->Get<Button>();
    Utills::AddButtonEvent(btnObj, [this] { OnTap(); });
}

void UICantTouchButton::OnEnable() { count = 0; }

// Nobody goes on with an introduction when the home screen itself is left.
void UICantTouchButton::OnDisable() {
    if (!GameManager::IsCreate() || !GameManager::instance()->object->Shown()) return;
    if (const Ref<UIMainPanel> panel = GameManager::instance()->uiMain) panel->CheckCantTouchImage();
}

void UICantTouchButton::OnTap() {
    // The tap is counted first, so 20 taps are swallowed and the 21st hides the shield in any
    // case.
    if (++count > kPatience || MayGo()) object->SetActive(false);
}
