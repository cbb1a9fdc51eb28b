/*
 * Celebrates a part that was built or upgraded. A new part stands alone in the middle; an upgraded
 * one is drawn at its old level on the left and its new level in the other box, with a line of
 * what it has gained. Both pictures come from ShowPart, which scales them to their boxes.
 */
#include "popups/celebrations/LevelupEffect.h"

#include "base/construction/PartStatistics.h"
#include "battle/parts/PartsController.h"
#include "boot/sound/SoundManager.h"
#include "core/player/PublicFunc.h"
#include "net/WWWServer.h"
#include "resources/ResManager.h"
#include "shared/replies/PlayerReplies.h"
#include "ship/PartsController2DIcon.h"
#include "ship/PartsManager.h"

template struct Registered<LevelupEffect>;

static constexpr Vec2 kMiddle{0, -120}, kLeft{-320, -120};
static constexpr float kNameHeight = 54;  // above the picture

// What a level has brought, since the part often looks as before. The captions are those of the upgrade panel.
static std::string GainsOf(const Parts& part) {
    using Row = GeneralLUTParts;
    // Each line pairs a caption with a function that reads its value from a table row, so a
    // further gain needs only a further line.
    struct Line {
        const char* caption;
        float (*value)(const Row&);
    };
    constexpr Line lines[] = {
        {"STRKEY#POPULATION#CAPACITY", [](const Row& row) { return static_cast<float>(row.max_population_parts); }},
        {"STRKEY#PRODUCTION#PER#HOUR", [](const Row& row) { return HarvestPerHour(row); }},
        {"STRKEY#ITCT#STORAGE#CAPACITY", [](const Row& row) { return static_cast<float>(row.max_population_itct); }},
        {"STRKEY#DAMAGE#PER#SECOND",
         [](const Row& row) { return static_cast<float>(PublicFunc::instance()->GetDPS(row, 0, 0)); }},
        {"STRKEY#SHIELD#POINT", [](const Row& row) { return static_cast<float>(row.shield_point); }},
        {"STRKEY#HIT#POINT", [](const Row& row) { return static_cast<float>(row.hp); }},
    };
    const Ref<WWWServer> tables = WWWServer::instance();
    // Asks for the level below too, so it is meant for parts above level 1; SetPopup leaves the
    // text empty for the others.
    const auto before = tables->GetGeneralParts(part.kind_parts, part.level - 1),
               now = tables->GetGeneralParts(part.kind_parts, part.level);
    std::string gains;
    for (const Line& line : lines) {
        // If either row is missing, every gain is 0 and the text stays empty. Hit points going
        // from 1200 to 1500 give +300; losses and gains below 1 are left out.
        const float gain = before && now ? line.value(*now) - line.value(*before) : 0;
        if (gain >= 1) gains += Format("{0}{1} +{2:N0}", gains.empty() ? "" : "   ", Localized(line.caption), gain);
    }
    return gains;
}

void LevelupEffect::SetPopup(Ref<PartsController> parts, BasePopupDel closed) {
    Prepare(std::move(closed));
    const std::string name = Localized(parts->generalLutParts->name);
    const Parts& part = *parts->dataParts;
    const bool isNew = part.level <= 1;
    // A new part has no earlier level, so the first box shows its present one. A part now at level
    // 5 shows 4 and 5.
    const int before = isNew ? part.level : part.level - 1;
    imgConstruct->object->SetActive(isNew);
    for (Object* each : {imgUpgrade->object, rectAfterShip->object, rectCursor->object}) each->SetActive(!isNew);
    rectBeforShip->at = isNew ? kMiddle : kLeft;
    // The rays shine behind the picture that matters: the middle for a new part, the upgraded ship
    // otherwise.
    rays->at.x = isNew ? 0 : rectAfterShip->at.x;
    txtBeforLevelUp->text = Concat(name, " Lv.", before);
    txtAfterLevelUp->text = Concat(name, " Lv.", part.level);
    txtGain->text = isNew ? "" : GainsOf(part);
    ShowPart(part, before, *rectBeforShip, *rectBeforShipParent, *txtBeforLevelUp);
    if (!isNew) ShowPart(part, part.level, *rectAfterShip, *rectAfterShipParent, *txtAfterLevelUp);
}

// Draws the part at a level, in the player's paint and as large as its box allows, with its name above.
void LevelupEffect::ShowPart(const Parts& part, int level, const Rect& box, Rect& parent, Label& name) {
    // The scale and the picture of the last showing are removed first, so that the new one is
    // built at scale 1.
    parent.object->SetLocalScale(1);
    parent.object->DestroyChildrenNow();
    // The level is changed on a copy, since the part belongs to the controller and must keep its
    // own.
    const auto drawn = Make<Parts>(part);
    drawn->level = level;
    const Ref<PartsManager> ships = PartsManager::instance();
    List<Ref<PartsController2DIcon>> picture;
    if (const auto icon = ships->CreatePartsController2D(drawn, Ref<Object>(parent.object), false))
        picture.push_back(icon);
    Vec2 size(0);
    ships->ReOrder2dShip(picture, size.x, size.y);
    // A picture without a size cannot be fitted; the scale below would divide by zero.
    if (size.x <= 0 || size.y <= 0) return;
    // The smaller ratio keeps the proportions and fits both sides. A picture of 150 by 400 in a
    // box of 300 by 200 gets min(2, 0.5) = 0.5.
    const float scale = std::min(box.Width() / size.x, box.Height() / size.y);
    parent.object->SetLocalScale(scale);
    // Half the scaled height plus the gap: in that example 54 + 0.5 * 400 * 0.5 = 154. The name
    // thus follows the size of the picture.
    name.object->rect->at = {0, kNameHeight + scale * size.y * 0.5f};
    if (const auto& player = WWWServer::instance()->nx_basic)
        picture[0]->ChangePainting(player->id_painting, player->is_influencer);
}

void LevelupEffect::CBPlayEffectSound() { SoundManager::instance()->PlayEffSound(EAudioClip::Upgrade_Complete); }
