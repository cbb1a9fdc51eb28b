/*
 * Fills the two views of a logged battle, one against a ship and one over a colony. Both read the
 * log from the player's side: my_order 1 means the player attacked and is user 1, otherwise the
 * player is user 2. Each SetItem shows the outcome, clears the cells of the battle before and adds
 * a cell for each loss it reads from the text records. The view for ships also keeps its log,
 * which GotoShip needs when the button is tapped.
 */
#include "missions/logbook/SubUIBattleLog.h"

#include <cstdio>

#include "cells/ScrollViewItem.h"
#include "core/CellPool.h"
#include "core/Utills.h"
#include "engine/basics/Split.h"
#include "engine/templates/Templates.h"
#include "game/GameManager.h"
#include "game/Visit.h"
#include "game/home/UIMainPanel.h"
#include "net/WWWServer.h"
#include "resources/ResManager.h"
#include "shared/replies/SocialReplies.h"
#include "ship/FitPicture.h"
#include "ship/PartsManager.h"
#include "ship/ShipData.h"

template struct Registered<SubUICommonBattle>;
template struct Registered<SubUIColonyBattle>;

namespace {

struct LoggedLoss {
    int kind = 0, level = 0;
    int value = 0;  // what is left of a part, in percent; how many craft were lost
};

// "kind_level_value", joined by '@'. What can't be read is skipped.
std::vector<LoggedLoss> ReadLosses(const std::string& text) {
    std::vector<LoggedLoss> list;
    for (const std::string& record : Split(text, '@')) {
        LoggedLoss loss;
        // "3_2_40" gives kind 3, level 2, value 40. "3_2" yields two numbers only and is dropped
        // without losing the records after it.
        if (std::sscanf(record.c_str(), "%d_%d_%d", &loss.kind, &loss.level, &loss.value) == 3) list.push_back(loss);
    }
    return list;
}

// Colony battles may give no more than the counts of the three kinds: "2 || 0 || 5".
std::vector<LoggedLoss> ReadColonyLosses(const std::string& text) {
    int first = 0, second = 0, third = 0;
    // In a text such as "1_4_2" the first bar is not found after the 1, so fewer than three
    // numbers are read and the text goes to ReadLosses.
    if (std::sscanf(text.c_str(), "%d ||%d ||%d", &first, &second, &third) != 3) return ReadLosses(text);
    // The counts name no level, so level 1 is used: "2 || 0 || 5" becomes 2 of kind 1, 0 of kind 2
    // and 5 of kind 3.
    return {{1, 1, first}, {2, 1, second}, {3, 1, third}};
}

std::string InOutcomeColour(bool won, const std::string& text) {
    return Format(won ? "<color=#2bf09b>{0}</color>" : "<color=#f7365c>{0}</color>", text);
}

// is_win is told from the player's side, in attack and defence alike. The words for a defence are
// the same for both views; those for an attack come from the caller.
void ShowOutcome(const BattleLog& log, Image& picture, Label& words, const char* attackWon, const char* attackLost) {
    const bool won = log.is_win == 1;
    picture.sprite = ResManager::instance()->GetSprite(won ? "text_win" : "text_defeat");
    const char* defence = won ? "STRKEY#DEFENSE#SUCCESS" : "STRKEY#DEFENSE#FAILURE";
    words.text = InOutcomeColour(won, Localized(log.my_order != 1 ? defence : won ? attackWon : attackLost));
}

// The title comes back with the first loss.
void EmptyLosses(Object& list, Object& title) {
    title.SetActive(false);
    // Hidden cells are searched too, so that none is left over from another battle.
    for (const Ref<ScrollViewItem>& cell : list.GetAllInChildren<ScrollViewItem>(Hidden::Include)) {
        cell->object->SetActive(false);
        cell->object->Destroy();
    }
    list.rect->at.x = 0;
}

ScrollViewItem& AddLossCell(const Ref<ScrollViewItem>& pattern, const Ref<Object>& list, Object& title) {
    title.SetActive(true);
    return *AddCell(pattern, list);
}

}  // namespace

void SubUICommonBattle::SetItem(const Shared<BattleLog>& data) {
    lastBattleLog = data;
    const bool attacked = data->my_order == 1, won = data->is_win == 1;
    ShowOutcome(*data, *imgResult, *txtResult, "STRKEY#BATTLE#VICTORY", "STRKEY#BATTLE#DEFEAT");
    const int medals = attacked ? data->get_medal_user_1 : data->get_medal_user_2;
    // A negative number brings its own sign, and 0 is shown as +0. The colour follows the outcome,
    // not the sign.
    txtMedal->text = InOutcomeColour(won, Concat(medals >= 0 ? "+" : "", medals));
    btnGotoShip->object->SetActive(data->id_you_user >= 0);
    Utills::AddButtonEvent(btnGotoShip, [this] { GotoShip(); });

    // A won attack without a record of craft still lists the three kinds, each with 0 lost. This
    // is written into the shared log itself, so others who hold it see it too.
    if (attacked && won && data->broken_itct_user_1.empty()) data->broken_itct_user_1 = "1_1_0@2_1_0@3_1_0";
    EmptyLosses(*losses, *objLossesTitle);
    for (const LoggedLoss& part : ReadLosses(attacked ? data->broken_parts_user_1 : data->broken_parts_user_2))
        AddLossCell(scrollItem, losses, *objLossesTitle).SetLogbookBrokenParts(part.kind, part.level, part.value);
    for (const LoggedLoss& craft : ReadLosses(attacked ? data->broken_itct_user_1 : data->broken_itct_user_2))
        AddLossCell(scrollItem, losses, *objLossesTitle).SetLogbookBrokenItct(craft.kind, craft.level, craft.value);
}

void SubUICommonBattle::GotoShip() {
    if (GameManager::instance()->bChangeUIAnimation) return;
    const BattleLog& log = *lastBattleLog;
    // The name is copied now, since lastBattleLog may be another battle by the time the answer
    // comes.
    WWWServer::instance()->ReqBattleLogShip(
        log.id_you_user, log.is_dummy_user != 0,
        IfAlive(this, [captain = log.my_order == 1 ? log.user_2_name : log.user_1_name](BattleLogShipOutput& ship) {
            VisitShip(&GameManager::ShowBattleLogShip, ship, captain);
        }));
}

void SubUIColonyBattle::SetItem(const BattleLog& data) {
    ShowOutcome(data, *imgResult, *txtResult, "STRKEY#OCCUPATION#SUCCESSFUL", "STRKEY#OCCUPATION#FAILURE");
    // The first piece is the level and the second the key of the name. With one piece the name
    // stays blank, with none the level does too.
    const std::vector<std::string> colony = Split(data.colony_data, '_', Pieces::Filled);
    txtLv->text = colony.empty() ? "" : "Lv." + colony[0];
    txtName->text = colony.size() < 2 ? ""
                                      : Format(Localized("STRKEY#APOSTROPHES"), Label::Escape(data.user_2_name)) +
                                            "\n" + Localized(colony[1]);

    List<Ref<PartsController2DIcon>> icons;
    Vec2 size{0};
    // Back to full size before the parts are built. The scale below is worked out from the size
    // they report, and the one left from the last battle must not distort it.
    rectColony->object->SetLocalScale(1);
    const bool mine = data.my_order != 1;
    PartsManager::instance()->Create2DShipParts(data.arr_colony_parts, rectColony->object, icons, size.x, size.y, mine,
                                                0, 0);
    rectColony->object->SetLocalScale(ScaleToFit(size, *rectColony, 1));

    EmptyLosses(*losses, *objLossesTitle);
    // A won battle lists no losses. The old cells have to be gone by now, so this comes after
    // EmptyLosses.
    if (data.is_win == 1) return;
    // Kinds without losses are passed over, as are craft the table does not know: counts of 2, 0
    // and 5 give at most two cells.
    for (const LoggedLoss& craft :
         ReadColonyLosses(data.my_order == 1 ? data.broken_itct_user_1 : data.broken_itct_user_2))
        if (craft.value > 0 && WWWServer::instance()->GetLUTItct(craft.kind, craft.level))
            AddLossCell(scrollItem, losses, *objLossesTitle)
                .SetlogbookBrokenItct2(craft.kind, craft.level, craft.value);
}
