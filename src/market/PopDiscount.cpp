/*
 * Shows the badge and writes the percentage into the text and its shadow.
 */
#include "market/PopDiscount.h"

template struct Registered<PopDiscount>;

void PopDiscount::SetPercent(int value) {
    object->SetActive(true);
    txtPercent1->text = Concat(value);
    if (txtPercent2) txtPercent2->text = txtPercent1->text;
}
