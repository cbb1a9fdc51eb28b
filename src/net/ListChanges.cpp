#include "net/ListChanges.h"

#include <fnmatch.h>

namespace {

// What the player has merely read is left out: a list would wait for it, and she can read that again.
constexpr struct {
    const char *list, *changes;
} kChangesOfLists[] = {{"sc_arrest_list.php", "do_arrest_get_*"},
                       {"sc_mail_box.php", "do_get_mail.php"},
                       {"sc_sub_home.php", "do_get_mail.php"},  // the freighters that wait beside the ship
                       {"sc_sub_home.php", "do_guild_*"},       // whether she has a guild
                       {"sc_sub_home.php", "do_colony_*"},
                       {"sc_sector_new.php", "do_colony_*"},
                       {"sc_sector_refresh_quest.php", "do_colony_*"},
                       {"sc_sector_refresh_useranddeath.php", "do_colony_*"},
                       {"sc_universe.php", "do_sector_move.php"},  // From each sector the flights cost something else.
                       {"sc_universe.php", "do_parts_upgrade_*"},  // With a higher command centre flights cost more,
                       {"sc_res_shop.php", "do_parts_upgrade_*"},  // and packs of food and iron are larger.
                       {"sc_black_box.php", "do_black_box_get_rwd.php"},
                       {"sc_battle_log.php", "do_battle_comment.php"},
                       {"sc_event.php", "do_event_got_reward*"},
                       {"sc_shop_special.php", "do_*_special*"},
                       {"sc_bp_shop.php", "do_*_blueprint.php"},
                       {"sc_shop_collector.php", "do_*_collector*"},
                       {"sc_my_colony.php", "do_colony_*"},
                       {"sc_guild_my_list.php", "do_guild_*"},
                       {"sc_raid.php", "do_raid_monster_get_reward.php"},
                       {"sc_equip_create.php", "do_equip_create*"},
                       {"sc_itct_construct.php", "do_itct_construct*"},
                       {"sc_formation_new.php", "do_formation_*"},
                       {"sc_skill_parts.php", "do_skill_charge_finish.php"}};

}  // namespace

void ListChanges::Count(const std::string& change, int more) {
    for (const auto& [list, pattern] : kChangesOfLists) {
        if (fnmatch(pattern, change.c_str(), 0) != 0) continue;
        Changes& counted = changes[list];
        counted.underWay += more;
        counted.begun += more > 0;
    }
}

ListChanges::Changes ListChanges::Of(const std::string& list) const {
    const auto found = changes.find(list);
    return found == changes.end() ? Changes{} : found->second;
}
