/*
 * Describes the food and iron harvest effects as templates, and controls the effect while it is
 * seen. The generator is handed to Templates during static initialisation, before any effect is
 * set up. A started effect destroys itself after two seconds, or earlier when it is disabled.
 */
#include "game/home/ResGetEffect.h"

#include "engine/templates/Templates.h"
#include "resources/TemplateText.h"

template struct Registered<ResGetEffect>;

static constexpr int kPieces = 6, kPiecesWithBonus = 12;
static constexpr float kGainEffectSeconds = 2;

// Effects/FoodGetEff and Effects/IronGetEff
static std::string MakeTemplate(const std::string& path) {
    const std::string effect = path == "Effects/FoodGetEff"   ? "HarvestFood"
                               : path == "Effects/IronGetEff" ? "HarvestIron"
                                                              : "";
    // Paths other than the two above get an empty text.
    if (effect.empty()) return "";
    // Both emitters play the same effect; they differ in name, and the second is scaled to 0.6.
    const auto leap = [&](const char* name) {
        return Element("ParticleSystem").Set("name", name).Set("effect", effect).Set("layer", "EFFECT");
    };
    return Element("ResGetEffect")
        .Add(leap("effGet1"))
        .Add(leap("effGet2").Set("scale", "0.6"))
        .Add(Element("SpriteRenderer")
                 .Set("name", "objEffAdd")
                 .Set("sprite", "plus-green")
                 .Set("layer", "EFFECT")
                 .Set("active", "false"))
        .Text();
}
// The comma expression lets the call run while a constant is initialised.
static const bool announced = (Templates::Generate("Effects/", MakeTemplate), true);

void ResGetEffect::SetResGetEffect(bool bAddResEffect) {
    // The limit counts for each emitter, so a bonus raises their sum from 12 to 24.
    effGet1->maximum = effGet2->maximum = bAddResEffect ? kPiecesWithBonus : kPieces;
    objEffAdd->SetActive(bAddResEffect);
}

void ResGetEffect::DestroyThis() { StartRoutine(&ResGetEffect::DestroySec, kGainEffectSeconds); }

void ResGetEffect::DestroyNowThis() { object->Destroy(); }

Routine ResGetEffect::DestroySec(float seconds) {
    co_await Seconds{seconds};
    object->Destroy();
}
