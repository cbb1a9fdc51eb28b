/*
 * Keeps lists of ready-made effect copies under the name of their pattern and hands them out in
 * rotation, with one running index for each name.
 */
#include "weapons/EffectPoolManager.h"

#include "engine/templates/Templates.h"
#include "weapons/EffectAnimation.h"

template struct Registered<EffectPoolManager>;

static constexpr Vec2 kEffectParkingPlace{-500, -500};

void EffectPoolManager::InitEffectPoolManager() {
    dicEffect.Clear();
    dicEffectIdx.Clear();
}

Ref<EffectAnimation> EffectPoolManager::AddEffectPool(Ref<EffectAnimation> effanimation, Ref<Object> tranEffect) {
    const Ref<EffectAnimation> copy = Instantiate(effanimation, tranEffect);
    dicEffect[effanimation->strObjectName()].push_back(copy);
    copy->object->SetPosition(Vec3(kEffectParkingPlace, copy->object->Position().z));
    return copy;
}

Ref<EffectAnimation> EffectPoolManager::GetFreeEffectAnimation(Ref<EffectAnimation> effanimation) {
    const List<Ref<EffectAnimation>>* copies = effanimation ? dicEffect.Find(effanimation->strObjectName()) : nullptr;
    // A list comes into being together with its first copy, so one that is found is not empty and
    // the modulo below has no zero divisor.
    if (!copies) return {};
    int& index = dicEffectIdx[effanimation->strObjectName()];
    // Returns the old index and stores the next: three copies go out as 0, 1, 2, 0.
    return (*copies)[std::exchange(index, (index + 1) % copies->Count())];
}

void EffectPoolManager::RemoveAllEffect() {
    for (const auto& [key, copies] : dicEffect)
        for (const Ref<EffectAnimation>& copy : copies)
            if (copy) copy->object->Destroy();
    InitEffectPoolManager();
}
