// What the numbers in the story's tables mean. A goal may share its name with an event's condition and still have
// another number, so each kind has a space of its own.
#pragma once

// clang-format off
namespace conditions {

// What an event waits for; 0 is up to the game. The game reports most of these, PARTS_CONSTRUCT_COMPLETE each time the
// player closes the last panel. The server watches for an item that she owns (COLLECTION_ITEM_CLICK), for what a battle
// has brought (ENEMY_ITCT_MEET, PARTS_BROKEN, and BATTLE_WIN_100 for one without a loss) and for a ship that is worn
// down so far (CHECK_PARTS_DURABILITY). Both watch for BLACKBOX_COMPLETE.
enum CONDITION_TYPE : int {
    NONE, IMMEDIATELY, ITEM_GET, RUMOR_CONFIRM, COLLECTION_ITEM_CLICK, SECTOR_OBJECT_CLICK, ENTER_PLACE,
    BATTLE_RESULT_WIN, BATTLE_RESULT, NEED_CONSTRUCT_ROBOT, BLACKBOX_COMPLETE, ENEMY_ITCT_MEET, PARTS_BROKEN,
    PARTS_SELECT, ITEM_HAVE_AND_ENTER_PLACE, BATTLE_WIN_100, PARTS_CONSTRUCT_COMPLETE, CHECK_PARTS_DURABILITY,
    BATTLE_RESULT_LOSE
};

}  // namespace conditions

namespace actions {

// What an event does. BLACKBOX_TASK_ADD brings a mission, MODAL_POP new cards, TYPO_POP the heading of a chapter. With
// a mission as its value EVENT_CHECK waits until that is done. The game passes over GET_REWARD_MAIL, GET_REWARD and
// SHOW_CONNECTSOCIAL, so the server ends them by itself.
enum EVENT_TYPE : int {
    NONE, DIALOG_POP, PHONE_POP, RUMOR_ACTIVE, BLACKBOX_TASK_ADD, GET_REWARD_MAIL, GET_REWARD, MODAL_POP,
    BOTTOM_MENU_ADD, CLIENT_EVNET, BLACKBOX_POWER_COMPLETE, EVENT_CHECK, TYPO_POP, ITEM_ADD, ITEM_DEL, SHOW_KIV,
    SHOW_HEAST, SHOW_KIVDIALOG, SHOW_CHANGENICKNAME, SHOW_CONNECTSOCIAL
};

}  // namespace actions

namespace goals {

// What a mission's goal counts. The game reports no COMPLETE_FROM_CONDITION: the server looks for these deeds.
enum BLACK_BOX_TYPE : int {
    NONE, NPC_BATTLE, NPC_BATTLE_WIN, COLONY_BATTLE, COLONY_BATTLE_WIN, MONSTER_BATTLE, MONSTER_BATTLE_WIN, DIPLOMACY,
    DIPLOMACY_WIN, CONSTRUCT_PART, UPGRADE_PART, RUMOR_CONFIRM, ENTER_PLACE, MOVE_SECTOR, RES_GET, RES_GET_ACC,
    ITEM_GET, ITEM_GET_ACC, CONSTRUCT_ITCT, CONSTRUCT_SHIP_UPGRADE, ALL_SECTOR_ADVENTURE, ITEM_HAVE_AND_ENTER_PLACE,
    ITCT_OUT, NAMED_NPC_BATTLE_WIN, BATTLE_ENTER, COMPLETE_FROM_CONDITION, PARTS_REPAIR, ALLNPCEXCEPTONE, PVPWIN,
    ONRANK, COMPLETE_REPAIR, CHANGENICKNAME, CONNECTSOCIAL
};

}  // namespace goals
// clang-format on

using actions::EVENT_TYPE;
using conditions::CONDITION_TYPE;
using goals::BLACK_BOX_TYPE;
