// How an icon shows its object: the picture, and a name tag that tells kind, level and danger at a glance.
#include "core/PublicVar.h"
#include "core/player/PublicFunc.h"
#include "game/GameManager.h"
#include "map/MapSpace.h"
#include "map/ObjectNames.h"
#include "map/UISector.h"
#include "map/UISectorIcon.h"
#include "net/WWWServer.h"
#include "resources/PartPictures.h"
#include "resources/Pictures.h"
#include "resources/ResManager.h"
#include "shared/ItemKinds.h"
#include "shared/ObjectKinds.h"
#include "shared/PartKinds.h"
#include "shared/replies/PlayerReplies.h"
#include "social/guild/GuildManager.h"

namespace {

constexpr float kMapPictureScale = 0.5f;  // Pictures are drawn twice as large as the map shows them.
// Each is a factor on top of kMapPictureScale, so an ordinary painted centre on the topmost layer
// is drawn at 0.7 * 0.5 = 0.35 of its picture.
constexpr float kPaintedCentreSize = 0.7f, kSleighSize = 0.33f, kCollectorSize = 2;
constexpr int kSleighPicture = 9, kCollectorPicture = 4011, kFirstMonsterPicture = 100'001;
constexpr float kSmallestTapTarget = 72, kShieldMargin = 30;
constexpr KindRange kSlayerRanks{1, 100};
constexpr Colour kMarkOrange{1, 0.5019608f, 0, 1};

// The defaults describe a command centre of normal size. ShowBody draws this kind in paintable
// layers and ignores its overlay, so an empty IconPicture is a valid answer for objects without a
// picture of their own.
struct IconPicture {
    int kind = Comandcenter;
    float size = 1;
    const char* overlay = nullptr;  // It blinks over the picture.
    Vec2 overlayAt{0};
    bool upright = false;  // Stations are never seen upside down.
};

// Keyed by pvp_flag. The entries leave upright unset, because PictureOfObject sets it for every
// landmark.
const std::map<int, IconPicture> kLandmarkPictures = {
    {NAMED_prison, {4002, 0.2f}},
    {NAMED_broken_prison, {4003, 0.2f}},
    {NAMED_archives, {4004, 0.2f, "ancient_archive_02", {0, -13}}},
    {NAMED_billboard, {4005, 0.65f, "advert_n_02", {104.5f, 1.8f}}},
    {NAMED_relic, {4006, 0.2f, "ancient_archive_02", {0, -13}}},
    {NAMED_meteor, {4007, 0.2f, "ancient_archive_02", {0, -13}}},
    {NAMED_waste, {4008, 0.2f, "ancient_archive_02", {0, -13}}},
    {NAMED_robot, {4009, 0.8f}},
    {NAMED_collector, {4006, 1}},
};

// Gives null for anything that is no landmark. The flag alone is not enough: an object of type
// OBJ_collector that carries NAMED_collector is not one, and PictureOfObject handles it in its own
// case. The pointer leads into the constant table and stays valid.
const IconPicture* LandmarkPicture(const SectorObject& obj) {
    const auto found = kLandmarkPictures.find(obj.pvp_flag);
    const bool canBeOne = obj.object_type == OBJ_npc || obj.object_type == OBJ_named;
    return canBeOne && found != kLandmarkPictures.end() ? &found->second : nullptr;
}

// Landmarks come first, since their flag outweighs the type: an NPC flagged as a prison must not
// be drawn as a crew's ship.
IconPicture PictureOfObject(const SectorObject& obj) {
    if (const IconPicture* landmark = LandmarkPicture(obj))
        return {landmark->kind, landmark->size, landmark->overlay, landmark->overlayAt, true};
    switch (obj.object_type) {
        case OBJ_npc:
            if (obj.npc_type == 0 && obj.id_painting == kChristmasPaint) return {kSleighPicture, kSleighSize};
            return {CentreKindOfCrew(obj.npc_type)};
        // Each comparison adds one when it holds: level 4 gives picture 100001, level 5 gives
        // 100002 and level 7 gives 100003.
        case OBJ_monster: return {kFirstMonsterPicture + (obj.object_level >= 5) + (obj.object_level >= 7)};
        case OBJ_player:
        case OBJ_dummy: {
            const int legend = static_cast<int>(PublicFunc::GetLegendShip(obj.pvp_flag));
            // Legends count from 1, so legend 1 is LEGEND_RANK1 itself and legend 3 lies two above
            // it. Zero means no legend and shows the painted centre.
            return {legend == 0 ? Comandcenter : LEGEND_RANK1 + legend - 1};
        }
        case OBJ_colony:
            // A colony kind whose number lies below Comandcenter falls back to the command
            // centre's picture.
            return {.kind = std::max<int>(ColonyKindOf(obj.sub_type).kind_parts, Comandcenter), .upright = true};
        case OBJ_event: return obj.npc_type == 1 ? IconPicture{kSleighPicture, kSleighSize} : IconPicture{};
        case OBJ_collector:
            if (obj.pvp_flag != NAMED_collector) return {.upright = true};
            return {.kind = kCollectorPicture, .size = kCollectorSize, .upright = true};
        default: return {};
    }
}

// The glyph on the name tag. Ships of a crew carry its emblem there, and players their league.
const char* GlyphOfObject(const SectorObject& obj) {
    // The order decides. The billboard is a landmark too and would get the common marker if it
    // were asked for later, and the quest, wanted and goblin flags must win over the glyph of the
    // type.
    if (obj.pvp_flag == NAMED_billboard) return "flat-video";
    if (kQuestShipFlags.Has(obj.pvp_flag) || kWantedShipFlags.Has(obj.pvp_flag)) return "flat-target";
    if (kGoldGoblinFlags.Has(obj.pvp_flag)) return "flat-star";
    if (LandmarkPicture(obj)) return "flat-marker";
    switch (obj.object_type) {
        case OBJ_my_ship: return "flat-home";
        case OBJ_npc: return obj.sub_type == kCargoBoxSubType ? "flat-box" : "flat-rocket";
        case OBJ_monster: return "flat-paw";
        case OBJ_colony: return "flat-flag";
        case OBJ_event: return "flat-gift";
        case OBJ_collector: return "flat-shop";
        case OBJ_dummy: return "flat-crown";
        default: return "flat-account";
    }
}

// Decides the red hull, the jet, the danger mark and the halo, so these cannot disagree. A colony
// is judged by its owner alone, and an unowned one (owner 0) counts as hostile to a player whose
// id is not 0.
bool IsHostile(const SectorObject& obj) {
    if (obj.object_type == OBJ_colony) return obj.id_have_user != WWWServer::instance()->id_user;
    if (!LandmarkPicture(obj)) return obj.object_type != OBJ_my_ship && obj.object_type != OBJ_collector;
    // The same flag can mean different things by type: a broken prison is harmless as OBJ_named
    // but hostile as OBJ_npc.
    if (obj.object_type == OBJ_named) return obj.pvp_flag == NAMED_prison;
    return obj.pvp_flag != NAMED_archives && obj.pvp_flag != NAMED_robot;  // Somebody hides at the others.
}

// By the levels that an enemy is ahead of the player: the stronger it is, the further its halo reaches.
struct Danger {
    const char* sprite;
    Colour halo;
};
constexpr Danger kEasyEnemy{"map-danger-1", {0.37f, 0.88f, 0.54f, 0.5f}},
    kEvenEnemy{"map-danger-2", {1, 0.78f, 0.35f, 0.5f}}, kStrongEnemy{"map-danger-3", {0.97f, 0.21f, 0.36f, 0.7f}};
constexpr Colour kFriendlyHalo{0.21f, 0.88f, 0.88f, 0.5f};
constexpr float kHaloMargin = 110, kHaloMarginPerLevel = 45, kLeastHaloMargin = 30, kLargestHaloMargin = 330;

// Positive when the object is stronger: level 7 against a command centre of level 5 gives 2.
int LevelsAhead(const SectorObject& obj) { return obj.object_level - GameManager::instance()->GetCCLevel(); }

// The margin is added to the picture's width. An enemy two levels ahead gets 110 + 90 = 200. Two
// levels behind would give 20 and is raised to 30; five ahead would give 335 and is cut to 330.
float HaloMargin(const SectorObject& obj) {
    if (!IsHostile(obj)) return kHaloMargin;
    const float margin = kHaloMargin + kHaloMarginPerLevel * static_cast<float>(LevelsAhead(obj));
    return std::clamp(margin, kLeastHaloMargin, kLargestHaloMargin);
}

// An empty text switches the line off. Icons are reused, so every line has to pass through here
// for each new object, or the last object's text would remain.
void ShowTagLine(Label& line, const std::string& text, Colour colour) {
    line.text = text;
    line.colour = colour;
    line.object->SetActive(!text.empty());
}

}  // namespace

const Sprite* UISectorIcon::AsSeenByPlayer(const SectorObject& obj, const Sprite* picture) {
    return IsHostile(obj) ? FoePicture(picture) : picture;
}

// An empty result lets ShowNameTag choose the colour itself. White for named objects is a real
// answer, not an empty one: it keeps the orange of special NPCs from taking over.
std::optional<Colour> UISectorIcon::ColourOfMark(int pvp_flag) {
    if (kQuestShipFlags.Has(pvp_flag)) return PublicVar::colorQuestShip;
    if (kWantedShipFlags.Has(pvp_flag)) return PublicVar::colorWantedShip;
    if (kGoldGoblinFlags.Has(pvp_flag)) return PublicVar::colorGoldGobrin;
    if (kNamedObjectFlags.Has(pvp_flag)) return PublicVar::colorDefaultWhite;
    if (pvp_flag == NAMED_collector) return kMarkOrange;
    return {};
}

// The map's data does not supply this object; it is put together from the player's own state and
// made anew on each call, so a changed level, paint or rank shows only after another call.
void UISectorIcon::SetMyShip() {
    const WWWServer& server = *WWWServer::instance();
    const Ref<GameManager> game = GameManager::instance();
    mySectorObject = Make<SectorObject>();
    SectorObject& ship = *mySectorObject;
    ship.object_type = OBJ_my_ship;
    ship.first_x = ToInt(PublicVar::mapHalfSizeW);
    ship.first_y = ToInt(PublicVar::mapHalfSizeH);
    ship.GetTimeSet();
    // The player's ship does not leave the map, so it gets the latest moment there is.
    ship.dt_gone = std::numeric_limits<int64_t>::max();
    ship.object_level = game->GetCCLevel();
    ship.object_name = Localized("STRKEY#SECTOR#NAME#MYSHIP");
    ship.id_have_user = server.id_user;
    ship.pvp_flag = game->home->pvp_flag;
    ship.slayer_flag = game->home->slayer_flag;
    ship.id_painting = server.nx_basic->id_painting;
    ship.is_influencer = server.nx_basic->is_influencer;
    ship.guild_emblem = GuildManager::instance()->guild_emblem;
    ship.emblem_color = GuildManager::instance()->emblem_color;
    ship.tier = server.my_tier;
    ship.rank = server.my_rank;
    // The topmost layer gives a layer factor of exactly 1 in ShowBody, so the player's ship is not
    // resized by depth.
    SetSectorObejct(mySectorObject, uiSector->totalLayerCount);
}

// The object must not be null. The order matters: ShowBody reads movelayerID, the Show methods
// read what CompleteObject has filled in, and ShowKindAndDanger takes over the colour that
// ShowNameTag gives the name.
void UISectorIcon::SetSectorObejct(Shared<SectorObject> obj, int layer) {
    sectorObject = std::move(obj);
    bUsed = true;
    shipMoveDistance = 0;
    movelayerID = layer;
    CompleteObject(*sectorObject);
    ShowBody(*sectorObject);
    ShowNameTag(*sectorObject);
    ShowKindAndDanger(*sectorObject);
    dt_shield = static_cast<float>(sectorObject->dt_shield);
    SetShiled(dt_shield > 0);
    // As the first sibling it lies beneath the others, so ships that pass over the archives stay
    // visible.
    if (sectorObject->pvp_flag == NAMED_archives) object->SetAsFirstSibling();
    // The icon is placed before it is switched on, so that it is not seen where its last object
    // was.
    SectorObjectMove();
    object->SetActive(true);
    SectorIconTimerStartCoroutine();
}

// A mirrored picture has a negative scale, hence the absolute value: 200 by 100 at -0.35 gives 70
// by 35. The turn is not taken into account.
Vec2 UISectorIcon::PictureSize() const {
    return imgIcon->object->rect->size * glm::abs(Vec2(imgIcon->object->LocalScale()));
}

// The height comes from the name tag's place, which ShowBody sets to minus half the height. A tag
// at -50 and a scale of 1 give a half side of 40, so a square of 80 around the icon's centre.
// ShowBody must have run before.
Area UISectorIcon::BodyOn(const Object& screen, float scale) const {
    constexpr float kSolid = 0.8f;  // The corners of a turned picture are empty.
    const Vec2 half(-canvasGroupNameTag->object->rect->at.y * scale * kSolid);
    return {Vec2(screen.ToLocal(object->Position())) - half, 2.0f * half};
}

void UISectorIcon::ShowBody(const SectorObject& obj) {
    ResManager& res = *ResManager::instance();
    IconPicture picture = PictureOfObject(obj);
    // This also covers objects that fell back to the default picture, not only players.
    bUserCCColor = picture.kind == Comandcenter;
    if (bUserCCColor) {
        ShowPaintedCentre(obj);
        picture.size *= kPaintedCentreSize;
    } else {
        ShowInOwnSize(*imgIcon, AsSeenByPlayer(obj, res.GetPartsIcon(picture.kind, obj.object_level)));
        imgIcon->colour = Colour::White;
        ShowInOwnSize(*img2ndIcon, picture.overlay ? res.GetSprite(picture.overlay) : nullptr);
        // Only painted centres have a third layer, so a reused icon must drop the one it may still
        // show.
        img3rdIcon->object->SetActive(false);
    }
    img2ndIcon->object->rect->at = picture.overlayAt;
    // Stations and landmarks stand still in the picture and monsters have no engine, so none of
    // them gets a jet.
    imgJet->object->SetActive(!picture.upright && obj.object_type != OBJ_monster);
    imgJet->sprite = Sprites::Find(IsHostile(obj)                   ? "jet-red"
                                   : obj.object_type == OBJ_my_ship ? "jet-teal"
                                                                    : "jet-amber");

    // What flies to the left is mirrored, so that its top stays up.
    bFlipY = obj.angle > 90 && obj.angle < 270;
    // Mirroring both ways equals half a turn. At an angle of 180 it cancels the turn, so a station
    // looks just as it does at 0; at 120 it is left tilted by -60.
    bFlipX = bFlipY && picture.upright;
    // The topmost layer has factor 1 and each layer below it loses one layerScaleRate: with a rate
    // of 0.1, two layers down gives 0.8.
    const float byLayer = 1 + uiSector->layerScaleRate * static_cast<float>(movelayerID - uiSector->totalLayerCount);
    const float scale = byLayer * picture.size * kMapPictureScale;
    imgIcon->object->SetLocalScale({bFlipX ? -scale : scale, bFlipY ? -scale : scale, 1});
    imgIcon->object->SetLocalAngles({0, 0, obj.angle});

    // PictureSize reads the local scale, so it may only be asked after the scale has been set
    // above.
    const Vec2 size = PictureSize();
    // The height of the turned picture's bounding box, but never more than its longer side. For
    // 100 by 40 a level heading gives 40, an upright one 100, and a heading of (0.8, 0.6) gives 32
    // + 60 = 92.
    const Vec2 heading = glm::abs(HeadingOnMap(static_cast<float>(obj.angle)));
    const float width = std::max(size.x, size.y), height = std::min(width, size.y * heading.x + size.x * heading.y);
    // Square, so that turning does not matter, and at least 72 wide, so that tiny pictures can
    // still be hit.
    btnSector->object->rect->size = Vec2(std::max(width, kSmallestTapTarget));
    imgShild->object->rect->size = Vec2(width + kShieldMargin);
    imgHalo->object->rect->size = Vec2(width + HaloMargin(obj));
    // BodyOn derives the body's height from this place, so the two must change together.
    canvasGroupNameTag->object->rect->at = {0, -height / 2};
}

// Draws hull, paint and armour as separate layers, so that each can have its own tint.
// GetPaintColor fills in the tints of the first two.
void UISectorIcon::ShowPaintedCentre(const SectorObject& obj) {
    ResManager& res = *ResManager::instance();
    const Sprite *main = nullptr, *paint = nullptr, *top = nullptr;
    res.GetCCParts(ResManager::GetPartsCostumeLv(Comandcenter, obj.object_level), main, paint, top);
    res.GetPaintColor(obj.id_painting, Comandcenter, obj.object_level, imgIcon->colour, img2ndIcon->colour,
                      obj.is_influencer);
    // Without a third layer the second is no paint mask and must keep its own colours. This has to
    // follow GetPaintColor, which has just written a tint there.
    if (!top) img2ndIcon->colour = Colour::White;
    ShowInOwnSize(*imgIcon, main);
    ShowInOwnSize(*img2ndIcon, paint);
    ShowInOwnSize(*img3rdIcon, AsSeenByPlayer(obj, top));  // Her paint stays her own.
    // The coat is found by name: armour called "x" looks for "x-coat".
    if (top) ShowInOwnSize(*imgCoat, FindPicture(top->name + "-coat"));
    imgCoat->colour = res.GetCoatColor(obj.id_painting);
}

void UISectorIcon::ShowNameTag(const SectorObject& obj) {
    const Colour plain = PublicVar::colorDefaultWhite;
    txtName->text = TitleOf(obj);
    ShowTagLine(*txtText2, obj.GetGoneRemainTimeStr(), plain);
    std::string owner = obj.object_type == OBJ_colony ? "" : ShownName(obj.have_user_name);
    // A colony without an owner keeps the empty text, which hides the line.
    if (obj.object_type == OBJ_colony && obj.id_have_user != 0)
        owner = ColonyOwnerText(obj.id_have_user, obj.have_user_name) + Localized("STRKEY#COLONY");
    ShowTagLine(*txtText3, owner, plain);

    const bool special =
        obj.object_type == OBJ_npc && (obj.sub_type >= kCargoBoxSubType || IsCaptainsShip(obj.sub_type));
    // A mark's colour wins over the orange of cargo boxes and captains' ships, and white is left
    // for the rest. Legends and ranks may still replace it below.
    Colour colour = ColourOfMark(obj.pvp_flag).value_or(special ? kMarkOrange : plain);
    std::string legend, description;
    if (kLegendFlags.Has(obj.pvp_flag))
        PublicFunc::instance()->SetPvpColorAndName2(obj.pvp_flag, 0, legend, colour, description);
    ShowTagLine(*txtText4, legend, colour);
    // Cleared first, because it is filled again only when an object has both a legend and a league
    // rank.
    ShowTagLine(*txtText5, "", plain);

    // The better of two ranks colours the name.
    if (kSlayerRanks.Has(obj.rank)) {
        std::string slayer;
        Colour league;
        PublicFunc::instance()->SetSlayerColorAndName(obj.rank, slayer, league, description);
        // The rank takes the fourth line if no legend stands there, otherwise the fifth.
        ShowTagLine(legend.empty() ? *txtText4 : *txtText5,
                    Concat("No.", obj.rank, " ", Localized("STRKEY#LEAGUETOPPLAYER")), league);
        // A lower number is the better rank: legend flag 3 with league rank 10 keeps the legend's
        // colour, while league rank 2 replaces it.
        if (legend.empty() || obj.pvp_flag > obj.rank) colour = league;
    }
    // The player's own ship keeps its own colour whatever marks or ranks it has.
    txtName->colour = imgCursor->colour = (obj.object_type == OBJ_my_ship ? PublicVar::colorMyship : colour).AsInk();
}

void UISectorIcon::ShowKindAndDanger(const SectorObject& obj) {
    ResManager& res = *ResManager::instance();
    int grade = 0, gradeLevel = 0;
    if (obj.tier >= 1) PublicFunc::instance()->GetGradeAndGradeLv(obj.tier, grade, gradeLevel);
    const Sprite* league = obj.tier >= 1 ? PictureAt(res.spriteEmblem, grade) : nullptr;
    const Sprite* crew = obj.object_type == OBJ_npc && obj.npc_type != 0 ? res.GetCrewTypeIcon(obj.npc_type) : nullptr;
    ShowPicture(*imgLeage1, league);
    ShowPicture(*imgEmblem, crew);
    // The glyph is only a stand-by: a league or crew emblem takes its place, so they are never
    // shown together.
    ShowPicture(*imgKind, league || crew ? nullptr : Sprites::Find(GlyphOfObject(obj)));
    // Copies the colour just chosen by ShowNameTag, which therefore has to run first.
    imgKind->colour = txtName->colour;

    const int ahead = LevelsAhead(obj);
    const Danger& danger = ahead < 0 ? kEasyEnemy : ahead == 0 ? kEvenEnemy : kStrongEnemy;
    // Friendly objects lose the danger mark but keep a halo, in the friendly colour.
    ShowPicture(*imgDanger, IsHostile(obj) ? Sprites::Find(danger.sprite) : nullptr);
    imgHalo->colour = IsHostile(obj) ? danger.halo : kFriendlyHalo;
}
