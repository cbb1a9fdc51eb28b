/*
 * Tells whether a change was wiped out by comparing its part's count of undone changes now with
 * the count when it was noted.
 */
#include "ship/ChangesAhead.h"

ChangesAhead::Answers ChangesAhead::Note(int id_parts, Action showAgain, Action undo) {
    const auto isWipedOut = [counts = timesUndone, id_parts, before = (*timesUndone)[id_parts]] {
        return (*counts)[id_parts] != before;
    };
    const Action accepted = [=] {
        if (isWipedOut()) showAgain();
    };
    const Action refused = [=, counts = timesUndone] {
        if (isWipedOut()) return;
        // Counted before undoing, so that later changes already see themselves wiped out.
        ++(*counts)[id_parts];
        undo();
    };
    return {accepted, refused};
}
