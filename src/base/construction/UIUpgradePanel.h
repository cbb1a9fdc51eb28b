// What the next level of a part brings and costs, and whether it can be had now. GameManager carries the upgrade out.
#pragma once

#include "core/widgets/ResTextList.h"
#include "core/widgets/UIBase.h"

class GageListChildObject;
class PartsController;
class ScrollViewItem;
class SkillPartsDetail;
class SubUIUpgradeItem;
struct PackageShopItem;
struct PartStatistics;

class UIUpgradePanel : public UIBase {
public:
    UIUpgradePanel();

    Ref<Image> imgPartsIcon, imgNextIcon;
    Ref<Label> m_txt_upgrade_title, txtPartsName, m_txt_upgrade_upgradetime;
    Ref<Image> m_img_upgrade_costicon1, m_img_upgrade_costicon2, m_img_upgrade_costicon3;
    Ref<Label> m_txt_upgrade_cost1, m_txt_upgrade_cost2, m_txt_upgrade_cost3;
    Ref<SubUIUpgradeItem> subUIUpgradeItem;
    List<Ref<GageListChildObject>> gageObjects;
    Ref<SkillPartsDetail> skillPartsDetail;
    Ref<Object> objUpgradeCost;
    Ref<Object> objUnLockList;  // what the next level of the command centre opens
    Ref<Rect> m_rect_upgrade_unlockscrollview;
    Ref<ScrollViewItem> objListItem;
    Ref<Label> txtUnlocksPartsOfShip;
    Ref<Rect> m_rect_upgrade_note;  // says what stands in the way
    Ref<Label> txtUpgradeErrNote, m_txt_upgrade_errmsg;
    Ref<Label> txtOutOfAction;  // what the ship lacks meanwhile, once nothing stands in the way
    Ref<Button> m_btn_upgrade_upgrade, m_btn_upgrade_exit;

    Ref<PartsController> partsController;
    Shared<GeneralLUTParts> nowLevelInfo, nextLevelInfo;  // the same at the highest level
    Shared<GeneralLUTParts> lastLevelInfo;                // the highest level that can be reached; it fills the bars
    ResTextList resTextList;

    void Init();
    void ClickExitBtn();
    void SetUpgradePanel(Ref<PartsController> parts);
    void SetUpgradePanel() { SetUpgradePanel(partsController); }
    void ShowUpgradeButton();
    void AskLevelUpConstructShip();  // while all robots are busy
    void CreateUnLockScrollview(Ref<Rect> parent, const List<Shared<GeneralLUTParts>>& list);
    void SetConmandcenter();
    void SetProductionRes();
    void SetProductionInterceptor();
    void SetStudyInterceptor();
    void SetHangarInterceptor();
    void SetAttack();
    void SetDef();
    void SetSkill();
    void SetPowerSystem();

    void OpenPopAnimation(Action action) override;
    void ClosePopAnimation(Action action) override;
    void RefreshPanel() override;
    FIELDS(imgPartsIcon, imgNextIcon, m_txt_upgrade_title, txtPartsName, m_txt_upgrade_upgradetime,
           m_img_upgrade_costicon1, m_img_upgrade_costicon2, m_img_upgrade_costicon3, m_txt_upgrade_cost1,
           m_txt_upgrade_cost2, m_txt_upgrade_cost3, subUIUpgradeItem, gageObjects, skillPartsDetail, objUpgradeCost,
           objUnLockList, m_rect_upgrade_unlockscrollview, objListItem, txtUnlocksPartsOfShip, m_rect_upgrade_note,
           txtUpgradeErrNote, m_txt_upgrade_errmsg, txtOutOfAction, m_btn_upgrade_upgrade, m_btn_upgrade_exit)
    OPERATIONS(OnPartsUpgarade)

    // Nothing calls these at present.
    void ShowBuyPackage(Shared<PackageShopItem> package);
    void OnPartsUpgarade();

private:
    void FindLevels();
    void ShowStatisticsOfType();
    PartStatistics Statistics() const;
    void ShowObstacle(const std::string& message);  // and switches the button off
};
