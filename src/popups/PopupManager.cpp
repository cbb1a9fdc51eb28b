#include "popups/PopupManager.h"

static const Registered<PopupManager> registered;

void PopupManager::OpenBasePopup(const std::string&, BasePopupDel ok) {
    if (ok) ok();
}

void PopupManager::OpenBasePopup(const std::string&, const std::string&, BasePopupDel ok) {
    if (ok) ok();
}

void PopupManager::OpenBaseLargePopup(const std::string&, const std::string&, BasePopupDel closed) {
    if (closed) closed();
}

void PopupManager::OpenBaseSelectPopup(const std::string&, BasePopupDel, BasePopupDel no, EUraniumBuyType, int) {
    if (no) no();
}

void PopupManager::OpenNoticePopup(const std::string&, bool, BasePopupDel call, bool) {
    if (call) call();
}

void PopupManager::OpenBMPopup(Shared<PackageShopItem>, BasePopupDel closed) {
    if (closed) closed();
}

void PopupManager::OpenAccountConnect(int, const std::string&, BasePopupDel, BasePopupDel, BasePopupDel closed) {
    if (closed) closed();
}

void PopupManager::OpenAccountConnectSelect(int, BasePopupDel, BasePopupDel, BasePopupDel closed) {
    if (closed) closed();
}

int PopupManager::IsShowPop() { return 0; }

void PopupManager::OpenLoadingPopup(float) {}

void PopupManager::CloseLoadingPopup() {}

bool PopupManager::IsLoading() { return false; }

void PopupManager::OpenEffectLoadingPopup(bool bEnter, bool, float, BasePopupDel end) {
    if (bEnter && end) end();
}
