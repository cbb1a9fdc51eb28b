// The impacts and shield flashes of a battle, made while it loads and handed out in turn, by the name of their pattern.
#pragma once

#include "core/MonoSingleton.h"

class EffectAnimation;

class EffectPoolManager : public MonoSingleton<EffectPoolManager> {
public:
    OrderedMap<std::string, List<Ref<EffectAnimation>>> dicEffect;
    OrderedMap<std::string, int> dicEffectIdx;  // the index of the copy that is handed out next

    void InitEffectPoolManager();
    // Makes one copy and parks it far outside the picture.
    Ref<EffectAnimation> AddEffectPool(Ref<EffectAnimation> effanimation, Ref<Object> tranEffect);
    // The next copy, even if it is still playing. Empty for an empty pattern or one that was never pooled.
    Ref<EffectAnimation> GetFreeEffectAnimation(Ref<EffectAnimation> effanimation);
    void RemoveAllEffect();
};
