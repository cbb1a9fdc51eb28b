// What src/popups offers by name, though nothing calls it at present.
#include "market/PopBM.h"
#include "popups/PopupManager.h"

bool PopupManager::IsShowBMPop() const { return IsOpenPop(uiPopbm); }

void PopupManager::CloseBMPopup() { uiPopbm->ClickOk(); }
