// The story as the server tells it: quests open one after another, each of their events waits for the player, and
// missions count what he does.
#pragma once

#include <array>

#include "server/Captain.h"
#include "server/rules/Numbers.h"
#include "shared/replies/PlayerReplies.h"

// The game offers the construction ship's next level, and skill parts, to those who hold these missions.
inline constexpr std::array kUnlockingMissions = {3, 31};

// Lets every quest begin whose time has come. True when something new waits for the player.
bool OpenQuests(Captain& captain);
// Events and missions that a newer game has no more.
void ForgetUnknownRows(Captain& captain);
// Ends an event, does what it announces, and brings up the next one of its quest. `added` gets the items that came.
void CompleteEvent(Captain& captain, int id_event, List<NewMyItem>& added, List<NewMyItem>& removed);
// Ends the events for which the server needs no word from the game, such as those whose mission is done.
void AdvanceStory(Captain& captain);
// When the game starts and after a battle: catches up with all that the player has, and offers lost duels again.
void ResumeStory(Captain& captain);
// For a captain who begins in the middle of the story: the missions that it gives away by itself are running.
void BeginMissions(Captain& captain);
void AddMission(Captain& captain, int row);
Mission* MissionOf(Captain& captain, int row);
bool MissionDone(const Captain& captain, int row);
// Progress of one goal. True when it completed the mission.
bool Count(Captain& captain, int id_mission, int goal, int value);

// What the server counts itself, because the game never reports it.
void CountDeeds(Captain& captain);
struct BattleFacts {
    bool won = false, lostPart = false, enemyHadCraft = false;
    int named = 0;  // the enemy's `pvp_flag`
};
void NoteBattle(Captain& captain, const BattleFacts& battle);

Shared<BlackBox> Tell(const Mission& mission, const Captain& captain);

// The three lists that travel as texts.
std::string PackEvents(const Captain& captain);
std::string PackMissions(const Captain& captain);
std::string PackCards(const Captain& captain);

template <class Reply>
void TellStory(Captain& captain, Reply& reply) {
    AdvanceStory(captain);
    reply.ret_event = PackEvents(captain);
    reply.ret_black_box = PackMissions(captain);
    reply.ret_quest_modal = PackCards(captain);
}
