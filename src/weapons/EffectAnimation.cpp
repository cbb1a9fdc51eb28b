/*
 * Makes burst templates out of particle files and plays the bursts again and again. OnCreate
 * leaves a particle burst stopped, at size 1 and with its normal variant on, while a clip burst
 * stays as its template has it. The StartAnimation forms with arguments apply size or angle first
 * and end in the plain form, which shows the object and restarts its systems. OnFrame waits for
 * the deciding systems and then hides the object until the next start.
 */
#include "weapons/EffectAnimation.h"

#include "engine/drawing/Particles.h"
#include "engine/templates/ClipPlayer.h"
#include "engine/templates/Templates.h"
#include "resources/TemplateText.h"

template struct Registered<EffectAnimation>;

namespace {

constexpr std::string_view kBurstFolder = "Effects/Burst/";

// For "Effects/Burst/Hit/Small" the particles are "Hit/Small" and the name is "Small". Without a
// further slash rfind gives npos, and npos + 1 wraps to 0, so the whole rest is the name. The
// result is empty when there is no such particle file.
std::string MakeBurst(const std::string& path) {
    const std::string particles = path.substr(kBurstFolder.size());
    if (!Templates::Exists("Effects/" + particles)) return "";
    const auto variant = [](const char* name, const std::string& effect) {
        return Element("ParticleSystem").Set("name", name).Set("effect", effect).Set("playOnEnable", "false");
    };
    Element burst("EffectAnimation");
    burst.Set("name", particles.substr(particles.rfind('/') + 1)).Add(variant("objEffect", particles));
    if (Templates::Exists("Effects/" + particles + "Equip")) burst.Add(variant("objEffectEquip", particles + "Equip"));
    return burst.Text();
}

// The comma discards the result of Generate and gives the constant a value, so the registration
// runs while statics are initialised and nobody has to call it.
const bool burstsAnnounced = (Templates::Generate(std::string(kBurstFolder), MakeBurst), true);

// A mirrored variant stays mirrored.
void ResizeVariant(const Ref<Object>& variant, float size) {
    // Only the sign of x survives: a variant with x = -1 and a size of 2 becomes (-2, 2, 2).
    if (variant) variant->SetLocalScale({std::copysign(size, variant->LocalScale().x), size, size});
}

}  // namespace

Ref<EffectAnimation> EffectAnimation::Pattern(const std::string& path) {
    return Templates::Pattern(path).Get<EffectAnimation>();
}

const std::string& EffectAnimation::strObjectName() {
    if (m_strObjectName.empty()) m_strObjectName = object->name;
    return m_strObjectName;
}

void EffectAnimation::OnCreate() {
    if (effAnim) return;
    m_strObjectName = object->name;
    SetEffectSize(1);
    StopAnimtion();
    ChangeEffectEquip(true);
}

// Filled on first use; firstRange[i] belongs to particles[i], so the two lists must grow together.
// A burst without particles is searched anew at each call.
const List<Ref<ParticleSystem>>& EffectAnimation::Particles() {
    if (!particles.empty()) return particles;
    particles = object->GetAllInChildren<ParticleSystem>(Hidden::Include);
    for (const Ref<ParticleSystem>& system : particles) firstRange.push_back(system->startSize);
    return particles;
}

void EffectAnimation::StartAnimation() {
    const bool blocks = effBlockAnim && effBlockAnim->object->Active();
    // With nothing to play the object is not even shown.
    if (!effAnim && !blocks && Particles().empty()) return;
    object->SetActive(true);
    if (blocks) effBlockAnim->Play(effBlockAnim->defaultClip);
    else if (effAnim) return effAnim->Play(effAnim->defaultClip);
    if (bFacesCamera) objEffect->SetTurn(Quat(1, 0, 0, 0));
    for (const Ref<ParticleSystem>& system : Particles()) system->Restart();
    bPlayedEffect = true;
}

void EffectAnimation::StartAnimation(bool) {
    if (objEffect) objEffect->SetLocalScale(fEffectSize);
    if (effAnim) object->SetLocalScale(fEffectSize);
    StartAnimation();
}

void EffectAnimation::StartAnimation(float rotate, float size) {
    SetEffectSize(size);
    SetEffectRotate(rotate);
    StartAnimation();
}

// The angle is whatever the last SetEffectRotate left, so a reused copy keeps its turn.
void EffectAnimation::StartAnimationWithSize(float size) { StartAnimation(fEffectRotate, size); }

void EffectAnimation::SetEffectSize(float size) {
    fEffectSize = size;
    ResizeVariant(objEffect, size);
    ResizeVariant(objEffectEquip, size);
    if (effAnim) object->SetLocalScale(size);
}

void EffectAnimation::SetEffectRotate(float rotate) {
    fEffectRotate = rotate;
    if (objEffect) objEffect->SetLocalAngles({0, 0, rotate});
    if (effAnim) object->SetLocalAngles({0, 0, rotate});
}

void EffectAnimation::StopAnimtion() {
    if (effAnim) return effAnim->Stop();
    for (const Ref<ParticleSystem>& system : Particles()) system->Stop();
}

void EffectAnimation::ChangeEffectEquip(bool bNormal) {
    // Without an equipment variant the normal one stays on, whatever is asked for.
    if (objEffect) objEffect->SetActive(bNormal || !objEffectEquip);
    if (objEffectEquip) objEffectEquip->SetActive(!bNormal);
}

// The systems are left stopped, so StartAnimation has to follow.
void EffectAnimation::SetParticleMainScaleFixedValue(float range) {
    for (const Ref<ParticleSystem>& system : Particles()) {
        system->Stop();
        system->startSize3 = Vec3(range);
    }
}

void EffectAnimation::SetParticleMainColor(Colour colour) {
    for (const Ref<ParticleSystem>& system : Particles()) {
        system->Stop();
        system->startColour = colour;
    }
}

// The first system decides how long it stays, and the second too where that is the equipment variant.
void EffectAnimation::OnFrame() {
    if (effAnim) return;
    // With three systems and an equipment variant, min(2, 3) = 2 must have finished; a third that
    // still runs is cut off when the object hides.
    const size_t deciding = std::min<size_t>(objEffectEquip ? 2 : 1, particles.size());
    for (size_t i = 0; i < deciding; ++i)
        if (!particles[i]->Finished()) return;
    bPlayedEffect = false;
    object->SetActive(false);
}
