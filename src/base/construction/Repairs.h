// The rules of repairs, applied to the ship's damaged parts. GameManager::listAllBroken holds them all, and the lists
// of PartsManager follow from it; this class alone writes them. An order shows at once and is taken back when the
// server refuses it.
#pragma once

#include "core/Action.h"
#include "shared/Prices.h"
#include "shared/Records.h"

struct BrokenParts;

class Repairs {
public:
    static Shared<BrokenParts> Of(int id_parts);       // none for a part that is whole
    static bool IsOrdered(const BrokenParts& damage);  // under repair, or in the queue
    static int Slots();                                // how many parts can be under repair at a time
    static int64_t SecondsUntilAllDone();              // of what is ordered
    static int UraniumToFinishAll();
    static Prices::Amounts PriceOfRest();  // of what is not ordered

    // As the server has sent them. The ship itself knows what a battle has worn, also without the server's list.
    static void TakeList(const List<Shared<BrokenParts>>& told);
    static void ListWornParts();
    // A damaged part that was upgraded is repaired at the price of its new level.
    static void Reprice(const Parts& record);
    // The first ones in the queue take the slots that are free since that moment.
    static void StartWaiting(int64_t since);
    // Ends the repairs whose time has come. Whether there were any.
    static bool EndDue();

    // Offers uranium for food and iron that are missing. False when the part is whole, or ordered already.
    static bool Order(int id_parts);
    static void Cancel(int id_parts);
    static void FinishNow(int id_parts, int uranium);
    // For all parts. What is `answered` follows the reply, whatever it says.
    static void OrderRest(Action answered);
    static void FinishAll(Action answered);
};
