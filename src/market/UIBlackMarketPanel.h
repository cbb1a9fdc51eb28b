// The black market: an entry page, and behind it the shops, the rumours and the wanted list. Each of these pages has a
// row of tabs above one list that they all share. Its sources are named after the topics below.
#pragma once

#include "core/widgets/UIBase.h"
#include "engine/widgets/Widgets.h"
#include "net/Requests.h"

class CanvasGroup;
class ScrollViewCollector;
class ScrollViewItem;
class ScrollViewLoading;
class ScrollViewWanted;
class UIButton;
struct BpShopItem;
struct CSpecialShopItem;
struct DefaultMsg;
struct DoBuySpecialShopOupput;
struct DoPickBlueprintOutput;
struct LUTArrest;
struct LUTDialog;
struct LUTResShop;
struct LeaguePvp;
struct LegendaryDeath;
struct LegendaryDiplomacy;
struct LegendarySlayer;
struct MyItem;
struct PackageShopItem;
struct PackageShopOutput;
struct ReqArrestListOutput;
struct ReqRumorOutput;
struct Rumor;
struct ShipOfOther;
struct UraniumShopItem;
struct UraniumShopOutput;

// `eNone` is the entry page. During a scene of the story, `escenario`, only the background is seen.
enum class EBlackMenu { eNone = -1, eBlack, eRumor, eWanted, escenario };
// Tabs count from 0 on each page.
// clang-format off
enum class EBlackTap {
    ePack, eBpt, eItm, eRes, eUrn, eSpecialShop,
    eLeague = 0, eDeath, eSlayers, eDiplomacy,
    eRumor = 0,
    eWanted = 0
};
// clang-format on

class UIBlackMarketPanel : public UIBase {
public:
    // The screen (UIBlackMarketPanel.cpp)
    EBlackMenu page = EBlackMenu::eNone;
    std::array<int, 4> arrlasttap{};  // by page
    Ref<Object> objFirstpop, objBlackMarket;
    Ref<Button> btnBack, btnBlack, btnRumor, btnWanted;
    List<Ref<UIButton>> btnsMenuRadio, btnsRadioTap;  // by EBlackMenu, and by EBlackTap
    List<Ref<Label>> txtRadioTap;
    Ref<ScrollView> scrollViewRect;
    Ref<Object> uiRotateAnim;
    Ref<Label> txtNoItemInMarket;
    Ref<Object> objSpecialNewMark, objBppickNewMark, objRichNewMark;
    OptionalRef<Object> objSubscriptionwithdrawal;
    Ref<Object> imgBlockTouch;
    Ref<CanvasGroup> canvasGroup;
    Ref<Object> objFrontpop;  // the panel over which it was opened

    void Init();
    void SetBlackMarketPage(EBlackMenu emenu, EBlackTap etap);
    void ResetBlackMarket();
    void SetMeneScene();
    // Whether the dealer lets the player in. If not, he says why.
    bool QuestCompleteCheck();
    static EBlackTap FirstShop();   // where a visitor finds something that she can buy
    static bool SellsBlueprints();  // at this level of the command centre
    void OnDepthBlack() { Enter(EBlackMenu::eBlack); }
    void OnDepthRumor() { Enter(EBlackMenu::eRumor); }
    void OnDepthWanted() { Enter(EBlackMenu::eWanted); }
    // `btns` is btnsMenuRadio or btnsRadioTap.
    void OnRadioButton(const List<Ref<UIButton>>& btns, int idx);
    void RefreshBlackMarketScrollview(EBlackTap tab);
    void SetVisibleLoading(bool bshow);
    void NoTouchBlock() { imgBlockTouch->SetActive(false); }
    Routine BtnFadeIn(Ref<CanvasGroup> group);
    Routine BtnFadeOut(Ref<CanvasGroup> group);
    void OpenPopAnimation(Action action) override;
    void ClosePopAnimation(Action action) override;

    // Packages and uranium, which are sold for money (UIBlackMarketPanelOffers.cpp)
    List<Shared<PackageShopItem>> listPackShop;  // empty until the shop's reply has come
    List<Shared<UraniumShopItem>> listUraShop;
    Ref<ScrollViewItem> scrollviewItemPackage, scrollviewItemBlackUranium;

    // Asks for both, which also tells whether the home screen offers the growth package.
    void FetchOffers(Refused refused = {});
    void FetchUranium(Refused refused = {});  // for a server that lists it apart
    void SetPackageShop(const PackageShopOutput& reply);
    void SetUraniumShop(const PackageShopOutput& reply);
    void SetUraniumShop(const UraniumShopOutput& reply);
    void CreatePackScrollview(List<Shared<PackageShopItem>>& list);
    void CreateUraScrollview(const List<Shared<UraniumShopItem>>& list);
    void OnSelectPackageItem(Shared<PackageShopItem> package);

    // Upgrade items, resources and the special shop (UIBlackMarketPanelShops.cpp)
    List<Shared<BpShopItem>> listBpShop;  // blueprints or upgrade items, whichever came last
    List<Shared<LUTResShop>> listResShop;
    List<Shared<CSpecialShopItem>> listSpecialShop;
    Ref<ScrollViewItem> scrollviewItemBlackUpgradeItem, scrollviewItemBlackRes;
    Ref<ScrollViewCollector> scrollviewCollector;
    Ref<Button> btnRef;
    Ref<Label> txtSpecialRefreshValue, txtSpecialShopMenu;

    static List<Shared<BpShopItem>> UpgradeItems();  // always on sale, without a limit
    void CreateItemScrollview(List<Shared<BpShopItem>>& list);
    void OnSelectLUTItem(Shared<BpShopItem> li);
    void OnBuyOk(int count, int id_lut_item);
    void OnBuyClose();
    void SetResShop(const List<Shared<LUTResShop>>& packs);
    void CreateResScrollview(const List<Shared<LUTResShop>>& list);
    void OnSelectResShopItem(Shared<LUTResShop> rs);
    void SetSpecialShop(const List<Shared<CSpecialShopItem>>& products);
    void CreateSpecialShopScrollview(const List<Shared<CSpecialShopItem>>& list, Ref<ScrollViewCollector> pattern);
    void OnSpecialRefresh();
    void RefreshSpecialShopMenu();  // each second

    // Blueprints: their shop, their draw, and selling them back (UIBlackMarketPanelBlueprints.cpp)
    Ref<ScrollViewItem> scrollviewItemPick, scrollviewItemBlackBp, scrollViewItemMyBP;
    Ref<CanvasGroup> backCanvasGroup, constructionCanvasGroup, depthCanvasGroup;  // fade out during a draw
    float backAlpha = 1, constructionAlpha = 1, depthAlpha = 1;                   // what they were before
    Ref<Label> myBluePrint, txtNoItemInMyBp;

    // `bbp`: the list is that of the blueprints, not that of the upgrade items.
    void SetBpShop(const List<Shared<BpShopItem>>& bps, bool bbp);
    void CreateBpScrollview(const List<Shared<BpShopItem>>& list);
    void OnSelectPickItem(Ref<Button> button, int count);
    void ShowBluePrintPick();
    void PickEnd();
    void SetPickEnd();
    // What the player owns of the kind that the present tab sells.
    void CreateMyBpScrollview(Ref<Object> parent, Ref<ScrollViewItem> scrollitem);
    void OpenSellPop(Shared<MyItem> item);
    void OnSellClose() { OnBuyClose(); }
    void OnSellOk(int count, Shared<MyItem> item);

    // Rumours and the wanted list (UIBlackMarketPanelBoard.cpp)
    List<Shared<Rumor>> listRumor;
    Ref<ScrollViewItem> scrollViewItemRumor;
    Shared<ReqArrestListOutput> tempOutput;  // the last wanted list, kept up to date in place
    List<Shared<LUTArrest>> listArrest;      // the outlaws after the present one
    Ref<ScrollViewWanted> scrollViewWantedZero, scrollViewWanted;
    Ref<Object> imgWantedIcon;
    Ref<Label> txtWantedCount;

    void SetRumor(const ReqRumorOutput& reply);
    void RefreshRumorScrollview(int tab);
    void CreateRumorScrollView(const List<Shared<Rumor>>& list);
    void OnSelectRumor(Shared<Rumor> rumor);
    void SetHunt(const ReqArrestListOutput& reply);
    void RefreshWantedScrollview(int tab);
    void CreateWantedScrollView(const List<Shared<LUTArrest>>& list);
    // The story opens the wanted list: its button slides in and blinks.
    void ShowWantedBtn();
    // A line that the dealer speaks.
    static Shared<LUTDialog> SetPickGameDialog(int id_dialog_pack, const std::string& dialog_text);

    // The ships of legends (UIBlackMarketPanelLegends.cpp). `Legend` is the record of one of the four lists.
    List<Shared<LeaguePvp>> listLeagueTop;
    List<Shared<LegendaryDeath>> listLegendaryDeath;
    List<Shared<LegendarySlayer>> listLegendarySlayer;
    List<Shared<LegendaryDiplomacy>> listLegendaryDiplomacy;
    Ref<ScrollViewItem> scrollViewItemLegendShipPvp, scrollViewItemLegendShipSlayer;
    Ref<ScrollViewLoading> scrollViewLoadingPrefabs;
    Ref<ScrollViewLoading> scrollViewLoading;  // the one at the end of the list, if any

    template <class Legend>
    void CreateLegendScrollView(const List<Shared<Legend>>& list);
    void OnSelectLegendShipData(const ShipOfOther& ship);
    void ShowLegendShipAnimation(Action shown = {});
    void HideLegendShipAnimation(Action hidden);

    void OnEnable() override;
    void OnDisable() override;
    FIELDS(objFirstpop, objBlackMarket, btnBack, btnBlack, btnRumor, btnWanted, btnsMenuRadio, btnsRadioTap,
           txtRadioTap, scrollViewRect, uiRotateAnim, txtNoItemInMarket, objSpecialNewMark, objBppickNewMark,
           objRichNewMark, objSubscriptionwithdrawal, imgBlockTouch, canvasGroup, scrollviewItemPackage,
           scrollviewItemBlackUranium, scrollviewItemBlackUpgradeItem, scrollviewItemBlackRes, scrollviewCollector,
           btnRef, txtSpecialRefreshValue, txtSpecialShopMenu, scrollviewItemPick, scrollviewItemBlackBp,
           scrollViewItemMyBP, backCanvasGroup, constructionCanvasGroup, depthCanvasGroup, myBluePrint, txtNoItemInMyBp,
           scrollViewItemRumor, scrollViewWantedZero, scrollViewWanted, imgWantedIcon, txtWantedCount,
           scrollViewItemLegendShipPvp, scrollViewItemLegendShipSlayer, scrollViewLoadingPrefabs)
    OPERATIONS(OnBlackMarketBuy, OpenMyBp, CloseMyBp, OnSell)

    // Nothing calls these at present.
    // Until the next hunting charge.
    static std::string GetTime(const ReqArrestListOutput& list);
    // For records that the caller has appended to the list of their kind.
    template <class Legend>
    void AddLegendScrollView(const List<Shared<Legend>>& added);
    void DragScrollView() {}  // No list of the market loads more rows while it is dragged.
    void CreatePartsScrollview() { ClearList(); }
    void ClosePopAnimationBpPick(Action action);
    // Back to the part that the player was about to buy.
    void OnBlackMarketBuy();
    void OpenMyBp() {}   // The market offers no way to this list,
    void CloseMyBp() {}  // so these three
    void OnSell() {}     // do nothing.

private:
    void Enter(EBlackMenu menu);
    void SelectMenu(EBlackMenu menu);
    void SelectTab(int tab);
    void SelectShop(EBlackTap tab);
    void ShowTabs(std::initializer_list<const char*> labels);
    void ShowOfferMarks();
    bool ShowsShop(EBlackTap tab) const;
    // Shows the loading mark, and gives the handler that ends it when the list of that shop doesn't come.
    Refused AwaitShop(EBlackTap tab);
    // The same for rumours and the wanted list.
    bool AwaitsList() const;
    Refused TellingThatNoListCame(EBlackMenu menu);
    Ref<Object> ListContent() const { return scrollViewRect->content->object; }
    void ClearList();
    void ShowEmptyNotice(bool shown, const char* text);
    template <class Entry>
    void ExplainEmptiness(const List<Entry>& list, const char* soldOut = "STRKEY#BLACKMARKET#NOITEM") {
        ShowEmptyNotice(list.empty(), list.Absent() ? "STRKEY#RANKING#FAILED" : soldOut);
    }

    void ShowOffers();  // when one of their tabs is on show
    void AddPackageRow(Shared<PackageShopItem> package);
    void AddPackageRow(std::string_view pid);  // none where the shop doesn't list it
    void AddItemRow(Ref<ScrollViewItem> pattern, Shared<BpShopItem> item);

    void BuyBlueprint(int id_lut_item);
    void BuyUpgradeItems(int id_lut_item, int count);
    void BuyResources(const LUTResShop& pack);
    void BuySpecial(Shared<CSpecialShopItem> product);
    void ReceivedSpecial(const CSpecialShopItem& product, DoBuySpecialShopOupput& reply);

    void Pick(int count);
    void ReceivedPick(DoPickBlueprintOutput& reply);
    Routine CoPickStart();
    Routine CoPickEnd();

    void AskForWantedList();
    void ShowCharges();
    Routine CheckWantedTime();
    Routine CoShowWantedBtn();

    template <class Legend>
    void AddLegendRows(const List<Shared<Legend>>& records, int firstRank);
};
