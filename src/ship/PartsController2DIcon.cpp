/*
 * Fills in the picture of a single part and what is told on it. The template's pieces are found
 * once by their tags; InitPart then takes the part's record, works out its role, dresses it as the
 * player's or an enemy's, and leaves level, equipment and hit points hidden until ShowEquipSlot
 * asks for them. Painting, hit points and turning are separate steps that can be repeated, and
 * painting needs the record from InitPart. Pieces that a template leaves out are skipped.
 */
#include "ship/PartsController2DIcon.h"

#include <glm/gtc/quaternion.hpp>

#include "battle/parts/PartsController.h"
#include "core/ShowIfThere.h"
#include "net/WWWServer.h"
#include "resources/PartPictures.h"
#include "resources/ResManager.h"
#include "shared/PartKinds.h"
#include "ship/FitPicture.h"
#include "ship/PartsManager.h"
#include "social/guild/GuildManager.h"

template struct Registered<PartsController2DIcon>;

namespace {

struct IconRole {
    EPartsType type;
    EShieldType shield = EShieldType::unknown;
};
constexpr float kEmptySlotAlpha = 0.35f;
constexpr float kLevelWidthPerFont = 2.4f;  // of "Lv.20"
// 4009 is left out on purpose of this list, so it isn't treated as defence here.
constexpr KindRange kLandmarkIconKinds[] = {{4001, 4008}, {4010, 4010}};

// A picture has the role that its part has in battle, but landmarks count as defence, and the late parts have none.
IconRole RoleOfIcon(int kind) {
    // Landmarks are asked for first, so their answer stands before the general rule for kinds.
    if (AnyHas(kLandmarkIconKinds, kind)) return {EPartsType::defence};
    if (KindRange{DEF_nightingale, ATK_buffalo}.Has(kind)) return {EPartsType::unknown};
    return {PartsController::TypeOfKind(kind), PartsController::ShieldOfKind(kind)};
}

}  // namespace

void PartsController2DIcon::OnCreate() { GetComponents(); }

// Only once: the finished picture of a ship has taken the images away from their part.
void PartsController2DIcon::GetComponents() {
    // The rect doubles as the mark that the search is done, so it doesn't matter whether OnCreate
    // or InitPart comes first.
    if (std::exchange(rect, object->rect)) return;
    const std::pair<const char*, Ref<Rect>*> frames[] = {{"EQUIPBOX", &objEquipBox},
                                                         {"EQUIPSLOT1", &objEquipSlot1},
                                                         {"EQUIPSLOT2", &objEquipSlot2},
                                                         {"EQUIPSLOT3", &objEquipSlot3}};
    const std::pair<const char*, Ref<Image>*> images[] = {{"EQUIP1", &imgSlot1},
                                                          {"EQUIP2", &imgSlot2},
                                                          {"EQUIP3", &imgSlot3},
                                                          {"EQUIPRANK1", &imgRank1},
                                                          {"EQUIPRANK2", &imgRank2},
                                                          {"EQUIPRANK3", &imgRank3},
                                                          {"guild_emblem", &imgGuildEmblem}};
    // Hidden pieces are searched too, or those that are switched off at this moment would never be
    // found.
    for (const Ref<Rect>& below : object->GetAllInChildren<Rect>(Hidden::Include)) {
        const std::string& tag = below->object->tag;
        if (tag.empty()) continue;
        for (const auto& [wanted, field] : frames)
            if (tag == wanted) *field = below;
        for (const auto& [wanted, field] : images)
            if (tag == wanted) *field = below->object->Get<Image>();
        if (tag == "color_main") listMain.push_back(below->object->Get<Image>());
        if (tag == "color_sub") listSub.push_back(below->object->Get<Image>());
        if (tag.starts_with("coat_")) listCoat.push_back(below->object->Get<Image>());
    }
}

// Needs a record that isn't null. Returns null when there is no general record for the part; its
// role is then looked up for kind 0, and the rest is set up all the same.
Shared<GeneralLUTParts> PartsController2DIcon::InitPart(Shared<Parts> parts, bool enemy) {
    GetComponents();
    dataParts = std::move(parts);
    kind_parts = dataParts->kind_parts;
    level = dataParts->level;
    // A part of level 0 borrows the record of level 1, while `level` itself stays 0.
    generalLutParts = WWWServer::instance()->GetGeneralParts(kind_parts, std::max(level, 1));
    // The size comes from the template and is passed on to the part's record here.
    dataParts->partsSizeX = partsSizeX;
    dataParts->partsSizeY = partsSizeY;
    const IconRole role = RoleOfIcon(generalLutParts ? kind_parts : 0);
    parts_type = role.type;
    shield_type = role.shield;
    bShowEquip = true;
    if (enemy) ShowAsEnemy();
    ShowEquipment();
    ShowGuildEmblem(!enemy);
    HideEquipSlot();
    if (imgHp) imgHp->object->Parent()->SetLocalScale({-1, 1, 1});  // Only enemies show the bar.
    return generalLutParts;
}

// An enemy's picture is seen mirrored. It has its own colours, lit from the other side, and what is to be read on it is
// mirrored beforehand about the middle of the part.
void PartsController2DIcon::ShowAsEnemy() {
    for (const auto* layer : {&listBottomImg, &listMainImg, &listTopImg})
        for (const Ref<Image>& image : *layer) image->sprite = FoePicture(image->sprite);
    if (!objEquipBox) return;
    // A part's origin lies in its middle along an even side, but half a cell before it along an
    // odd one. At x = 30 a piece goes to 70 on a part 3 cells wide, and to -30 on one 2 cells
    // wide.
    const float twiceMiddle = partsSizeX % 2 ? kCell : 0;
    for (const Ref<Component>& fact : {Ref<Component>(objEquipBox), Ref<Component>(txtLv)}) {
        if (!fact) continue;
        fact->object->rect->at.x = twiceMiddle - fact->object->rect->at.x;
        fact->object->SetLocalScale({-1, 1, 1});
    }
}

void PartsController2DIcon::ShowEquipment() {
    const std::array frames = {objEquipSlot1, objEquipSlot2, objEquipSlot3};
    const std::array icons = {imgSlot1, imgSlot2, imgSlot3}, badges = {imgRank1, imgRank2, imgRank3};
    const Ref<ResManager> resources = ResManager::instance();
    for (size_t slot = 0; slot < frames.size(); ++slot) {
        // The list of items may be shorter than the row of slots; slots beyond its end count as
        // empty and keep a faint frame.
        const Shared<MyItem> item = slot < dataParts->arr_my_item.size() ? dataParts->arr_my_item[slot] : nullptr;
        ShowIfThere(frames[slot], true);
        if (frames[slot]) frames[slot]->object->Get<Image>()->colour.a = item ? 1 : kEmptySlotAlpha;
        ShowIfThere(icons[slot], item != nullptr);
        ShowIfThere(badges[slot], item != nullptr);
        if (!item || !icons[slot]) continue;
        icons[slot]->sprite = resources->GetItemIcon(item->id_lut_item);
        icons[slot]->object->name = Concat(item->id_lut_item);
        if (badges[slot]) badges[slot]->sprite = resources->GetEquipRank(item->GetEquipGrade(*WWWServer::instance()));
    }
}

void PartsController2DIcon::ShowGuildEmblem(bool mine) {
    if (!imgGuildEmblem) return;
    const Ref<PartsManager> ships = PartsManager::instance();
    GuildManager& guild = *GuildManager::instance();
    // The player's own guild is known to GuildManager, an enemy's only to PartsManager, where an
    // id below 1 means that no emblem is shown.
    const bool shown = mine ? guild.IsHaveGuild() : ships->emeny_id_guild >= 1;
    imgGuildEmblem->object->SetActive(shown);
    if (!shown) return;
    if (mine) guild.GetGuildEmblem(imgGuildEmblem, guild.guild_emblem, guild.emblem_color);
    else guild.GetGuildEmblem(imgGuildEmblem, ships->emeny_guild_emblem, ships->emeny_emblem_color);
}

// Each piece goes round the middle of the part against the part's own turn. If the part is turned
// a quarter to the left, a piece 50 below the middle moves to 50 left of it, which the turn then
// brings back to below.
void PartsController2DIcon::KeepFactsUpright() {
    const Quat back = glm::conjugate(object->LocalTurn());
    const Vec3 middle = Vec3(partsSizeX % 2, partsSizeY % 2, 0) * (kCell / 2);
    const Ref<Component> bar = imgHp ? imgHp->object->Parent()->rect : nullptr;
    for (const Ref<Component>& fact : {Ref<Component>(objEquipBox), Ref<Component>(txtLv), bar}) {
        // The sums are in the part's own coordinates, so they hold only for its direct children.
        if (!fact || fact->object->Parent() != object) continue;
        Object& piece = *fact->object;
        // Takes back the piece's present turn first, which gives its offset in the upright part.
        // Calling this again after another turn therefore doesn't add up.
        const Vec3 fromMiddle = glm::conjugate(piece.LocalTurn()) * (piece.LocalPosition() - middle);
        piece.SetLocalPosition(middle + back * fromMiddle);
        piece.SetLocalAngles(AnglesFromTurn(back));
    }
}

// Does nothing before InitPart, which sets bShowEquip.
void PartsController2DIcon::ShowEquipSlot(bool raid) {
    if (!bShowEquip) return;
    ShowFacts(true, raid);
    if (txtLv && !raid) EnlargeLevel();
}

// In the smaller picture of a large ship a level keeps its size as long as it has room in the lower half of its part.
// It grows upwards, and the equipment makes way.
void PartsController2DIcon::EnlargeLevel() {
    Object& level = *txtLv->object;
    // How often the text fits into the width of the part and into half its height. One cell with a
    // font of 30 leaves room for 100 / 2.4 / 30 = 1.39 and 100 / 2 / 30 = 1.67.
    const Vec2 room = Vec2(partsSizeX, partsSizeY) * kCell / Vec2(kLevelWidthPerFont, 2) / txtLv->font;
    // A picture scaled to 0.1 instead of 0.2 wants a level twice as large. In that single cell it
    // still grows only to 1.39, and it never shrinks below 1.
    const float wanted = kLargestShipInFrame / level.Parent()->LocalScale().x;
    const float growth = std::max(std::min({wanted, room.x, room.y}), 1.0f);
    // Keeps the sign, since an enemy's level is mirrored by a negative scale.
    level.SetLocalScale({std::copysign(growth, level.LocalScale().x), growth, 1});
    // A lower pivot lifts the box by as much as the text has grown: growth 2 with a font of 30 and
    // a box 100 high gives 0.2, which is 30 units up. It is set from 0.5 each time, so repeated
    // calls give the same place.
    if (objEquipBox) objEquipBox->pivot.y = 0.5f - (growth - 1) * txtLv->font / objEquipBox->size.y;
}

void PartsController2DIcon::ShowFacts(bool shown, bool withHp) {
    ShowIfThere(objEquipBox, shown);
    ShowIfThere(txtLv, shown);
    ShowIfThere(imgGrid, shown);
    if (imgHp) imgHp->object->Parent()->SetActive(withHp);
}

void PartsController2DIcon::SetHpText(const std::string& str, int hp, int hpmax) {
    if (!txtHp) return;
    txtHp->text = str;
    // 30 of 120 fill a quarter. A maximum of 0 shows an empty bar instead of dividing by it.
    if (imgHp) imgHp->fill = hpmax > 0 ? static_cast<float>(hp) / static_cast<float>(hpmax) : 0;
}

void PartsController2DIcon::ChangePainting(int id_lut_item, int is_influencer) {
    Colour main, sub;
    ResManager::instance()->GetPaintColor(id_lut_item, dataParts->kind_parts, dataParts->level, main, sub,
                                          is_influencer);
    for (const Ref<Image>& image : listMain) image->colour = main;
    for (const Ref<Image>& image : listSub) image->colour = sub;
    const Colour coat = ResManager::instance()->GetCoatColor(id_lut_item);
    // Other coat layers take the secondary colour but the coat's alpha, so that all of them are
    // equally transparent.
    for (const Ref<Image>& image : listCoat)
        image->colour = image->object->tag == "coat_main" ? coat : sub.WithAlpha(coat.a);
}
