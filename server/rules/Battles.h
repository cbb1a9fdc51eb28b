// A battle is fought on the phone. The server lets it begin, and settles what it was told about the end, once.
#pragma once

#include "server/Captain.h"
#include "server/Script.h"
#include "shared/replies/BattleReplies.h"

// A script that begins a battle. When its answer got lost, the game asks again, word for word. That is the same battle:
// she hears the same as the first time and pays nothing more. It can't be another one, since the game tells of a
// battle's result, or logs in anew, before she gets to the next.
struct AttackScript : Script {
    template <class F>
    AttackScript(const std::string& name, F begin)
        : Script(name, [begin](Captain& captain, const Asked& asked) {
              if (captain.attack.question != asked.question) {
                  auto reply = begin(captain, asked);
                  reply.rst = 1;
                  captain.attack = {asked.question, ToJson(reply)};
              }
              return captain.attack.answer;
          }) {}
};

// Pays for the attack and notes the enemy. Returns the number by which the result names the battle.
int Begin(Captain& captain, const SectorObject& enemy, bool buy);
int BeginForFree(Captain& captain, const SectorObject& enemy);
// Every part of the ship wears in a battle; `lost` says how many percent of its hit points each one lost.
void Wear(Captain& captain, std::map<int, int> lost);
void UseSkills(Captain& captain, const Asked& asked);
Shared<NewItctMe> OwnCraft(const Captain& captain);
List<Shared<CSkillParts>> SkillsOf(const List<Shared<Parts>>& ship);

// The reply to a result. A result that comes again gets the same reply again; one that belongs to no open battle
// changes nothing and still succeeds, so that the game forgets it.
std::string End(Captain& captain, const Asked& asked);
