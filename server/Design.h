// A ship as the editor has saved it.
#pragma once

#include "shared/replies/EditorReplies.h"

struct Design {
    enum class Kind { Npc, Event, Monster, Dummy, Wanted, Colony };

    int id = 0;
    Kind kind = Kind::Npc;
    std::string name;
    int level = 1;
    int crew = 0;     // of an event ship: its event
    int subType = 0;  // hull and grade of a computer ship, the sort of a monster, what a colony makes
    int wanted = 0;   // the number of the wanted ship, story ship or legend whose place it takes
    int painting = 0;
    bool shown = true;  // on the map
    List<int> sectors;
    List<EtParts> parts;
    List<EtItct> craft;
    FIELDS(id, kind, name, level, crew, subType, wanted, painting, shown, sectors, parts, craft)
};
