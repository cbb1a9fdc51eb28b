/*
 * Splits the text of each battle at '@' into the member's side and the boss's, and each side at
 * '#' into records, which are summed by part id into two lists. Init has to come first, since it
 * fills those sums and binds the buttons. After that the sums stay untouched: a change of tab or
 * of order draws the rows from a copy, merged by kind on the second tab. A tab redraws both sides.
 * A sort button redraws its own side alone, though the other takes over the same column and
 * direction at the next change of tab.
 */
#include "social/raid/UIRaidSummarySituation.h"

#include "battle/BattleManager.h"
#include "battle/screens/ScrollViewBattleInfo.h"
#include "core/CellPool.h"
#include "core/Utills.h"
#include "core/widgets/TabRow.h"
#include "core/widgets/UIButton.h"
#include "engine/basics/Split.h"
#include "popups/PopupManager.h"
#include "resources/ResManager.h"
#include "shared/PartKinds.h"
#include "social/guild/GuildManager.h"

template struct Registered<UIRaidSummarySituation>;

namespace {

using PartRecords = List<CRaidSummaryPartsData>;

// By column: largest first, smallest first.
constexpr const char* kOrderNotices[][2] = {{"STRKEY#DAMAGEDESC", "STRKEY#DAMAGEASC"},
                                            {"STRKEY#DAMAGEDDESC", "STRKEY#DAMAGEDASC"},
                                            {"STRKEY#RECOVERYDESC", "STRKEY#RECOVERYASC"}};

// In the first column a shield shows what it held off.
std::array<float, 3> SummaryColumns(const CRaidSummaryPartsData& record) {
    // The places must agree with the rows of kOrderNotices and with the order of the buttons in
    // Init, since one column number indexes them all.
    return {BattleManager::CountsShieldAsDamage(record.ki) ? record.df : record.de, record.dd, record.rc};
}

// Adds the record to the one that has the same key, or as a new one.
CRaidSummaryPartsData& AddUp(PartRecords& sums, const CRaidSummaryPartsData& record, int CRaidSummaryPartsData::*key) {
    // The key is a pointer to a member, so the same search merges by part (id) or by kind (ki). Of
    // a merged record only the four amounts are added; its other fields stay those of the first
    // one found.
    const auto sum = std::ranges::find(sums, record.*key, key);
    if (sum == sums.end()) return sums.emplace_back(record);
    sum->de += record.de;
    sum->dd += record.dd;
    sum->df += record.df;
    sum->rc += record.rc;
    return *sum;
}

void AddBattleSide(PartRecords& sums, const std::string& side, bool enemy) {
    for (const std::string& text : Split(side, '#'))
        if (CRaidSummaryPartsData record; record.SetData(text) && !(enemy && kMonsterDecorations.Has(record.ki)))
            AddUp(sums, record, &CRaidSummaryPartsData::id);
}

PartRecords SumsByKind(const PartRecords& parts) {
    PartRecords kinds;
    for (const CRaidSummaryPartsData& part : parts) {
        if (kMonsterHeads.Has(part.ki)) continue;
        CRaidSummaryPartsData& kind = AddUp(kinds, part, &CRaidSummaryPartsData::ki);
        // AddUp leaves the level alone, so it is raised here: parts of one kind at levels 3 and 5
        // give a row of level 5.
        kind.lv = std::max(kind.lv, part.lv);
    }
    return kinds;
}

}  // namespace

UIRaidSummarySituation::UIRaidSummarySituation() = default;

void UIRaidSummarySituation::Init(const List<std::string>& myship, const std::string& userName) {
    txtBtnTap[0]->text = Localized("STRKEY#EACH");
    txtBtnTap[1]->text = Localized("STRKEY#BYKIND");
    txtMyName->text = userName;
    const Sprite* crewIcon = nullptr;
    txtEmName->text = GuildManager::instance()->GetSelectWavename(crewIcon, true);

    mylist.clear();
    emlist.clear();
    for (const std::string& battle : myship) {
        const std::vector<std::string> sides = Split(battle, '@');
        AddBattleSide(mylist, sides[0], false);
        // A battle without '@' has no boss's side and adds to the member's sums alone.
        if (sides.size() > 1) AddBattleSide(emlist, sides[1], true);
    }
    sortedColumn = 0;
    smallestFirst = false;

    TabRow::Bind(arrBtnTap, [this](int tab) { ChangeTap(tab); });
    // The member's three come first, then the boss's three in the same order. Button 4,
    // btnDamagedEM, thus gives 4 >= 3, the boss's side, and 4 % 3 = 1, the damage taken.
    const std::array buttons = {btnDamage, btnDamaged, btnRecobery, btnDamageEM, btnDamagedEM, btnRecoberyEM};
    for (size_t i = 0; i < buttons.size(); ++i)
        Utills::AddButtonEvent(buttons[i], [this, i] { SortBy(i >= kColumns, i % kColumns); });
    Utills::AddButtonEvent(btnExit, [this] { OnCloseSituation(); });
    bOpenBattleSituation = true;
    object->SetActive(true);
    // Draws both lists at once, so the sums and the order must be set by now.
    ChangeTap(0);
}

void UIRaidSummarySituation::ChangeTap(int tab) {
    TabRow::Choose(arrBtnTap, txtBtnTap, tab);
    byKind = tab == 1;
    BuildList(false);
    BuildList(true);
}

void UIRaidSummarySituation::SortBy(bool enemy, size_t column) {
    // The flag starts as false, so the first press of a button sorts smallest first and turns the
    // flag; the second press sorts largest first.
    bool& largestFirst = largestFirstNext[enemy][column];
    sortedColumn = column;
    smallestFirst = !largestFirst;
    largestFirst = !largestFirst;
    PopupManager::instance()->OpenNoticePopup(Localized(kOrderNotices[column][smallestFirst]), true, {}, true);
    BuildList(enemy);
}

void UIRaidSummarySituation::BuildList(bool enemy) {
    // A copy, because merging, sorting and erasing below would spoil the sums that the other tab
    // still needs.
    PartRecords records = enemy ? emlist : mylist;
    if (byKind) records = SumsByKind(records);
    // Amounts are negated for largest first: 50 and 20 become -50 and -20, so 50 leads. Being
    // stable, the sort keeps equal records in the order in which they were summed.
    std::ranges::stable_sort(records, {}, [this](const CRaidSummaryPartsData& record) {
        return SummaryColumns(record)[sortedColumn] * (smallestFirst ? 1.f : -1.f);
    });
    float mostDamage = 0, mostDamaged = 0, mostRecovery = 0;
    for (const CRaidSummaryPartsData& record : records) {
        mostDamage = std::max(mostDamage, byKind ? SummaryColumns(record)[0] : record.de);
        mostDamaged = std::max(mostDamaged, record.dd);
        mostRecovery = std::max(mostRecovery, record.rc);
    }
    // Erased only after the maxima are taken, so part by part a head still counts towards the
    // scale of the bars. By kind, SumsByKind has dropped the heads before.
    if (enemy) std::erase_if(records, [](const auto& record) { return kMonsterHeads.Has(record.ki); });

    List<Ref<ScrollViewBattleInfo>>& rows = enemy ? listEm : listMy;
    ScrollView& view = enemy ? *scrollEm : *scrollMy;
    FillCellPool(rows, listScrollInfo, view.content, records, [&](ScrollViewBattleInfo& row, const auto& part) {
        row.SetInfo(part.ki, part.lv, part.de, part.dd, part.df, part.rc, mostDamage, mostDamaged, mostRecovery, enemy);
    });
    view.SetPosition({0, 1});
}

void UIRaidSummarySituation::OnCloseSituation() {
    bOpenBattleSituation = false;
    object->SetActive(false);
}
