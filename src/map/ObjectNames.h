// What the objects of the map are called. The map's name tags, its target view and the battle all use these.
#pragma once

#include <string>

struct SectorObject;

// Makes up the names that the server leaves to the client (classes of ships, monsters, colonies, legends) and writes
// them into the record, together with the paint and the rank that follow from them.
void CompleteObject(SectorObject& obj);
// Level, crew and name of a completed object, ready for a label. Empty for kinds that have no name tag.
std::string TitleOf(const SectorObject& obj);
// The text of a name that is a text key, also of a legend's. Any other name is escaped, but keeps a colour that
// surrounds all of it.
std::string ShownName(const std::string& name);
// "Mira's". The server has no name for a player who has not chosen one yet.
std::string ColonyOwnerText(int id_have_user, const std::string& have_user_name);
// A player who never chose a name carries a number after a "#".
bool IsNameless(const std::string& name);
// A text key with "#7" behind it reads "Destroyer #7" and gives the rank 7. Other names stay as they are.
std::string LegendName(const std::string& name, int& rank);

// What belongs to the three kinds of colony. An unknown kind has empty keys and no pictures.
struct ColonyKind {
    const char *name, *resource, *icon;
    int kind_parts;
};
const ColonyKind& ColonyKindOf(int colony_type);
// How long a colony takes to fill its store; 0 when it produces nothing.
int64_t ColonyFillSeconds(int strg_num, int pd_num, int pd_sec);

// The part kind of a crew's own command centre; the plain one for a ship without a crew.
int CentreKindOfCrew(int npc_type);
