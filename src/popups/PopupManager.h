// All popups by kind: each is made when it is first needed, and shown in front of the panels.
#pragma once

#include "core/MonoSingleton.h"

class LevelupEffect;
struct PackageShopItem;

// What the uranium of a confirmation is spent on.
enum class EUraniumBuyType {
    None, PartsBuild, PartsUpgrade, PartsRepair, BpPick = 4, BpBuy, FoodBuy, IronBuy, ResNeedPopupBuy, Equipfinishnow
};

using BasePopupDel = std::function<void()>;

class PopupManager : public MonoSingleton<PopupManager> {
public:
    Ref<LevelupEffect> levelupEffect;

    // Messages and questions; every handler may be missing.
    void OpenBasePopup(const std::string& text, BasePopupDel ok = {});
    void OpenBasePopup(const std::string& title, const std::string& text, BasePopupDel ok);
    void OpenBaseLargePopup(const std::string& title, const std::string& text, BasePopupDel closed = {});
    void OpenBaseSelectPopup(const std::string& text, BasePopupDel ok, BasePopupDel no, EUraniumBuyType type = EUraniumBuyType::None,
                             int uranium = 0);
    // A short notice, green or red; it waits for earlier ones unless it is forced.
    void OpenNoticePopup(const std::string& text, bool bGreen, BasePopupDel call = {}, bool bforced = false);
    void OpenBMPopup(Shared<PackageShopItem> package, BasePopupDel closed);
    // Another game account is tied to the sign-in account already.
    void OpenAccountConnect(int level, const std::string& name, BasePopupDel ok, BasePopupDel no, BasePopupDel closed);
    void OpenAccountConnectSelect(int type, BasePopupDel ok, BasePopupDel no, BasePopupDel closed);

    // 0 when no popup is open, else the number of the first open kind.
    int IsShowPop();
    void OpenLoadingPopup(float firstDelay);
    void CloseLoadingPopup();
    bool IsLoading();
    // The pictures that cover a change of screens: they close over the old screen (bEnter), stay closed, or open.
    void OpenEffectLoadingPopup(bool bEnter, bool bStartAnimation, float delaySec, BasePopupDel end = {});
};
