// The construction ship's panel, with three pages: the shop of parts, repairs, and paint. Opened without a page it
// first asks for one. Its sources are named after the topics below.
#pragma once

#include "core/widgets/ResTextList.h"
#include "core/widgets/UIBase.h"

class GageListChildObject;
class PartsController;
class ScrollViewItem;
class SkillPartsDetail;
class SubUIConstructionDetail;
class SubUIPainting;
class TextGrid;
struct BrokenParts;
struct PartStatistics;

enum class EConstructPage { none = -1, construct, repair, painting, scenario = 5 };
enum class EConstructTap { none = -1, functional, attak, defence, skill, sptupgrade, repair = functional };

class UIConstructionPanel : public UIBase {
public:
    using Row = Shared<GeneralLUTParts>;
    using DamageList = List<Shared<BrokenParts>>;
    UIConstructionPanel();

    // The frame around the pages (UIConstructionPanel.cpp)
    Ref<Object> m_panel_firstpop;  // asks for a page
    Ref<Button> btnConstruction, btnRepair, btnPainting;
    Ref<Object> objTopBtns;
    List<Ref<Button>> arrBtnPage;  // by EConstructPage
    Ref<Object> m_panelpop, m_panel_repairpop;
    Ref<SubUIPainting> m_panel_painting;
    Ref<Button> m_panel_back, btnConstructionUpgrade;
    List<Ref<Image>> arrImgUpgradebtn;
    List<Ref<Button>> arrBtnTap;  // the shop's tabs, by EConstructTap
    List<Ref<Label>> arrTxtTap;
    Ref<Label> txtConstruction, txtRepair, txtAllPower;
    EConstructPage eConstructPage = EConstructPage::construct;  // where it opens
    EConstructTap eConstructTap = EConstructTap::functional;
    int lastIndex = 0;        // the tab that was shown last
    bool buserpaint = false;  // painting is offered

    void Init();
    void SetPageAndTap(EConstructPage page, EConstructTap tab);
    void SetMeneScene(bool busepaint);
    void ResetConstruction();  // before each opening
    void OnConstructionPop() { LeaveChooser(EConstructPage::construct); }
    void OnRepairPop() { LeaveChooser(EConstructPage::repair); }
    void OnPainting() { LeaveChooser(EConstructPage::painting); }
    void HidePreView();  // of a paint on the ship itself
    void OnRadioButtonPage(EConstructPage idx);
    void OnRadioButtonTap(EConstructTap idx);
    void ShowConstructionInfo();  // how many robots are free
    void SetUpgradeBtn();
    void UpgradeConstructionShip();
    void OpenPopAnimation(Action action) override;
    void ClosePopAnimation(Action action) override;
    void RefreshPanel() override;
    void ShowUnlockedButtons();  // the ship's level-up key and the skill tab come with missions
    void EndOpenAnimation();
    void CoroutineNextStep();

    // The shop (UIConstructionPanelShop.cpp). The selected part is PartsManager::tempShopLut.
    std::array<List<Row>, 4> listShop;  // by tab
    List<Ref<ScrollViewItem>> listItemShop;
    Ref<ScrollViewItem> m_item_shop_scrollitem;
    Ref<Rect> m_rect_scrollview;
    Ref<Object> m_panel_scrollview;
    Ref<Button> m_btn_detail_buy;

    void ResetShopList();
    void SortShopList();  // what can be built now comes first
    void RefreshConstructionScrollview(int tab);
    void CreateShopScrollview(Ref<Rect> content, Ref<Object> list, const List<Row>& parts);
    void OnConstructionSelectItem(Ref<ScrollViewItem> item);
    void OnConstructionBuy();
    void TutorialLargeVulcanSelect();

    // The selected part in detail (UIConstructionPanelDetail.cpp)
    static constexpr int kGridBoxSide = 10;
    Ref<Object> m_panel_detailview;
    Ref<Label> m_txt_detail_partname, txtDescription, txtPopulation, m_txt_detail_size, m_txt_detail_buildingtime;
    Ref<Image> imgPartsIcon;
    Ref<Object> objGridBoxParent;
    std::array<std::array<Ref<Image>, kGridBoxSide>, kGridBoxSide> imgUiGridBox;  // by column and row
    Vec2 planPlace{0};                                                            // of them all, as laid out
    List<Ref<GageListChildObject>> constructDetailGageObjs;
    Ref<SkillPartsDetail> skillPartsDetail;
    Ref<Button> btnMissileType, btnDamageType, btnMissileType_skill, btnDamageType_skill;
    Ref<Label> txtdamageType;  // stands in for the first two
    Ref<Image> m_img_detail_costicon1, m_img_detail_costicon2, m_img_detail_costicon3;
    Ref<Label> m_txt_detail_costvalue1, m_txt_detail_costvalue2, m_txt_detail_costvalue3;
    ResTextList resTextList;
    Ref<SubUIConstructionDetail> subUIConstructionDetail;
    Row lastLevelInfo;
    Ref<PartsController> partsController;  // the template of the selected kind, only to be read
    float detailModeAnimationTime = 0.3f;
    // The second of each pair makes room for the details of a skill or a study.
    Vec2 v2DescOffset1{-8, 131}, v2DescOffset2{-8, 163};
    Vec2 v2GageListOffset1{-12.6f, 19}, v2GageListOffset2{-12.6f, 78};
    Vec2 v2DetailViewScrollPos{0};  // of those details, when the last touch began
    bool bDetailMode = false;       // the view is fully open

    void PartsGridCalculationAndPrint();
    void SetConmandcenter(const Row& row);
    void SetPowerSystem(const Row& row);
    void SetProductionRes(const Row& row);
    void SetProductionInterceptor(const Row& row);
    void SetStudyInterceptor(const Row& row);
    void SetHangarInterceptor(const Row& row);
    void SetAttack(const Row& row);
    void SetDef(const Row& row);
    void SetSkill(const Row& row);
    void AddIconAndValueAtConstruction(const std::array<Ref<Image>, 3>& icons, const std::array<Ref<Label>, 3>& texts,
                                       const Row& row);
    void ShowDetailViewAnimation();
    void HideDetailViewAnimation();
    Routine ShowConstructionDetailView();
    Routine HideConstructionDetailView();
    void OnFrame() override;  // a tap anywhere closes the view

    // Repairs (UIConstructionPanelRepairs.cpp)
    List<Ref<Image>> m_img_repair_repairing, imgLockRepair;  // one of each for a slot
    List<Ref<Label>> txtRepairTime;
    List<Ref<Button>> btnRepairParts, btnRepairPartsMinus;
    const Sprite* imgRepairing = nullptr;  // the picture of an empty slot
    Ref<Rect> m_rect_repair_todoscrollview, m_rect_repair_brokenscrollview;
    Ref<ScrollViewItem> m_item_repair_todoscrollitem, m_item_repair_brokenscrollitem;
    List<Ref<ScrollViewItem>> listItemRepairQueue, listItemBroken;
    Ref<Label> txtNoBrokenParts, txtNoQueue;
    Ref<Button> m_btn_repair_immediately;  // repairs all, or finishes all that is under repair
    Ref<Label> txtRepairImmediately, txtAllRepair, m_txt_repair_totaltime, txtRepairTitle;
    Ref<Image> imgUranium;
    Ref<Object> objRepairFood, objRepairIron;
    Ref<Label> txtRepairFood, txtRepairIron;
    Ref<TextGrid> textGrid;

    int RefreshRepairing();  // each second; returns the seconds until all repairs are done
    void RefreshRepairScrollview();
    void CreateQueueScrollview(Ref<Rect> parent, Ref<ScrollViewItem> scrollitem, const DamageList& list);
    void CreateBrokenScrollview(Ref<Rect> parent, Ref<ScrollViewItem> scrollitem, const DamageList& list);
    void SetLockRepair(int idx, bool bLock);
    void UpdateRepairImmediatelyBtn();
    void OnBrokenSelectItem(Shared<BrokenParts> bp);  // starts or queues its repair
    void OnQueueSelectItem(Shared<BrokenParts> bp);   // These two cancel it, with a refund.
    void OnRepairSelectItem(Shared<BrokenParts> bp);
    void OnRepairImmediately(Action callback = {});  // The callback follows the reply, whatever it says.

    FIELDS(m_panel_firstpop, btnConstruction, btnRepair, btnPainting, objTopBtns, arrBtnPage, m_panelpop,
           m_panel_repairpop, m_panel_painting, m_panel_back, btnConstructionUpgrade, arrBtnTap, txtConstruction,
           txtRepair, txtAllPower, m_item_shop_scrollitem, m_rect_scrollview, m_panel_scrollview, m_btn_detail_buy,
           m_panel_detailview, m_txt_detail_partname, txtDescription, txtPopulation, m_txt_detail_size,
           m_txt_detail_buildingtime, imgPartsIcon, objGridBoxParent, constructDetailGageObjs, skillPartsDetail,
           btnMissileType, btnDamageType, btnMissileType_skill, btnDamageType_skill, txtdamageType,
           m_img_detail_costicon1, m_img_detail_costicon2, m_img_detail_costicon3, m_txt_detail_costvalue1,
           m_txt_detail_costvalue2, m_txt_detail_costvalue3, subUIConstructionDetail, m_img_repair_repairing,
           imgRepairing, imgLockRepair, txtRepairTime, btnRepairParts, btnRepairPartsMinus,
           m_rect_repair_todoscrollview, m_rect_repair_brokenscrollview, m_item_repair_todoscrollitem,
           m_item_repair_brokenscrollitem, txtNoBrokenParts, txtNoQueue, m_btn_repair_immediately, txtRepairImmediately,
           txtAllRepair, m_txt_repair_totaltime, txtRepairTitle, imgUranium, objRepairFood, objRepairIron,
           txtRepairFood, txtRepairIron, textGrid)

    // Nothing calls these at present.
    void ResetPageAndTap() { SetPageAndTap(EConstructPage::none, EConstructTap::none); }
    // Makes the second bar as much shorter than the first as the value is below the maximum.
    static void SetValue(float value, float maximum, const std::array<Ref<Image>, 2>& bars);

private:
    void LeaveChooser(EConstructPage page);
    void ShowPage(EConstructPage page);
    void ShowNewMarks();
    void DecideBuyButton(const GeneralLUTParts& row);
    void TellWhyNotBuildable();

    void InitDetailView();
    void FillDetailView(const Row& row);
    void ShowStatisticsOfType(const Row& row);
    PartStatistics StatisticsOf(const Row& row) const;
    void MakeRoomForSkillDetail(bool wanted);
    void DropSelection();
    Routine CoFold(Ref<Object> folded, float height);

    void InitRepairPage();
    void ShowRepairBar(int64_t seconds);
};
