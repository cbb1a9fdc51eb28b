// Keeps track of changes to parts that the screen shows before the server has answered. Several changes of one part
// can be on their way, each built on the one before, and their answers come in order. The first refusal puts the part
// back to where it was before that change, which wipes out the later ones too; of those, one that the server accepts
// after all is shown again.
#pragma once

#include <map>
#include <memory>

#include "core/Action.h"

class ChangesAhead {
public:
    struct Answers {
        Action accepted, refused;
    };
    // Notes a change that the caller shows at once. One of the two answers is to be called when the server has spoken.
    Answers Note(int id_parts, Action showAgain, Action undo);

private:
    // How often each part was put back. Answers may outlive this object.
    std::shared_ptr<std::map<int, int>> timesUndone = std::make_shared<std::map<int, int>>();
};
