// What src/ship offers by name, though nothing calls it at present.
#include "battle/controllers/NightingaleController.h"
#include "battle/parts/PartsController.h"
#include "battle/parts/SectionShield.h"
#include "core/PublicVar.h"
#include "core/RTLOG.h"
#include "core/player/PublicFunc.h"
#include "engine/app/App.h"
#include "engine/drawing/Camera.h"
#include "engine/storage/Preferences.h"
#include "game/GameManager.h"
#include "net/WWWServer.h"
#include "popups/PopupManager.h"
#include "shared/replies/PlayerReplies.h"
#include "ship/DebugLines.h"
#include "ship/PartsController2DIcon.h"
#include "ship/PartsManager.h"
#include "ship/PartsMoveAndReOder.h"
#include "ship/PartsMoveAndSelect.h"
#include "ship/TouchItemSelect.h"

namespace {

constexpr float kCameraDepthAfterCargo = -10;

// A player's build draws none of these.
void DrawDebugOutline(Vec2 corner, Vec2 opposite, Colour colour) {
    constexpr float kWidth = 0.08f;  // cells
    if (RTLOG::kWrites) DrawOutline(corner, opposite, colour, kWidth);
}

// Compares whole names of pictures, so a new picture gets its bubble only after it is listed here.
bool BubbleExplains(std::string_view picture) {
    // clang-format off
    constexpr struct { std::string_view stem; char first, last; } kSeries[] = {  // the stem and one more digit
        {"icon_bp_01_0", '1', '6'}, {"icon_bp_02_0", '1', '6'}, {"icon_bp_03_0", '1', '6'}, {"icon_bp_04_0", '1', '6'},
        {"icon_bp_05_0", '1', '6'}, {"icon_item_burger_0", '0', '4'}, {"icon_item_lp_0", '1', '6'},
        {"icon_item_mechanical_artifact_0", '1', '3'}};
    constexpr std::string_view kSingles[] = {
        "icon_core_01", "icon_core_big_01", "icon_food_01", "icon_food_big_01", "icon_food_production_late_01",
        "icon_foodl_capacity_01", "icon_hp_01", "icon_steel_01", "icon_steel_big_01", "icon_uranium_01",
        "icon_uranium_big_01", "icon_item_baggage_01", "icon_item_bible_01", "icon_item_catbible_01",
        "icon_item_catfood_01", "icon_item_cross_01", "icon_item_jet_engine_01", "icon_item_mon_brain_01",
        "icon_item_mon_eye_01", "icon_item_mon_flesh_01", "icon_item_mon_nerve_01", "icon_item_pulse_driver_01",
        "icon_item_wanted_01", "icon_item_whiskey_01", "item_baggage_01", "item_bible_01", "item_burger_00",
        "item_burger_01", "item_burger_03", "item_catbible_01", "item_catfood_01", "item_cross_01", "item_lp_01",
        "item_mon_brain_01", "item_mon_flesh_01", "item_mon_nerve_01", "item_wanted_01", "item_whiskey_01"};
    // clang-format on
    const auto inSeries = [picture](const auto& series) {
        // The length is tested first, so the last character is known to be the one after the stem,
        // and an empty name never reaches back(). "icon_bp_01_04" passes, "icon_bp_01_07" doesn't.
        return picture.size() == series.stem.size() + 1 && picture.starts_with(series.stem) &&
               picture.back() >= series.first && picture.back() <= series.last;
    };
    return std::ranges::any_of(kSeries, inSeries) || std::ranges::count(kSingles, picture) > 0;
}

constexpr const char *kSelectedPresetKey = "SELECTASSETSHIP", *kPresetKey = "SELECTASSETSHIP_DATA";
constexpr int kLayoutPresets = 3;

// "@12_3_-4@15_0_0": each part's id and place.
std::string PresetOf(const ShipData& ship) {
    std::string text;
    for (const PartsController& part : ship.AllParts())
        text += Concat("@", part.dataParts->id_parts, "_", part.dataParts->x, "_", part.dataParts->y);
    return text;
}

}  // namespace

// Makes a record for a part that has none yet. Its place is read from where the object stands now,
// so the object has to be moved there before the call.
Shared<GeneralLUTParts> PartsController2DIcon::InitPart(int kind, int partLevel, int tempid, bool enemy) {
    const auto record = Make<Parts>();
    record->id_parts = tempid;
    record->kind_parts = kind;
    record->level = partLevel;
    record->durability = 100;
    record->x = ToInt(object->Position().x);
    record->y = ToInt(object->Position().y);
    return InitPart(record, enemy);
}

// Rebuilds the player's ship from a list of records, reusing the parts that it already has.
// Records in cargo go to listCargo, those in a temporary layout are left out, and the others
// become parts of the ship.
void PartsManager::CreateFormationShip(const List<Shared<Parts>>& arrParts) {
    ShipData& ship = *myShip;
    objMyShip->name = "MyShip";
    ship.bEnemy = false;
    // Runs parallel to arrParts, so the second loop can use the same index. A null entry stands
    // for cargo, a temporary layout or a part still to be created.
    List<Ref<PartsController>> staying;  // for each record its part, where the ship has one
    for (const Shared<Parts>& record : arrParts) {
        const bool placed = record->is_in_cargo != 1 && record->is_in_tempLayout == 0;
        staying.push_back(placed ? GetPartsController(record->id_parts, ship) : nullptr);
        // Taken off the list before TakeApart works on the ship, so that the parts to be reused
        // aren't among those it finds there.
        if (staying.back()) ship.listParts.Remove(staying.back());
    }
    // Has to be read before TakeApart, and is put back right after it.
    const auto powerRange = staying.Contains(ship.suplyPowerParts) ? ship.effPowerSuply : nullptr;
    TakeApart(ship);
    ship.effPowerSuply = powerRange;  // It belongs to the power system, and only a new one makes its own.

    const Shared<NxBasic> basic = WWWServer::instance()->nx_basic;
    for (size_t i = 0; i < arrParts.size(); ++i) {
        const Shared<Parts>& record = arrParts[i];
        if (record->is_in_cargo == 1) ship.listCargo.push_back(record);
        if (record->is_in_cargo == 1 || record->is_in_tempLayout != 0) continue;
        const Ref<PartsController> part = staying[i] ? staying[i] : CreatePartsController(record, false);
        if (!part) continue;
        // Just the place is copied. Whatever else the new record says about a part that stays,
        // such as its level, isn't taken over.
        part->dataParts->x = record->x;  // A part that stays keeps its own record.
        part->dataParts->y = record->y;
        Place(ship, objMyShip, part);
        part->m_partsmoveandreoder->ChangePainting(basic ? basic->id_painting : 0, basic ? basic->is_influencer : 0);
        // Reused parts are entered in the lists of shields and healers just as new ones are.
        if (const auto shield = part->m_partsmoveandreoder->sectionShield) ship.listShield.push_back(shield);
        if (const auto healer = part->object->Get<NightingaleController>()) ship.listNightingale.push_back(healer);
        if (part->dataParts->is_complete == 0 && GameManager::IsCreate()) part->ShowTool(false, true);
    }
    // These steps look at the ship as a whole, so they wait until the loop has placed the last
    // part.
    SetRePositionAllParts(ship, true);
    ship.CheckNightinGaleEffect(false);
    ship.CheckLegendParts(PublicVar::myPvpFlag);
}

// Rows from the top, with the numbers of the columns below.
void PartsManager::PrintBatchGrid(ShipData& ship) {
    const BatchGrid& grid = ship.arrBatchPartsGrid;
    std::string text;
    for (int y = grid.Height() - 1; y >= 0; --y) {
        text += Concat(y, "\t");
        for (int x = 0; x < grid.Width(); ++x) {
            const int cell = grid.At(x, y);
            // The remainders keep each cell six characters wide, so that the columns line up: -12
            // prints as "[-012]" and 10345 as "[0345]". Numbers that differ only in the digits cut
            // off look alike.
            text += cell == 0  ? "[----]"
                    : cell < 0 ? Format("[-{0:000}]", -cell % 1000)
                               : Format("[{0:0000}]", cell % 10000);
        }
        text += "\n";
    }
    text += "\t";
    for (int x = 0; x < grid.Width(); ++x) text += Format("[{0:0000}]", x);
    RTLOG::CLOGN(text);
}

// The part passed in plays no role. Each part of the player's ship is shown by its own
// bNightingGaleEffect, so the flags have to be right before the call.
void PartsManager::ShowEffectNightingGale(PartsController&) {
    for (PartsController& part : myShip->AllParts()) part.SetEffectNightingGale(part.bNightingGaleEffect);
}

void PartsManager::CargoOutMoveEnd() {
    CalculationSizeOfShip(*myShip);
    // Uses fLastDiffX and fLastDiffY as they stand after the size has been calculated.
    Camera::Main()->object->SetPosition({fLastDiffX, fLastDiffY, kCameraDepthAfterCargo});
    RebuildBatchedGrid(*myShip);
}

void PartsManager::AddPdItct(Shared<PdItct> itct) {
    listPdItct.push_back(std::move(itct));
    // The sort is stable, so entries with the same queue_index keep the order in which they were
    // added. A new 1 added to 1, 2 lands between them.
    std::ranges::stable_sort(listPdItct, {}, [](const Shared<PdItct>& entry) { return entry->queue_index; });
}

// Follows the straight line from cursor through cc to x and returns the height there, counted from
// cursor.y. With cursor (1, 2), cc (3, 6) and x = 2 it gives 2. The two points need different x,
// as their distance is the divisor.
float PartsMoveAndSelect::GetCursorPosition(Vec3 cursor, Vec3 cc, float x) {
    return (x - cursor.x) * (cc.y - cursor.y) / (cc.x - cursor.x);
}

void TouchItemSelect::CheckShowBubblePop(const Sprite* picture, Vec3 position) {
    if (picture && BubbleExplains(picture->name)) PopupManager::instance()->OpenBubblePop(picture, position);
}

// The first of three steps: from the world to pixels, to a share of the window, to canvas units.
// Without a camera the main one is used.
Vec3 TouchItemSelect::WorldToCanvasPosition(Vec3 point, Ref<Camera> camera) const {
    if (!camera) camera = Camera::Main();
    return ScreenToCanvasPosition(camera->ToScreen(point));
}

Vec3 TouchItemSelect::ScreenToCanvasPosition(Vec2 pixels) const {
    return ViewportToCanvasPosition(pixels / Vec2(App::WindowSize()));
}

Vec3 TouchItemSelect::ViewportToCanvasPosition(Vec2 viewport) const {
    // The canvas has its origin in the middle, hence the 0.5. On a canvas of 800 by 600, the
    // viewport point (0.75, 0.5) becomes (200, 0). Without a canvas of its own, the component uses
    // the one its object is on.
    return Vec3((viewport - 0.5f) * (canvas ? Ref<Canvas>(canvas) : Canvas::Of(*object))->Size(), 0);
}

// Lays the grid over the ship as outlines. Outside a battle it is drawn at scale 1 around the
// world's origin; in a battle it follows the ship's object and scale.
void PartsManager::PrintDrawBatchGrid(ShipData& ship) {
    const BatchGrid& grid = ship.arrBatchPartsGrid;
    const bool inBattle = PublicFunc::instance()->IsBattleIng();
    const float scale = !inBattle ? 1 : ship.bEnemy ? fEnemyShipScale : fMyShipScale;
    const Vec2 origin = inBattle && ship.objShip ? Vec2(ship.objShip->Position()) : Vec2(0);
    // A ship of odd width has its centre in the middle of a cell. With the grid's middle at 10 and
    // a width of 5 this gives 10.5, so cell 10 reaches from -0.5 to 0.5.
    const Vec2 middle(static_cast<float>(grid.Middle().x) + (ToInt(ship.shipSizeX) % 2 ? 0.5f : 0), grid.Middle().y);
    const auto corner = [&](int x, int y) {
        // An enemy's ship is mirrored: at scale 0.5, a corner two cells right of the middle lies 1
        // to the left of the origin.
        return origin + (Vec2(x, y) - middle) * Vec2(ship.bEnemy ? -scale : scale, scale);
    };
    // Negative cells come first in red, so that the green outlines of the occupied ones are drawn
    // after them where they share an edge.
    for (const bool margins : {true, false})
        for (int x = 0; x < grid.Width(); ++x)
            for (int y = 0; y < grid.Height(); ++y)
                if (margins ? grid.At(x, y) < 0 : grid.At(x, y) > 0)
                    DrawDebugOutline(corner(x, y), corner(x + 1, y + 1),
                                     margins ? Colour{1, 0, 0, 1} : Colour{0, 1, 0, 1});
    DrawDebugOutline(corner(0, 0), corner(grid.Width(), grid.Height()), {0, 0, 1, 1});
}

// A preset that was never saved is the ship as it stands.
void PartsManager::AwakePartsAsset() {
    // Preset n ends up at index n - 1 of listAssetStrParts. Each call appends three entries, and
    // the ship has to be there already, as it fills the gaps.
    selectAssetShip = Preferences::GetInt(kSelectedPresetKey, 1);
    for (int number = 1; number <= kLayoutPresets; ++number)
        listAssetStrParts.push_back(Preferences::GetText(Concat(kPresetKey, number)));
    std::ranges::replace(listAssetStrParts, std::string(), PresetOf(*myShip));
}

void PartsManager::SavePartsAsset() {
    // The key is one of those that AwakePartsAsset reads: with selectAssetShip at 2 it is
    // "SELECTASSETSHIP_DATA2".
    Preferences::SetText(Concat(kPresetKey, selectAssetShip), PresetOf(*myShip));
    Preferences::Save();
}

// Measures nothing: it mirrors the icons from left to right, hidden pieces included, and copies
// flip and rotation from their records.
void PartsManager::CalculationSizeOfShip(List<Ref<PartsController2DIcon>>& listParts) {
    for (const auto& part : listParts) {
        for (const Ref<Rect>& piece : part->object->GetAllInChildren<Rect>(Hidden::Include)) {
            Object& mirrored = *piece->object;
            // A piece at (3, 2) turned by 30 degrees about z moves to (-3, 2) and turns by -30.
            // Calling this twice would undo both.
            mirrored.SetLocalPosition(mirrored.LocalPosition() * Vec3(-1, 1, 1));
            mirrored.SetLocalAngles(mirrored.LocalAngles() * Vec3(1, 1, -1));
            // The scale is set, not multiplied, so whatever scale the picture had is lost and a
            // second call leaves it mirrored.
            if (mirrored.Get<Image>()) mirrored.SetLocalScale({-1, 1, 1});
        }
        part->bDecoFlip = part->dataParts->is_flip != 0;
        part->decoRotate = static_cast<float>(part->dataParts->rotate);
    }
}

void PartsMoveAndSelect::DrawBoundGrid(const Box& bnd, Colour clr) { DrawDebugOutline(bnd.Low(), bnd.High(), clr); }
