/*
 * Lists what each part, or each kind of part, did in the battle, for both ships. The tab and the
 * sort order are not kept here but in BattleManager: the buttons write them there, and
 * CreateScrollView then asks it for the sorted entries of one side. So the order must be set
 * before a list is filled. Rows are reused between fillings, and those left over are hidden.
 */
#include "battle/screens/UIBattleSituation.h"

#include "battle/BattleManager.h"
#include "battle/parts/PartsController.h"
#include "battle/screens/ScrollViewBattleInfo.h"
#include "battle/screens/UIBattleResult.h"
#include "core/CellPool.h"
#include "core/Utills.h"
#include "core/animation/UIAnimationController.h"
#include "core/player/PublicFunc.h"
#include "core/widgets/TabRow.h"
#include "map/SectorManager.h"
#include "net/WWWServer.h"
#include "popups/PopupManager.h"
#include "resources/ResManager.h"
#include "ship/PartsManager.h"

template struct Registered<UIBattleSituation>;

namespace {

// One number holds both column and direction: below this offset the largest come first, from it on
// the smallest. ShowSystemMsg takes it apart again with a remainder, so the reversed values have
// to follow the plain ones in the same sequence.
constexpr int kSmallestFirst = static_cast<int>(ESituationType2::edamage_rev);  // added to a column
// How the text key of each column's order begins.
constexpr std::array kSortNoticeKeys = {"STRKEY#DAMAGE",   "STRKEY#DAMAGED", "STRKEY#RECOVERY",
                                        "STRKEY#RECOVERY", "STRKEY#DAMAGE",  "STRKEY#DURA"};

}  // namespace

void UIBattleSituation::Init() {
    BattleManager& battle = *BattleManager::instance();
    txtBtnTap[0]->text = Localized("STRKEY#EACH");
    txtBtnTap[1]->text = Localized("STRKEY#BYKIND");
    // Marks the tab without filling the lists; the rows are made when Open calls ChangeTap.
    ShowTab(0);
    battle.eShowSituationtype2 = ESituationType2::edamage;

    Utills::AddButtonEvent(arrBtnTap[0], [this] { ChangeTap(0); });
    Utills::AddButtonEvent(arrBtnTap[1], [this] { ChangeTap(1); });
    Utills::AddButtonEvent(btnResult, [] { BattleManager::instance()->EndBattleGoToGameScene(); });
    Utills::AddButtonEvent(btnExit, [this] { OnCloseSituation(); });
    BindHeader(btnDamage, bDamageDesc, ESituationType2::edamage, false);
    BindHeader(btnDamaged, bDamagedDesc, ESituationType2::edamaged, false);
    BindHeader(btnRecobery, bRecoveryDesc, ESituationType2::erecover, false);
    BindHeader(btnDura, bDuraDesc, ESituationType2::edura, false);
    BindHeader(btnDamageEM, bDamageDescEm, ESituationType2::edamage, true);
    BindHeader(btnDamagedEM, bDamagedDescEm, ESituationType2::edamaged, true);
    BindHeader(btnRecoberyEM, bRecoveryDescEm, ESituationType2::erecover, true);

    const Ref<PartsManager> ships = PartsManager::instance();
    const Ref<SectorManager> sector = SectorManager::instance();
    const Ref<PartsController> centre = ships->GetMyCCPartsController();
    const std::string player = Label::Escape(WWWServer::instance()->GetUserName());
    // Without a command centre there is no level to show, and the name stands alone.
    txtMyName->text = centre ? Format("Lv.{0} {1}", centre->dataParts->level, player) : player;
    txtEmName->text = battle.battleType == BattleKind::kRaid ? Label::Escape(ships->tempShipName)
                                                             : sector->GetObjectName(sector->battleObject);
}

// Both sides share one order, but the other list keeps its rows until it is filled again.
void UIBattleSituation::BindHeader(Ref<Button> header, bool& descending, ESituationType2 column, bool enemy) {
    // The flag is a member taken by reference, so it remembers the direction between presses.
    // Three presses of btnDamage give edamage, edamage_rev and edamage again. Each header flips
    // only its own flag: after a press of btnDamage, the first press of btnDamageEM still puts the
    // largest first.
    Utills::AddButtonEvent(header, [this, &descending, column, enemy] {
        BattleManager::instance()->eShowSituationtype2 =
            static_cast<ESituationType2>(static_cast<int>(column) + (descending ? kSmallestFirst : 0));
        descending = !descending;
        ShowSystemMsg();
        CreateScrollView(enemy);
    });
}

void UIBattleSituation::ShowSystemMsg() {
    const int order = static_cast<int>(BattleManager::instance()->eShowSituationtype2);
    const auto column = static_cast<size_t>(order % kSmallestFirst);
    // An order beyond the known columns gives an empty notice instead of reading past the array.
    const std::string text = column < kSortNoticeKeys.size()
                                 ? Localized(Concat(kSortNoticeKeys[column], order < kSmallestFirst ? "DESC" : "ASC"))
                                 : "";
    PopupManager::instance()->OpenNoticePopup(text, true, {}, true);
}

// Goes back to the list of parts each time, but keeps the sort order chosen before. The object is
// switched on before its rows are filled and its clip is played.
void UIBattleSituation::Open() {
    object->SetActive(true);
    ChangeTap(0);
    uianimationctrl->uianimation->Play("more_info");
}

void UIBattleSituation::OnCloseSituation() {
    if (!PublicFunc::instance()->bBattleIng) return;
    // Reading and clearing the flag in one step makes a second press of the exit button do nothing
    // while the screen is closing. UIBattleResult sets the flag when it opens this screen.
    if (std::exchange(BattleManager::instance()->uiBattleResult->bOpenBattleSituation, false))
        uianimationctrl->uianimation->Play("more_info_hide");
}

void UIBattleSituation::ShowTab(int idx) {
    TabRow::Choose(arrBtnTap, txtBtnTap, idx == 0 ? 0 : 1);
    BattleManager::instance()->eShowSituationtype1 = idx == 0 ? ESituationType1::etotal : ESituationType1::eparts;
}

// Once bBattleIng is off, neither the tab nor the rows change any more.
void UIBattleSituation::ChangeTap(int idx) {
    if (!PublicFunc::instance()->bBattleIng) return;
    ShowTab(idx);
    CreateScrollView(false);
    CreateScrollView(true);
}

// Each side has its own list of rows but both share one pattern. The index is the row's place in
// the sorted list, so a new filling overwrites the rows from the top.
ScrollViewBattleInfo& UIBattleSituation::ShowRow(bool enemy, size_t index) {
    const ScrollView& view = enemy ? *scrollEm : *scrollMy;
    return *ShowPooledCell(enemy ? listEm : listMy, index, listScrollInfo, view.content->object);
}

// Fills one side only; a change of tab therefore calls it twice, a press of a header once.
void UIBattleSituation::CreateScrollView(bool enemy) {
    BattleManager& battle = *BattleManager::instance();
    size_t filled = 0;
    if (battle.eShowSituationtype1 == ESituationType1::eparts) {
        for (const auto& [kind, sum] : battle.SortBattleInfomationParts(enemy))
            ShowRow(enemy, filled++)
                .SetInfo(kind, sum.level, sum.damage, sum.damaged, sum.recovery, sum.durapre, sum.duranow, sum.duraper,
                         enemy);
    } else {
        for (const Ref<PartsController>& part : battle.SortBattleInfomation(enemy))
            ShowRow(enemy, filled++).SetInfo(*part);
    }
    // Goes on from the number of rows just filled. If twelve parts were listed before and there
    // are five kinds now, rows 5 to 11 are switched off but stay in the list for the next filling.
    // The view then returns to its top.
    for (const List<Ref<ScrollViewBattleInfo>>& rows = enemy ? listEm : listMy; filled < rows.size(); ++filled)
        rows[filled]->object->SetActive(false);
    (enemy ? scrollEm : scrollMy)->content->at.y = 0;
}
