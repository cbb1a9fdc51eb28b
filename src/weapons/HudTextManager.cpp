/*
 * Shows short texts over places in the world, from a ring of ten objects. SetHudText has Prepare
 * find the screen's holder and fill the ring, then gives the next object to the new text. From
 * there each text ages, rises and fades by itself in OnLateFrame until it hides.
 */
#include "weapons/HudTextManager.h"

#include "core/PublicVar.h"
#include "core/widgets/TextGrid.h"
#include "engine/basics/Clock.h"
#include "engine/drawing/Camera.h"
#include "engine/templates/Templates.h"
#include "engine/widgets/Canvas.h"
#include "engine/widgets/Graphic.h"
#include "engine/widgets/Label.h"

template struct Registered<HudTextManager>;
template struct Registered<UIHudText>;

namespace {

constexpr int kTexts = 10;
constexpr float kLife = 2, kRise = 10, kBelow = -40;  // units of the screen

struct Look {
    Colour colour;
    const char* icon;
};
constexpr float kFadeSpeed = 3;  // it fades in the last third of its life
// Indexed by the value of E_HUD_TEXT_TYPE, so the order must match that enum; a null icon means
// text alone.
const Look kLooks[] = {{PublicVar::colorDefaultWhite, nullptr},
                       {PublicVar::colorFoodText, "res-food"},
                       {PublicVar::colorIronText, "res-iron"},
                       {PublicVar::colorCoreText, "res-core"},
                       {PublicVar::colorUraniumText, "res-uranium"}};

}  // namespace

bool HudTextManager::Prepare() {
    // While the holder lives the ring is kept. Once it is gone, the old texts are dropped before
    // the search, and a screen without a holder shows none.
    if (parent) return true;
    parent = Object::FindAnywhere("Canvas/UIPanel/HudText", Hidden::Include);
    listHudText.clear();
    if (!parent) return false;
    for (int i = 0; i < kTexts; ++i) {
        listHudText.push_back(Instantiate<UIHudText>("Prefabs/Pop/HudText", parent));
        listHudText.back()->object->SetActive(false);
    }
    return true;
}

void HudTextManager::SetHudText(E_HUD_TEXT_TYPE eType, Vec3 frompos, const std::string& richtext, float diffx,
                                float diffy, int partsSizeY) {
    if (!Prepare()) return;
    listHudText[index]->ShowHudText(
        eType, Vec3(frompos.x + diffx, frompos.y + diffy + static_cast<float>(partsSizeY), 0), richtext);
    // When all ten are in use, the next call takes over the oldest, even if it is still floating.
    index = (index + 1) % listHudText.size();
}

void HudTextManager::SetVisibleHuds(bool bshow) {
    // Only the opacity changes, so hidden texts go on ageing and do not reappear late.
    if (Prepare()) parent->Get<CanvasGroup>()->alpha = bshow ? 1 : 0;
}

void UIHudText::ShowHudText(E_HUD_TEXT_TYPE type, Vec3 target, const std::string& text) {
    targetVector3 = target;
    time = 0;
    object->SetActive(true);
    const Look& look = kLooks[static_cast<size_t>(type)];
    txtValue->text = text;
    txtValue->colour = look.colour;
    imgIcon->object->SetActive(look.icon);
    if (look.icon) imgIcon->sprite = Sprites::Find(look.icon);
    textGrid->ExecuteGrid();
}

void UIHudText::OnLateFrame() {
    // While the game stands still, a text neither ages nor moves.
    if (Clock::Scale() == 0) return;
    time += FixedStep::kLength * static_cast<float>(Clock::UsualFrames());
    if (time > kLife) return object->SetActive(false);
    // Worked out from the world position each frame, so the text stays with its place when the
    // camera moves. The offset runs from -40 at the start to 2 * 10 - 40 = -20 at the end.
    object->rect->at =
        Canvas::Of(*object)->FromScreen(Camera::Main()->ToScreen(targetVector3)) + Vec2(0, time * kRise + kBelow);
    // At 1 s this is 3 * 0.5 = 1.5, capped to 1; at 1.8 s it is 0.3. The life test above keeps it
    // from going below zero.
    object->Get<CanvasGroup>()->alpha = std::min(kFadeSpeed * (1 - time / kLife), 1.0f);
}
