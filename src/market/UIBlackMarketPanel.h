// The black market with its shops.
#pragma once

#include "core/PlainPanel.h"

class UIButton;
struct BpShopItem;
struct LUTResShop;
struct PackageShopItem;
struct PackageShopOutput;
enum class EBlackMenu { eNone = -1, eBlack, eRumor, eWanted, escenario };
enum class EBlackTap { ePack, eBpt, eItm, eRes, eUrn, eSpecialShop };

class UIBlackMarketPanel : public PlainPanel {
public:
    OptionalRef<Object> imgBlockTouch;
    List<Shared<PackageShopItem>> listPackShop;  // empty until the shop's reply has come
    List<Ref<UIButton>> btnsMenuRadio;           // by EBlackMenu
    OptionalRef<Object> btnRumor, btnWanted, btnBlack, objSpecialNewMark, objBppickNewMark, objRichNewMark;  // marks

    UIBlackMarketPanel() : PlainPanel(EUiAnimation::blackmarket_show_bg, EUiAnimation::blackmarket_hide) {}
    void ResetBlackMarket() {}
    static List<Shared<BpShopItem>> UpgradeItems() { return {}; }
    void SetBpShop(const List<Shared<BpShopItem>>&, bool) {}
    void SetResShop(const List<Shared<LUTResShop>>&) {}
    void PickEnd() {}
    void SetBlackMarketPage(EBlackMenu, EBlackTap) {}
    // Takes over what packages cost and how many were bought.
    void SetPackageShop(const PackageShopOutput& reply);
    void SetUraniumShop(const PackageShopOutput&) {}
    void RefreshSpecialShopMenu() {}  // each second
    void ShowLegendShipAnimation(Action /*shown*/) {}
    void HideLegendShipAnimation(Action hidden) { hidden(); }
};
