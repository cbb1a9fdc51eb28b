// Where the random player may begin besides the tours' ways: what chance, or the first days of a captain, would seldom
// bring her.
#pragma once

#include "server/rules/Attacks.h"
#include "server/rules/Colonies.h"
#include "server/rules/Guilds.h"
#include "server/rules/Items.h"
#include "server/rules/Rivals.h"
#include "server/rules/Ship.h"
#include "server/rules/Space.h"
#include "shared/PartKinds.h"

namespace beginnings {

// The guild's last master stays as a deputy, and applicants stand at the door.
inline void LeadAGuild(Captain& captain) {
    JoinGuild(captain, OtherGuilds().back());
    SetPosition(captain, captain.guild.members[0].id, EGuildPosition::eGuildSubMaster);
    SetPosition(captain, captain.id, EGuildPosition::eGuildMaster);
    captain.guild.accepts = EGuildAcceptType::eJudge;
    captain.guild.lastApplicant = 0;
}

// The guild has just felled a boss.
inline void JoinARaid(Captain& captain) {
    JoinGuild(captain, OtherGuilds().front());
    captain.guild.waves.back().rewarded = false;
}

inline void ApplyToAGuild(Captain& captain) {
    const auto asked = std::ranges::find(OtherGuilds(), EGuildAcceptType::eJudge, &Guild::accepts);
    captain.guild.appliedTo = asked->id;
    captain.guild.appliedAt = captain.now;
}

inline void HoldColonies(Captain& captain) {
    for (const int sector : {captain.sector + 1, captain.sector + 2}) FindColonies(captain, sector);
    for (Colony& colony : captain.colonies) colony.mine = colony.mine || colony.id % 3 == 0;
    captain.craft1 = captain.craft2 = captain.craft3 = 60;
}

inline void FillTheHold(Captain& captain) {
    captain.stocks = {};
    while (Population(captain, true) < captain.hold) IntoHold(captain, AddPart(captain, ATK_vulcan, 1, 0, 0));
    while (captain.items.Count() < captain.slots) captain.items.push_back(MakeEquipment(captain, 912, 1));
}

// The largest ship, all parts at their top level, and a place among the legends.
inline void ReachTheTop(Captain& captain) {
    constexpr int kMostParts = 155, kInRow = 16;
    for (int i = captain.parts.Count(); i < kMostParts; ++i) {
        const int row = i / kInRow, y = row % 2 ? -11 - row / 2 * 3 : 10 + row / 2 * 3;
        AddPart(captain, ATK_vulcan + i % 3, 1, i % kInRow * 3 - 24, y);
    }
    for (OwnPart& part : captain.parts) {
        part.working = false;
        while (Numbers().GetGeneralParts(part.kind, part.level + 1)) ++part.level;
    }
    captain.stocks = {900'000'000, 900'000'000, 90'000, 90'000};
    captain.medals = 6'300;
    captain.caught = 100;
}

inline void FinishEquipment(Captain& captain) {
    for (int kind : Blueprints()) AddItem(captain, kind, 30);
    for (int i = 0; i < captain.makingSlots; ++i)
        captain.makings.push_back({.item = MakeEquipment(captain, 912 + i, 1 + i), .end = captain.now, .minutes = 5});
}

// Some parts are being built and the skills charge.
inline void WaitForRobots(Captain& captain) {
    for (const int place : {0, 3, 6}) {
        OwnPart& part = AddPart(captain, ATK_vulcan, 0, place, 20);
        part.working = true;
        part.workEnd = captain.now + 600 * place;
    }
    for (OwnPart& part : captain.parts)
        if (RowOf(part)->skill_charge_time > 0) part.charged = captain.now + 7'200;
}

// An advert ship will open the hold.
inline void LockTheHold(Captain& captain) { std::erase(captain.menus, 4); }

// On the fifth day a world quest, a sale and a festival are on.
inline void ComeOnAFestival(Captain& captain) {
    captain.since -= 4 * 86'400 + 3'600;
    Ambush(captain);
}

}  // namespace beginnings

struct Beginning {
    void (*prepare)(Captain& captain);
    std::vector<std::string> way;  // from home to the screen that matters there
};

inline const Beginning kBeginnings[] = {
    {beginnings::LeadAGuild, {"tap m_btn_menu", "sleep 0.5", "tap m_btn_guild"}},
    {beginnings::JoinARaid, {"tap m_btn_menu", "sleep 0.5", "tap m_btn_guild"}},
    {beginnings::ApplyToAGuild, {"tap m_btn_menu", "sleep 0.5", "tap m_btn_guild"}},
    {beginnings::HoldColonies, {"tap m_btn_adventure", "sleep 2", "approach mycolony", "touch 640 360"}},
    {beginnings::FillTheHold, {"tap m_btn_menu", "sleep 0.5", "tap m_btn_cargo"}},
    {beginnings::ReachTheTop, {}},
    {beginnings::ReachTheTop, {"tap m_btn_blackmarket", "sleep 1", "tap btnBlack", "tap btnsMenuRadio 3"}},
    {beginnings::FinishEquipment,
     {"tap m_btn_menu", "sleep 0.5", "tap m_btn_inventory", "sleep 1", "tap arrBtnPage 2", "tap arrBtnTap 2"}},
    {beginnings::ComeOnAFestival, {}},
    {beginnings::FinishEquipment,
     {"tap m_btn_menu", "sleep 0.5", "tap m_btn_inventory", "sleep 1", "tap arrBtnPage 2", "tap arrBtnTap 3",
      "tap btnChangeMixRight", "tap templateGridViewEquip", "tap subUiBpInfo//btnUse", "tap templateGridViewEquip",
      "tap subUiBpInfo//btnUse"}},
    {beginnings::WaitForRobots, {"select 601", "sleep 0.5", "tap partsBottomMenuBtns 3"}},
    {beginnings::LockTheHold, {}},
};
