// How parts rest, aim and fire. Weapons fire on the events of these clips, so their times are part of the game's rules:
// what an attack takes is its clips and the pauses between its muzzles.
#include "engine/templates/Clips.h"
#include "resources/TemplateText.h"
#include "shared/PartKinds.h"
#include "shared/parts/PartTable.h"

namespace {

constexpr float kUnitsPerCell = 32;

// A clip of each sort for every name that the game gives to parts of this look.
class PartClips {
public:
    explicit PartClips(const PartFamily& family) : family(family) {}

    std::string Text() const {
        std::string clips;
        for (const std::string& name : KindNames()) clips += Clips(name);
        return "<Clips>" + clips + "</Clips>";
    }

private:
    const PartFamily& family;

    std::vector<std::string> KindNames() const {
        if (family.kind == ATK_cerberus)
            return {family.kindName, PartFamilyOf(ATK_ninetail).kindName, PartFamilyOf(ATK_buffalo).kindName};
        return {family.kindName};
    }

    static std::string Event(float time, const char* call) {
        return Join("<Event time=\"", time, "\" call=\"", call, "\"/>");
    }
    static std::string Clip(const std::string& kind, const char* clip, float length, const std::string& inside = {}) {
        return Join("<Clip name=\"", kind, '_', clip, "_lv1\" length=\"", length, "\">", inside, "</Clip>");
    }

    // The guns jump back with the shot and come forward again.
    std::string Recoil(float shot, float end) const {
        std::string tracks;
        if (family.weapon.recoil <= 0) return tracks;
        for (size_t i = 1; i <= family.heads.size(); ++i)
            tracks += Join("<Track target=\"Gun", i, "\" property=\"position\" ease=\"out\">", shot, " 0 0 0, ",
                           shot + (end - shot) / 4, ' ', -family.weapon.recoil / kUnitsPerCell, " 0 0, ", end,
                           " 0 0 0</Track>");
        return tracks;
    }
    // Whatever was cut short is in its place again.
    std::string AtRest() const {
        std::string tracks;
        for (size_t i = 1; i <= family.heads.size(); ++i)
            tracks += Join("<Track target=\"Gun", i, "\" property=\"position\">0 0 0 0</Track>");
        return tracks;
    }

    std::string Clips(const std::string& kind) const {
        constexpr float kRestLength = 2, kHoldLength = 1, kBeamEnd = 0.2f;
        const PartWeapon& weapon = family.weapon;
        const float end = weapon.aim + weapon.rest;
        std::string clips = Clip(kind, "Stay", kRestLength, AtRest());
        if (weapon.fire == PartFire::Shots || weapon.fire == PartFire::Beam) {
            std::string events;
            if (family.kind == ATK_railgun)
                events += Event(weapon.aim / 2, "CBPreAttack");  // its flash comes before the slug
            clips += Clip(kind, "Attack", end,
                          events + Event(weapon.aim, "CBFireMissile") + Event(end, "CBEndAttackAnimation") +
                              Recoil(weapon.aim, end));
        }
        if (weapon.fire == PartFire::Beam) {
            clips += Clip(kind, "Attacking", kHoldLength);
            clips += Clip(kind, "AttackEnd", kBeamEnd, Event(kBeamEnd, "CBEndAttackEndAnimation"));
        }
        if (weapon.fire == PartFire::Launch)
            clips += Clip(kind, "Attack", end, Event(weapon.aim, "CBSkillNuclear") + Event(end, "CBSkillAnimationEnd"));
        if (weapon.fire == PartFire::Aura)
            clips += Clip(kind, "Attacking", kHoldLength,
                          Join("<Track target=\"Body\" property=\"scale\" ease=\"inout\">0 1 1 1, ", kHoldLength / 2,
                               " 1.03 1.03 1, ", kHoldLength, " 1 1 1</Track>"));
        return clips;
    }
};

std::string MakeClips(const std::string& file) {
    for (const PartFamily& family : PartFamilies())
        if (file == "Parts/" + family.name) return PartClips(family).Text();
    return "";
}

const bool clipsAnnounced = (ClipFiles::Generate("Parts/", MakeClips), true);

}  // namespace
