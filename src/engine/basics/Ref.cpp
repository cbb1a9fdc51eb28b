/*
 * Keeps the table of slots by which a reference learns that its object has ended. EndLife raises
 * the slot's number, which outdates the marks made before, and then puts the slot up for reuse by
 * GiveSlot.
 */
#include "engine/basics/Ref.h"

#include <string>
#include <vector>

// Never freed: objects that end with the process still ask for it.
LifeMark::Slot* LifeMark::slots = nullptr;

static std::vector<uint32_t>& FreeSlots() {
    static auto& free = *new std::vector<uint32_t>;
    return free;
}

void LifeMark::GiveSlot(const Living& living) {
    // Slot 0 is left out, for it means that an object has none yet.
    static size_t used = 1, room = 0;
    std::vector<uint32_t>& free = FreeSlots();
    if (!free.empty()) {
        living.slot = free.back();
        free.pop_back();
        slots[living.slot].living = &living;
        return;
    }
    if (used >= room) {
        room = room ? room * 2 : 4096;
        slots = static_cast<Slot*>(std::realloc(static_cast<void*>(slots), room * sizeof(Slot)));
        if (!slots) throw std::bad_alloc();
    }
    slots[used] = {&living, 1};
    living.slot = static_cast<uint32_t>(used++);
}

void Living::EndLife() {
    if (slot && slot != kGone) {
        ++LifeMark::slots[slot].number;
        FreeSlots().push_back(slot);
    }
    // The destructor may call again after an earlier end; this keeps the slot from being freed
    // twice.
    slot = kGone;
}

void MissingReference::Throw(std::string_view type) { throw MissingReference("nothing there: " + std::string(type)); }
