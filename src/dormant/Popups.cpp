// What src/popups offers by name, though nothing calls it at present.
#include "battle/screens/BattleEndCheckPopup.h"
#include "boot/LoadingAnimation.h"
#include "market/PopBM.h"
#include "popups/PopupManager.h"

bool PopupManager::IsShowBMPop() const { return IsOpenPop(uiPopbm); }

// Closes by way of the OK handler. uiPopbm isn't checked, so the popup must exist already.
void PopupManager::CloseBMPopup() { uiPopbm->ClickOk(); }

bool PopupManager::IsLoading() { return IsOpenPop(loadingPopup); }

void PopupManager::OpenBattleEndCheckPopup(int remainSec, BasePopupDel closed) {
    if (Obtain(battleEndCheckPopup, "BattleEndCheckPop"))
        battleEndCheckPopup->SetBattleEndCheckPopup(remainSec, std::move(closed));
    else if (closed) closed();
}
