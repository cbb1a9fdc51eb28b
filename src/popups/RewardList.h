// Rewards as the popup that shows them takes them.
#pragma once

#include "market/Goods.h"
#include "shared/Records.h"

struct DoBlackBoxGetRwdOutput;

namespace Rewarding {

inline Shared<MyItem> Entry(int id_lut_item, int64_t count, int grade = -1) {
    const Shared<MyItem> entry = Make<MyItem>();
    entry->id_lut_item = id_lut_item;
    entry->item_num = CutTo<int>(static_cast<double>(count));
    entry->grade = grade;
    return entry;
}

// Those that are above 0.
inline List<Shared<MyItem>> Resources(int64_t food, int64_t iron, int64_t core, int64_t uranium) {
    List<Shared<MyItem>> list;
    for (int id = Goods::kFood; const int64_t amount : {food, iron, core, uranium}) {
        if (amount > 0) list.push_back(Entry(id, amount));
        ++id;
    }
    return list;
}

// Stores and presents what a mission has brought. The reply's totals are taken over afterwards.
void PresentMission(int id_lut_black_box, const DoBlackBoxGetRwdOutput& reply);

}  // namespace Rewarding
