#include "boot/sound/EAudioClip.h"

#include <cstddef>
#include <iterator>

// clang-format off
static constexpr const char* kNames[] = {
    "Chill", "Big_Eyes_Boom", "Big_Eyes_Launch", "Big_Worm_Boom", "Big_Worm_Launch", "Big_Worm_Launch_ing",
    "Bone_Boom", "Bone_Launch", "Monster_Canon_Boom", "Monster_Canon_Launch_1", "Monster_Canon_Launch_2",
    "Monster_Canon_Launch_3", "Small_Eyes_Boom", "Small_Eyes_Launch_1", "Small_Eyes_Launch_2", "Small_Worm_Boom",
    "Small_Worm_Launch", "Tentacle_Hold", "Tentacle_Launch", "Canon_Burst", "Canon_Launch_1", "Canon_Launch_2",
    "Lighting_Brust", "Log_Book", "Lighting_Brust_ing", "Lighting_Launch", "Energy_Backing", "Energy_Burst",
    "Energy_End", "Energy_Launch_1", "Intercepter_Attack_1", "Intercepter_Boom_2", "Intercepter_Fly_1",
    "Intercepter_LaserAttack_1", "Laser_End", "Laser_Lauch", "Laser_Lauch_ing", "MiniVulcan", "Missile_Boom",
    "Missile_Launch", "Missile_Launch_ing", "Parts_Destroy", "Railgun_Burst", "Railgun_Lunch", "Small_Laser_Launch",
    "Small_Laser_Launch_End", "Small_Laser_Launch_ing", "Upgrade_Complete", "Vulcan_Burst", "Vulcan_Lauch",
    "Wide_Laser_End", "Wide_Laser_Lauch", "Wide_Laser_Lauch_ing", "Adventure_1", "ETC_5", "Event_Thump", "Close_1",
    "Notification", "Open_1", "Tab_2", "Havest_6", "Slot_4", "Button", "Damage", "Lose", "Lose_Line", "Back", "Money",
    "Win", "Win_Line", "Build_Complete_", "Build_Start", "Command_3", "Energy_Attack_1", "Energy_Attack_2",
    "Energy_Attack_3", "Energy_Attack_4", "Energy_Attack_5", "Food_Scrap_1", "Intercepter_Factory_1",
    "Intercepter_Hangar_1", "Intercepter_1", "Intercepter_2", "Intercepter_3", "Iron_Scrap_1", "Physics_Attack_1",
    "Physics_Attack_2", "Physics_Attack_3", "Physics_Attack_4", "Physics_Attack_5", "Physics_Attack_6", "Repair_1",
    "Shield_1", "Shield_3", "Skill_Parts_1", "Skill_Parts_2", "Skill_Parts_3", "Skill_Parts_4", "Change_2", "Touch_1",
    "op_01", "Tension", "Open", "Bell_1", "Open_Loop_2", "war_Loop", "Record_1", "Record_2", "Record_3", "Record_4",
    "Record_5", "Record_6", "Event_Gacha", "Crescendo_Launch", "Cerberus_Launch", "Accord_Launch", "Accord_Burst",
    "Tron_Launch", "Tron_Burst", "Spielban_Launch", "Spielban_Burst", "Natter_Burst", "Marceline_Burst",
    "Swordfish_Burst", "Flier_Burst", "Nuclear_Burst", "Small_Laser_Burst", "Laser_Burst", "Wide_Laser_Burst",
    "Crescendo_Burst"};
// clang-format on
static_assert(std::size(kNames) == static_cast<size_t>(EAudioClip::Crescendo_Burst) + 1);

const char* NameOf(EAudioClip clip) {
    const auto number = static_cast<size_t>(clip);
    return number < std::size(kNames) ? kNames[number] : "";
}
