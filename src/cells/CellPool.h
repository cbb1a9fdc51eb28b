// Lists keep the cells that they have made and fill them again.
#pragma once

#include "cells/ScrollViewItem.h"
#include "engine/templates/Templates.h"

// Shows one cell of the pool for each entry and calls `fill(cell, entry)`. What is missing is copied from the pattern
// into the list; what is left over is hidden.
template <class Entries, class Fill>
void FillCellPool(List<Ref<ScrollViewItem>>& pool, const Ref<ScrollViewItem>& pattern, const Ref<Rect>& list,
                  const Entries& entries, const Fill& fill) {
    size_t used = 0;
    for (const auto& entry : entries) {
        if (used == pool.size()) pool.push_back(Instantiate(pattern, Ref<Object>(list->object)));
        ScrollViewItem& cell = *pool[used++];
        cell.object->SetActive(true);
        fill(cell, entry);
    }
    while (used < pool.size()) pool[used++]->object->SetActive(false);
}
