// Filling lists with copies of a pattern. A pool keeps the cells that a list has made, to fill them again.
#pragma once

#include "engine/templates/Templates.h"

// A shown copy of the pattern, at the end of the list.
template <class Cell>
Ref<Cell> AddCell(const Ref<Cell>& pattern, const Ref<Object>& list) {
    const Ref<Cell> cell = Instantiate(pattern, list);
    cell->object->SetActive(true);
    return cell;
}

// Shows the pool's cell of this index. The pool grows when it has too few.
template <class Cell>
Ref<Cell> ShowPooledCell(List<Ref<Cell>>& pool, size_t index, const Ref<Cell>& pattern, const Ref<Object>& list) {
    while (pool.size() <= index) pool.push_back(Instantiate(pattern, list));
    pool[index]->object->SetActive(true);
    return pool[index];
}

template <class Cell>
void HideCellsFrom(const List<Ref<Cell>>& pool, size_t first) {
    for (size_t index = first; index < pool.size(); ++index) pool[index]->object->SetActive(false);
}

// Shows one cell of the pool for each entry and calls `fill(cell, entry)`. Cells that are left over are hidden.
template <class Cell, class Entries, class Fill>
void FillCellPool(List<Ref<Cell>>& pool, const Ref<Cell>& pattern, const Ref<Rect>& list, const Entries& entries,
                  const Fill& fill) {
    size_t used = 0;
    for (const auto& entry : entries) fill(*ShowPooledCell(pool, used++, pattern, list->object), entry);
    HideCellsFrom(pool, used);
}
