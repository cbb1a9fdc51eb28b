// The designs of the ship editor, and where the player meets them.
//
// The server's own enemies are designs too, with ids below kFirstNewDesignId. They are built from their plans
// (Fleet.h) until somebody saves them changed; from then on every ship of that plan and level is the changed one. A new
// ship, monster or dummy player flies in its sectors as one more object. A wanted ship takes the place of the ship with
// its number, a colony that of all colonies of its type and level.
#pragma once

#include "server/Captain.h"
#include "server/Design.h"
#include "shared/replies/BattleReplies.h"

namespace designs {

// All of a kind, by id. Those that were never saved come without parts and craft.
List<Design> OfKind(Design::Kind kind);
// These three refuse an id that no design of a fitting kind has.
Design Load(int id, std::initializer_list<Design::Kind> kinds);
void Save(Design design);  // id 0: a new one
// The server's own enemies can't be deleted, since the map is made of them.
void Delete(int id);

constexpr int kMostCraft = 999;  // of each type
bool CanBeBuilt(const EtParts& part);

// Refuses a request of the editor in words.
[[noreturn]] void RefuseDesign(const std::string& why);

// The saved design that an object or a colony is built from; null when it is built from a plan.
const Design* Of(const SectorObject& object);
const Design* OfColony(int type, int level);
List<Shared<Parts>> Ship(const Design& design);
List<Shared<ItctYou>> Craft(const Design& design);

// Brings the new designs that fly in the player's sector up to date.
void PlaceInSector(Captain& captain);

}  // namespace designs
