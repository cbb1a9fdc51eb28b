// The rules of the production lines, applied to the player's orders in PartsManager.
#pragma once

#include "shared/Records.h"

class CraftOrders {
public:
    static int Lines();                      // 0 without a factory
    static int64_t SecondsToMake(int type);  // 0 without the factory or the study
    static List<Shared<PdItct>> OnLines();   // by their line
    static int64_t SecondsUntilAllDone();

    // On the first free line, or at the end of the queue.
    static Shared<PdItct> Add(int type);
    // The first in the queue takes a line that becomes free.
    static void Remove(const Shared<PdItct>& order);
    // So does each line that is free: the factory is back from the hold, or has more lines since an upgrade.
    static bool StartWaiting();  // whether any order began
    // Undoes Remove: whoever took its line goes back to the head of the queue.
    static void PutBack(const Shared<PdItct>& order);
};
