#include "resources/PartPictures.h"

#include "engine/Graphic.h"
#include "engine/SpriteRenderer.h"

template <class Shower>
static void Swap(const Object& part) {
    for (const Ref<Shower>& each : part.GetAllInChildren<Shower>(Hidden::Include))
        if (each->sprite && Sprites::Exists(each->sprite->name + "-foe"))
            each->sprite = Sprites::Find(each->sprite->name + "-foe");
}

void ShowEnemyPictures(const Object& part) {
    Swap<SpriteRenderer>(part);
    Swap<Image>(part);
}
