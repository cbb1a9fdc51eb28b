/*
 * Ties the keys of an uploaded part to the members of EtParts through one table of pointers to
 * members. GetEquip and SetEquip use the same table: FieldOfSlot turns a slot and a number into a
 * table index, and the pointer found there reads or writes the part. The order of the entries
 * therefore carries meaning: six general fields first, then four for each slot.
 */
#include "shared/replies/EditorReplies.h"

const std::array<EtPartsKey, 18> kEtPartsKeys = {{
    {"kind_parts_", &EtParts::kind_parts},
    {"parts_level_", &EtParts::level},
    {"parts_x_", &EtParts::x},
    {"parts_y_", &EtParts::y},
    {"parts_is_flip_", &EtParts::is_flip},
    {"parts_rotate_", &EtParts::rotate},
    {"parts_id_lut_equip_1_", &EtParts::id_lut_equip_1},
    {"parts_equip_1_value_1_", &EtParts::equip_1_value_1},
    {"parts_equip_1_value_2_", &EtParts::equip_1_value_2},
    {"parts_equip_1_value_3_", &EtParts::equip_1_value_3},
    {"parts_id_lut_equip_2_", &EtParts::id_lut_equip_2},
    {"parts_equip_2_value_1_", &EtParts::equip_2_value_1},
    {"parts_equip_2_value_2_", &EtParts::equip_2_value_2},
    {"parts_equip_2_value_3_", &EtParts::equip_2_value_3},
    {"parts_id_lut_equip_3_", &EtParts::id_lut_equip_3},
    {"parts_equip_3_value_1_", &EtParts::equip_3_value_1},
    {"parts_equip_3_value_2_", &EtParts::equip_3_value_2},
    {"parts_equip_3_value_3_", &EtParts::equip_3_value_3},
}};

// Number 0 is the slot's item, 1 to 3 are its values.
static int EtParts::*FieldOfSlot(int slot, size_t number) {
    constexpr size_t kFieldsPerSlot = 4;
    // Slot 2, number 3 gives 6 + 2 * 4 + 3 = 17, the last entry; slot 3 would start at 18, where
    // at() throws.
    return kEtPartsKeys.at(kEtPartsKeysBeforeEquipment + static_cast<size_t>(slot) * kFieldsPerSlot + number).field;
}

EtParts::Equip EtParts::GetEquip(int slot) const {
    Equip equip{this->*FieldOfSlot(slot, 0)};
    for (size_t i = 0; i < equip.values.size(); ++i) equip.values[i] = this->*FieldOfSlot(slot, i + 1);
    return equip;
}

void EtParts::SetEquip(int slot, const Equip& equip) {
    this->*FieldOfSlot(slot, 0) = equip.id_lut_item;
    for (size_t i = 0; i < equip.values.size(); ++i) this->*FieldOfSlot(slot, i + 1) = equip.values[i];
}
