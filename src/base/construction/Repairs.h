// The rules of repairs, applied to the ship's damaged parts. GameManager::listAllBroken holds them all, and the lists
// of PartsManager follow from it; this class alone writes them. An order shows at once and is taken back when the
// server refuses it.
#pragma once

#include "core/Action.h"
#include "shared/Prices.h"
#include "shared/Records.h"

enum class EPartsState;
struct BrokenParts;

class Repairs {
public:
    static Shared<BrokenParts> Of(int id_parts);       // none for a part that is whole
    static bool IsOrdered(const BrokenParts& damage);  // under repair, or in the queue
    static bool IsOrdered(int id_parts);
    // What a part of the home ship shows. It can be upgraded and repaired at the same time: then that is the upgrade,
    // and the repair only shows once the upgrade has ended.
    static EPartsState StateOf(const Parts& record);
    static int Slots();                    // how many parts can be under repair at a time
    static int64_t SecondsUntilAllDone();  // of what is ordered
    static int UraniumToFinishAll();
    static Prices::Amounts PriceOfRest();  // of what is not ordered

    // The server's list takes the place of all that was known.
    static void TakeList(const List<Shared<BrokenParts>>& told);
    // When that list can't be had: adds the parts that a battle has worn, by the ship's own records.
    static void ListWornParts();
    // A damaged part that was upgraded is repaired at the price of its new level.
    static void Reprice(const Parts& record);
    // To be called when other work on a part has ended: shows the repair that went on meanwhile.
    static void ShowRest(int id_parts);
    // Free slots go to the first in the queue. Their repairs began at that moment.
    static void StartWaiting(int64_t since);
    // Ends the repairs whose time has come. Whether there were any.
    static bool EndDue();

    // Offers uranium for food and iron that are missing. False when the part is whole, or ordered already.
    static bool Order(int id_parts);
    static void Cancel(int id_parts);
    static void FinishNow(int id_parts, int uranium);
    // For all parts. `answered` is called after the reply, also after a refusal.
    static void OrderRest(Action answered);
    static void FinishAll(Action answered);
};
