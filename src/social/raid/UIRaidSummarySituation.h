// What each part did in all battles that one member fought against the boss of a wave: her ship at the left, the boss
// at the right, part by part or kind by kind.
#pragma once

#include "engine/widgets/Widgets.h"
#include "social/raid/CRaidSummaryPartsData.h"

class ScrollViewBattleInfo;
class UIButton;

class UIRaidSummarySituation : public Component {
public:
    static constexpr bool kOnCanvas = true;
    List<Ref<UIButton>> arrBtnTap;  // by part, by kind
    List<Ref<Label>> txtBtnTap;
    Ref<Label> txtMyName, txtEmName;
    Ref<Button> btnExit;
    Ref<ScrollView> scrollMy, scrollEm;
    Ref<ScrollViewBattleInfo> listScrollInfo;  // the pattern of the rows
    Ref<Button> btnDamage, btnDamaged, btnRecobery, btnDamageEM, btnDamagedEM, btnRecoberyEM;
    List<Ref<ScrollViewBattleInfo>> listMy, listEm;
    bool bOpenBattleSituation = false;

    UIRaidSummarySituation();
    // `myship` has a text for each battle; what can't be read of them is left out. `userName` is ready for a label.
    void Init(const List<std::string>& myship, const std::string& userName);
    void ChangeTap(int tab);
    void OnCloseSituation();
    FIELDS(arrBtnTap, txtBtnTap, txtMyName, txtEmName, btnExit, scrollMy, scrollEm, listScrollInfo, btnDamage,
           btnDamaged, btnRecobery, btnDamageEM, btnDamagedEM, btnRecoberyEM)

private:
    static constexpr size_t kColumns = 3;  // damage dealt, damage taken, repairs

    List<CRaidSummaryPartsData> mylist, emlist;  // a record for each part, summed over the battles
    bool byKind = false;
    size_t sortedColumn = 0;  // for both sides
    bool smallestFirst = false;
    // Each button turns its own order round, and remembers it from one opening to the next.
    std::array<std::array<bool, kColumns>, 2> largestFirstNext{};

    void SortBy(bool enemy, size_t column);
    void BuildList(bool enemy);
};
