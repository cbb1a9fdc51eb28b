// A guild's raid: one boss after another, which the player and her comrades wear down one battle at a time.
#pragma once

#include "server/Captain.h"
#include "shared/replies/GuildReplies.h"

constexpr int kMostTickets = 3;

Wave& PresentWave(Captain& captain);
Wave& WaveBy(Captain& captain, int number);  // refuses when the guild has not come that far in this season
bool RewardWaits(const Captain& captain, const Wave& wave);  // for those who fought
int Tickets(Captain& captain);

// The boss of a wave, as its wounds have left it
Shared<NxRaidInfo> TellBoss(const Captain& captain, const Wave& wave);  // without those who fought it
List<Shared<Parts>> BossOf(const Wave& wave);
List<Shared<ItctYou>> CraftOfBoss(const Wave& wave);
int BossLeft(const Wave& wave);  // percent of its hit points and shields

// Settles a battle against the present boss. The wave ends when the boss can't fight any more.
void StrikeBoss(Captain& captain, int user, const List<Wound>& wounds, const std::string& data);
// What a battle's parts did, as the game writes it down. For the battles of comrades it is made up.
std::string DataOf(const Wave& wave, const RaidBattle& battle);

// Comrades attack by the clock, and leave the player room when it is her turn.
void SettleRaid(Captain& captain);
bool ComradeFights(const Captain& captain);
void LetComradesWait(Captain& captain);
void LetComradesFollow(Captain& captain);
// What she has not claimed comes by mail: when she leaves the guild, and when its raids begin anew.
void SendRaidRewards(Captain& captain);
void BeginRaidsAnew(Captain& captain);  // at the end of a season
// The waves that an invented guild has behind it, and their points.
void InventRaids(Guild& guild, int cleared);
