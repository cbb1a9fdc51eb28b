// The statistics of a battle, opened from its result: both ships side by side, with a row for each part or for each
// kind of part, sorted by the column whose header was pressed last.
#pragma once

#include "engine/widgets/Widgets.h"

class ScrollViewBattleInfo;
class UIAnimationController;
enum class ESituationType2;

class UIBattleSituation : public Component {
public:
    static constexpr bool kOnCanvas = true;
    List<Ref<Button>> arrBtnTap;
    List<Ref<Label>> txtBtnTap;
    Ref<Label> txtMyName, txtEmName;
    Ref<Button> btnExit, btnResult;
    Ref<ScrollView> scrollMy, scrollEm;
    Ref<ScrollViewBattleInfo> listScrollInfo;  // the pattern of all rows
    Ref<Button> btnDamage, btnDamaged, btnRecobery, btnDura, btnDamageEM, btnDamagedEM, btnRecoberyEM;
    Ref<UIAnimationController> uianimationctrl;

    List<Ref<ScrollViewBattleInfo>> listMy, listEm;  // the rows made so far
    // While one is set, the next press of its header puts the smallest first.
    bool bDamageDesc = true, bDamagedDesc = true, bRecoveryDesc = true, bDuraDesc = true;
    bool bDamageDescEm = true, bDamagedDescEm = true, bRecoveryDescEm = true;

    void Init();
    void Open();
    void ChangeTap(int idx);  // 0 lists parts, any other their kinds
    void CreateScrollView(bool enemy);
    void ShowSystemMsg();  // tells how the list is sorted
    void OnCloseSituation();
    FIELDS(arrBtnTap, txtBtnTap, txtMyName, txtEmName, btnExit, btnResult, scrollMy, scrollEm, listScrollInfo,
           btnDamage, btnDamaged, btnRecobery, btnDura, btnDamageEM, btnDamagedEM, btnRecoberyEM, uianimationctrl)

private:
    void BindHeader(Ref<Button> header, bool& descending, ESituationType2 column, bool enemy);
    void ShowTab(int idx);
    ScrollViewBattleInfo& ShowRow(bool enemy, size_t index);
};
