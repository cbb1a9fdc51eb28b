/*
 * Fills one reward line in a single call; both labels are overwritten each time, even with empty
 * strings.
 */
#include "core/widgets/SubUIListReward.h"

template struct Registered<SubUIListReward>;

void SubUIListReward::SetItem(const std::string& title, const Sprite* picture, const std::string& value) {
    txtTitle->text = title;
    txtValue->text = value;
    if (picture) imgResIcon->sprite = picture;
}
