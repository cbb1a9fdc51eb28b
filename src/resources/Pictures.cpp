/*
 * Lookups turn a missing picture into null, which the show functions accept and turn into a hidden
 * image.
 */
#include "resources/Pictures.h"

#include "engine/drawing/Sprite.h"
#include "engine/objects/Object.h"

const Sprite* PictureAt(const std::vector<const Sprite*>& pictures, int number) {
    // A negative number must fail before the cast to size_t makes it huge.
    return number >= 0 && number < static_cast<int>(pictures.size()) ? pictures[static_cast<size_t>(number)] : nullptr;
}

const Sprite* FindPicture(const std::string& name) { return Sprites::Exists(name) ? Sprites::Find(name) : nullptr; }

void ShowPicture(Image& image, const Sprite* picture) {
    image.sprite = picture;
    image.object->SetActive(picture != nullptr);
}

void ShowInOwnSize(Image& image, const Sprite* picture) {
    ShowPicture(image, picture);
    if (picture) image.SetNativeSize();
}
