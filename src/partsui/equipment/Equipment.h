// The rules of equipment that its screens share, and the changes to what a part carries. A change shows at once and
// is taken back when the server refuses it.
#pragma once

#include "shared/EquipKinds.h"
#include "shared/Records.h"

class Image;
class PartsController;
class Sprite;

class Equipment {
public:
    static bool IsUpgrader(const MyItem& item) { return item.id_lut_item == kUpgradeKit; }
    static Shared<LUTEquip> RowOf(const MyItem& item);  // none for what is no equipment
    static int GradeOf(MyItem& item);                   // 1 to 4; below 1 when the tables don't tell
    // The pieces that sit in no part, upgraders included, in the order of the inventory.
    static List<Shared<MyItem>> Spare();
    // The marks of what a piece fits and of its grade. Either image may be missing.
    static void ShowBadges(MyItem& item, Ref<Image> kind, Ref<Image> rank);
    static const Sprite* FrameOf(MyItem& item);  // by its grade

    // Slots count from 1.
    static Shared<MyItem> InSlot(const PartsController& part, int slot);
    static void PutIn(PartsController& part, const Shared<MyItem>& item, int slot);
    static void Change(PartsController& part, const Shared<MyItem>& item, int slot);
    static void TakeOut(PartsController& part, const Shared<MyItem>& item);
    static void TakeAllOut(PartsController& part);
};
