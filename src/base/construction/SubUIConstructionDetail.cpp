/*
 * Fills the blueprint slots when the part's upgrade_bp_set is above zero, and hides the whole
 * object otherwise.
 */
#include "base/construction/SubUIConstructionDetail.h"

#include "cells/BlueprintSlots.h"

template struct Registered<SubUIConstructionDetail>;

void SubUIConstructionDetail::SetBluePrintInfo(const GeneralLUTParts& row) {
    object->SetActive(row.upgrade_bp_set > 0);
    if (row.upgrade_bp_set > 0) ShowBlueprintSlots(*this, row.upgrade_bp_set, "1/{0}");
}
