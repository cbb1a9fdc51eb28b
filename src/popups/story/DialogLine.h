// Dialogues that the game puts together itself, where the server's table has none.
#pragma once

#include "shared/tables/StoryRecords.h"

inline Shared<LUTDialog> MakeDialogLine(int id_dialog_pack, int npc, int location, std::string text) {
    const auto line = Make<LUTDialog>();
    line->id_dialog_pack = id_dialog_pack;
    line->npc = npc;
    line->location = location;
    line->dialog_text = std::move(text);
    return line;
}
