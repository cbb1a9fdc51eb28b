#include "resources/PartPictures.h"

#include "engine/drawing/Particles.h"
#include "engine/drawing/SpriteRenderer.h"
#include "engine/widgets/Graphic.h"

template <class Shower>
static void Swap(const Object& part) {
    for (const Ref<Shower>& each : part.GetAllInChildren<Shower>(Hidden::Include))
        if (each->sprite && Sprites::Exists(each->sprite->name + "-foe"))
            each->sprite = Sprites::Find(each->sprite->name + "-foe");
}

void ShowEnemyPictures(const Object& part) {
    for (const Ref<ParticleSystem>& flames : part.GetAllInChildren<ParticleSystem>(Hidden::Include))
        if (flames->effect == "EngineJet") flames->effect = "EngineJetFoe";
    Swap<SpriteRenderer>(part);
    Swap<Image>(part);
}
