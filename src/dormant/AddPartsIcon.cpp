/*
 * Looks up a picture by checked index or by name, where the first match wins and empty entries are
 * passed over.
 */
#include "dormant/AddPartsIcon.h"

template struct Registered<AddPartsIcon>;

const Sprite* AddPartsIcon::GetSprite(int index) const {
    return index >= 0 && index < sprites.Count() ? sprites[static_cast<size_t>(index)] : nullptr;
}

const Sprite* AddPartsIcon::GetSprite(const std::string& name) const {
    const auto found = std::ranges::find_if(sprites, [&](const Sprite* each) { return each && each->name == name; });
    return found == sprites.end() ? nullptr : *found;
}
