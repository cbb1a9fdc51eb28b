// What the number of an item says about it. Food, iron, core and uranium travel as items too, with numbers of their
// own.
#pragma once

#include "resources/ResManager.h"
#include "shared/ItemKinds.h"

class Goods {
public:
    static constexpr int kFirstEquipment = 901;
    static constexpr int kFood = 100'001, kIron = 100'002, kCore = 100'003, kUranium = 100'004;

    static bool IsResource(int id) { return id >= kFood && id <= kUranium; }
    static bool IsEquipment(int id) { return id >= kFirstEquipment && id <= 1099; }
    static bool IsPaint(int id) { return id >= kFirstPaint && id <= kChristmasPaint; }
    static bool IsPickTicket(int id) { return id >= 54 && id <= 64; }
    static bool IsUpgradeMaterial(int id) { return id >= 100 && id <= 199; }

    // EResType::none for everything but the four resources.
    static EResType ResourceOf(int id) { return IsResource(id) ? EResType(id - kFood + 1) : EResType::none; }
    static int IdOf(EResType resource) { return kFood - 1 + static_cast<int>(resource); }
    // The player's stock of a resource; none for medals.
    static int64_t* StockOf(EResType type);

    // In the player's language; empty for what the item table lacks.
    static std::string NameOf(int id);
    static std::string DescriptionOf(int id);
};
