// A burst that can be played again and again: an impact, a muzzle flash, an explosion. It is made of particles, and
// then hides itself when they are gone, or of a clip.
//
// Most need no template file: "Effects/Burst/X" plays the particles of assets/Effects/X.xml, and has those of
// "XEquip.xml" as its equipment variant where that file exists.
#pragma once

#include "engine/basics/Colour.h"
#include "engine/objects/Component.h"

class ClipPlayer;
class ParticleSystem;

class EffectAnimation : public Component {
public:
    OptionalRef<Object> objEffect, objEffectEquip;  // the normal variant, and the one that equipment brings about
    OptionalRef<ClipPlayer> effAnim;                // plays its default clip in place of particles
    OptionalRef<ClipPlayer> effBlockAnim;           // plays its default clip together with them
    bool bFacesCamera = false;                      // the normal variant stays flat, however the whole is turned
    List<Ref<ParticleSystem>> particles;
    List<float> firstRange;  // their start sizes, as the template has them
    bool bPlayedEffect = false;
    float fEffectSize = 1, fEffectRotate = 0;

    // The pattern of a template, to be copied or to name a list of the effect pool.
    static Ref<EffectAnimation> Pattern(const std::string& path);
    const std::string& strObjectName();  // its key in the pool

    void StartAnimation();
    void StartAnimation(bool benemy);  // both sides look the same: the ship's own mirroring turns it
    void StartAnimation(float rotate, float size);
    void StartAnimationWithSize(float size);
    void StopAnimtion();
    void SetEffectSize(float size);
    void SetEffectRotate(float rotate);
    void ChangeEffectEquip(bool bNormal);
    // These two stop the particles.
    void SetParticleMainScaleFixedValue(float range);
    void SetParticleMainColor(Colour colour);

    void OnCreate() override;
    void OnFrame() override;
    FIELDS(objEffect, objEffectEquip, effAnim, effBlockAnim, bFacesCamera)
    OPERATIONS(EndLegarcyAnim)

    // Nothing calls these at present.
    void SetParticleMainScale(float range);
    void EndLegarcyAnim();

private:
    std::string m_strObjectName;
    const List<Ref<ParticleSystem>>& Particles();
};
