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
    static void Remove(const Shared<PdItct>& order);
    // The first ones in the queue take the lines that are free since that moment. Whether any did.
    static bool StartWaiting(int64_t since);
    // Undoes Remove: whoever took its line goes back to the head of the queue.
    static void PutBack(const Shared<PdItct>& order);
    // The server begins an order when it hears of it. One that waited while the game was in the background ends later
    // than the screen has reckoned.
    static void TakeLaterEnds(const List<Shared<PdItct>>& told);
    static void StoreInHangar(int type);  // a finished craft
};
