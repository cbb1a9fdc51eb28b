// What the next level of the construction ship brings in robots, and costs in uranium. GameManager carries the level-up
// out.
#pragma once

#include "core/widgets/ResTextList.h"
#include "core/widgets/UIBase.h"

class CanvasGroup;
class GageListChildObject;
struct LUTSPT;

class UIUpgradeSptPanel : public UIBase {
public:
    UIUpgradeSptPanel();

    Ref<Label> txtPanelTitle, txtSptName, txtUpgradeCost;
    Ref<Image> imgShip, imgSubShip;
    List<Ref<GageListChildObject>> gageObjs;  // robots that build, and robots that repair
    Ref<Rect> m_rect_upgrade_note;            // says what stands in the way
    Ref<Label> m_txt_upgrade_errmsg;
    Ref<Button> m_btn_upgrade_upgrade, m_btn_upgrade_exit;
    Ref<CanvasGroup> canvasGroup;

    Shared<LUTSPT> nowLevelInfo, nextLevelInfo, lastLevelInfo;
    ResTextList resTextList;

    void Init();
    void ClickExitBtn();
    void SetUpgradeSptPanel();
    void ShowList();
    void InitIcon(int level);  // A level without pictures of its own leaves them as they are.
    void ShowUpgradeButton();

    void OpenPopAnimation(Action action) override;
    void ClosePopAnimation(Action action) override;
    void RefreshPanel() override;
    FIELDS(txtPanelTitle, txtSptName, txtUpgradeCost, imgShip, imgSubShip, gageObjs, m_rect_upgrade_note,
           m_txt_upgrade_errmsg, m_btn_upgrade_upgrade, m_btn_upgrade_exit, canvasGroup)
};
