// Ships are built anew from their records, part by part.
#include "base/robots/ConstructToolParent.h"
#include "battle/controllers/NightingaleController.h"
#include "battle/parts/MonsterImgChangeObject.h"
#include "battle/parts/SectionShield.h"
#include "core/PublicVar.h"
#include "engine/drawing/Camera.h"
#include "engine/drawing/SpriteGroup.h"
#include "engine/templates/Templates.h"
#include "game/GameManager.h"
#include "net/WWWServer.h"
#include "resources/PartPictures.h"
#include "resources/ResManager.h"
#include "shared/replies/PlayerReplies.h"
#include "ship/PartsManager.h"
#include "ship/PartsMoveAndReOder.h"
#include "ship/PartsMoveAndSelect.h"
#include "ship/UITouchPop.h"

namespace {

constexpr const char *kMyShip = "Prefabs/_BaseShip/MyShip", *kLegendShip = "Prefabs/_BaseShip/LegendShip";

// Some levels have no look of their own and keep that of the highest below.
std::string FindTemplate(int kind, int level) {
    std::string path;
    // Tries the wanted level first and stops at the first path found: for level 7, with looks only
    // at 5 and 8, it asks for 7, 6 and 5. Level 0 is the last one tried. An empty result means
    // that there is no look at or below the level.
    for (; path.empty() && level >= 0; --level) path = ResManager::instance()->GetPartsPath(kind, level);
    return path;
}

// Keeps the ship's shortcuts to special parts up to date, so it has to run whenever a part is
// placed or replaced. If several records are of one kind, the last one wins for the command centre
// and the hangar.
void NoteRole(ShipData& ship, const Ref<PartsController>& part) {
    const int kind = part->dataParts->kind_parts;
    if (kind == Comandcenter) ship.commandcenterData = part->dataParts;
    if (kind == POWER_system) ship.NotePowerSystem(*part);
    if (kind == IC_hangar) ship.hangarParts = part;
}

void FitTestEquip(PartsController& part) {
    List<Shared<MyItem>>& slots = part.dataParts->arr_my_item;
    // A record without slots gets a full set of empty ones, and keeps them, since the list belongs
    // to the record. The loop stops at the shorter of the two lists, and an empty slot leaves the
    // part's equipment as it was.
    if (slots.empty()) slots.resize(PublicVar::nMaxItemSlotNum);
    for (size_t i = 0; i < std::min(slots.size(), part.equip.size()); ++i)
        if (slots[i]) part.equip[i] = part.preEquip[i] = slots[i]->id_lut_item;
}

// The sun stands at the upper left of every ship.
void Light(const ShipData& ship, const Ref<Object>& root) {
    // firstObjectPosX is the right edge, so taking off the width gives the left one: a ship from x
    // -4 to 6 has 6 - 10 = -4. Without a root, or a light on it, nothing happens.
    if (const Ref<SpriteLight> light = root ? root->Get<SpriteLight>() : nullptr)
        light->area = {{ship.firstObjectPosX - ship.shipSizeX, ship.bottomObjectPosY},
                       {ship.shipSizeX, ship.shipSizeY}};
}

}  // namespace

// Expects a record with its final id, because idObject is copied from it just once. That is why
// CreateShipParts numbers records without an id beforehand.
void PartsManager::Place(ShipData& ship, const Ref<Object>& root, const Ref<PartsController>& part) {
    const Parts& record = *part->dataParts;
    ship.listParts.push_back(part);
    part->object->SetParent(root, false);
    part->SetPosition(Vec3(record.x, record.y, 0));
    part->idObject = record.id_parts;
    NoteRole(ship, part);
}

// The bubbles over its parts go with them.
void PartsManager::TakeApart(ShipData& ship) {
    // The list is emptied before its objects are destroyed, so nobody who walks through listParts
    // meanwhile meets a part that is going.
    for (const Ref<PartsController>& part : std::exchange(ship.listParts, {})) {
        if (!part) continue;
        if (part->uiTouchPop) part->uiTouchPop->object->Destroy();
        part->object->Destroy();
    }
    // These lists and references are drawn from the parts. They are cleared with them because a
    // rebuild fills them by appending, and old entries would stay beside the new.
    ship.listShield.clear();
    ship.listNightingale.clear();
    ship.listCargo.clear();
    ship.hangarParts = ship.suplyPowerParts = nullptr;
    ship.effPowerSuply = nullptr;
}

// None when the game has no such part.
Ref<PartsController> PartsManager::CreatePartsController(Shared<Parts> data, bool enemy) {
    const std::string path = FindTemplate(data->kind_parts, data->level);
    const Ref<PartsController> part = path.empty() ? nullptr : Instantiate<PartsController>("Prefabs/Parts/" + path);
    if (!part) {
        Log::Error("There is no part of kind ", data->kind_parts, " at level ", data->level);
        return {};
    }
    part->object->name = path;
    // The pictures get the level of the record, not that of the template: a part of level 7 that
    // borrows the look of level 5 is still told 7. Hidden pictures are included, as they may be
    // shown later.
    for (const Ref<MonsterImgChangeObject>& picture :
         part->object->GetAllInChildren<MonsterImgChangeObject>(Hidden::Include))
        picture->SetPartsImgWithLevel(data->level);
    // A part that refuses its record is removed at once and none is returned, so callers must be
    // ready for null here as well as for a missing template.
    if (part->InitPart(data, enemy)) return part;
    part->object->DestroyNow();
    return {};
}

void PartsManager::CreateShipParts(Ref<Object> parent, const List<Shared<Parts>>& arrParts, Shared<ShipData> ship,
                                   bool enemy) {
    if (!parent) {
        myShip = Make<ShipData>();
        myShip->SetEnemy(false);
        parent = objMyShip = Instantiate(kMyShip);
    }
    // The ship may still have parts from an earlier build. An entry may be null if its object has
    // gone already.
    for (const Ref<PartsController>& part : std::exchange(ship->listParts, {}))
        if (part) part->object->DestroyNow();
    ship->listCargo.clear();
    ship->hangarParts = ship->suplyPowerParts = nullptr;
    for (int number = 0; const Shared<Parts>& record : arrParts) {
        // Counts records in the hold too, so an id given below is the record's place in the list:
        // the third record gets 3 even if the second is in the hold.
        ++number;
        if (record->is_in_cargo == 1) {
            ship->listCargo.push_back(record);
            continue;
        }
        // Written into the shared record itself, so it also shows to others who hold it. This
        // relies on objLegendShip being set before the call.
        if (parent == objLegendShip) record->durability = 100;
        if (record->id_parts == 0) record->id_parts = number;
        const Ref<PartsController> part = CreatePartsController(record, enemy);
        if (!part) continue;
        part->generalLutParts->SetLutMissile(*WWWServer::instance());
        // The legend ship is built as an enemy too, but keeps its ordinary pictures.
        if (enemy && parent != objLegendShip) ShowEnemyPictures(*part->object);
        part->thisShip = ship;
        Place(*ship, parent, part);
        FitTestEquip(*part);
    }
}

void PartsManager::CreateHomeShip(const List<Shared<Parts>>& arrParts) {
    if (!objMyShip) objMyShip = Instantiate(kMyShip);
    if (!myShip) {
        myShip = Make<ShipData>();
        myShip->SetEnemy(false);
    }
    objMyShip->name = "MyShip";
    myShip->objShip = objMyShip;
    // The object and the ShipData are reused from one build to the next, so their old contents
    // have to go first.
    TakeApart(*myShip);
    // Drops the entries whose bubble no longer exists; otherwise the list would grow with each
    // rebuild.
    std::erase(listTouchPop, nullptr);
    const Shared<NxBasic> basic = WWWServer::instance()->nx_basic;
    for (const Shared<Parts>& record : arrParts) {
        // Comes before the checks on the hold, so the skills of stored parts are noted as well.
        myShip->NoteSkill(*record);
        if (record->is_in_cargo == 1) myShip->listCargo.push_back(record);
        // Parts in the hold and those of a temporary layout get no object, but only the former are
        // listed as cargo.
        if (record->is_in_cargo == 1 || record->is_in_tempLayout != 0) continue;
        if (kLegendParts.Has(record->kind_parts)) record->durability = 100;
        // Raises a negative time to 0, so -1 becomes 0, and leaves later times alone.
        if (kSkillParts.Has(record->kind_parts))
            record->dt_skill_charge_end = std::max<int64_t>(record->dt_skill_charge_end, 0);
        const Ref<PartsController> part = CreatePartsController(record, false);
        if (!part) continue;
        Place(*myShip, objMyShip, part);
        part->m_partsmoveandreoder->ChangePainting(basic ? basic->id_painting : 0, basic ? basic->is_influencer : 0);
        if (const auto healer = part->object->Get<NightingaleController>()) myShip->listNightingale.push_back(healer);
        if (record->is_complete == 0 && GameManager::IsCreate()) part->ShowTool(false, true);
    }
    // Has to wait until the loop is done, since size and grid are worked out from all parts of the
    // ship together.
    SetRePositionAllParts(*myShip, true);
    myShip->CheckPowerSuplyEquip(false);  // also for the weapons that were built after the power system
    myShip->CheckNightinGaleEffect(false);
    myShip->CheckLegendParts(PublicVar::myPvpFlag);
}

// Its record may tell of another level since. What belongs to the old part goes with it.
Ref<PartsController> PartsManager::ReplaceParts(Ref<PartsController> parts, bool bshowCloseTool) {
    ShipData& ship = *myShip;
    if (parts == ship.suplyPowerParts) ship.effPowerSuply = nullptr;  // the new part makes its own
    const Ref<PartsController> made = CreatePartsController(parts->dataParts, false);
    // The old part stays in use if no new one can be made. Callers should go on with the returned
    // part, as the one they passed in is otherwise destroyed.
    if (!made) return parts;
    made->object->SetParent(parts->object->Parent(), false);
    // The place comes from the old object rather than the record, so a part that was moved since
    // does not jump back.
    made->SetPosition(parts->object->LocalPosition());
    made->idObject = parts->idObject;
    made->bOnPower = parts->bOnPower;
    // The new part takes over the old one's index, so the order of listParts does not change.
    std::ranges::replace(ship.listParts, parts, made);
    // Shield and healer are reached through the old part, so they must leave the ship's lists
    // before it is destroyed.
    ship.listShield.Remove(parts->m_partsmoveandreoder->sectionShield);
    ship.listNightingale.Remove(parts->object->Get<NightingaleController>());
    if (bshowCloseTool) {
        // The tool is taken off the part first, so that it does not vanish with the part's object
        // below.
        if (parts->constructToolParent) parts->constructToolParent->ChangeParentToWorld();
        parts->CloseTool(false, false);
    }
    if (parts->uiTouchPop) parts->uiTouchPop->object->Destroy();
    parts->object->Destroy();

    NoteRole(ship, made);
    GiveSectionShield(ship, *made);
    if (const auto healer = made->object->Get<NightingaleController>()) ship.listNightingale.push_back(healer);
    // The grid was filled with the old part, so it is made anew once the new one stands in the
    // list.
    RebuildBatchedGrid(ship);
    ship.CheckNightinGaleEffect(false);
    return made;
}

void PartsManager::GiveSectionShield(ShipData& ship, PartsController& part) {
    const Ref<PartsMoveAndReOder> mover = part.m_partsmoveandreoder;
    // A part that has its shield already is left alone, so this can be called for all parts on
    // every rearrangement without listing a shield twice.
    if (part.shield_type != EShieldType::section || mover->sectionShield) return;
    const int range = part.generalLutParts->shield_range;
    mover->sectionShield = ResManager::instance()->CopySectionObject(part, static_cast<float>(range));
    mover->sectionShield->InitSectionShield(part.dataParts->id_parts, part.GetSP(), range, part);
    ship.listShield.push_back(mover->sectionShield);
    mover->sectionShield->object->SetActive(false);
}

void PartsManager::SetRePositionAllParts(ShipData& ship, bool) {
    CalculationSizeOfShip(ship);
    RebuildBatchedGrid(ship);
    for (PartsController& part : ship.AllParts()) GiveSectionShield(ship, part);
    // Away from home the work ends here, with size, grid and shields done. What follows needs the
    // home screen and its camera.
    if (!GameManager::IsCreate()) return;
    const Ref<PartsMoveAndSelect> camera = GameManager::instance()->m_cameramoveandzoom;
    if (!camera) return;
    camera->SetMapSize(ship);
    CheckPartsPower(ship);
    CheckPartsPowerOnBattle(ship, false);
    StartRoutine(&PartsManager::ResetPos);
}

// A ship without parts keeps the size that it had.
void PartsManager::CalculationSizeOfShip(ShipData& ship) {
    // The limits start the wrong way round, so the first part sets both. Two parts of width 2 at x
    // 0 and 6 give -1 and 7, hence a width of 8 and a middle of 3. With no parts low stays above
    // high, which the check after the loop recognises.
    Vec2 low(std::numeric_limits<float>::max()), high(std::numeric_limits<float>::lowest());
    for (PartsController& part : ship.AllParts()) {
        const Vec2 place = part.object->LocalPosition(), half(part.partsSizeX / 2, part.partsSizeY / 2);
        low = glm::min(low, place - half);
        high = glm::max(high, place + half);
    }
    if (low.x > high.x) return;
    ship.shipSizeX = high.x - low.x;
    ship.shipSizeY = high.y - low.y;
    ship.topObjectPosY = high.y;
    ship.bottomObjectPosY = low.y;
    ship.firstObjectPosX = high.x;
    fLastDiffX = (high.x + low.x) * 0.5f;
    fLastDiffY = (high.y + low.y) * 0.5f;
    // Any ship other than the legend ship is taken for the player's own here; a battle ship gets
    // its light in CentreBattleShip.
    Light(ship, &ship == legendShip.get() ? objLegendShip : objMyShip);
}

Routine PartsManager::ResetPos() {
    co_await FixedStep{};
    if (GameManager::IsCreate()) GameManager::instance()->FrameRebuiltShip();  // She may have left home meanwhile.
}

void PartsManager::CheckShipSizeAndCameraSize() {
    // Only for use at home with a ship already built, as neither is checked here.
    myShip->GetPartsSizeAndFrontX();
    GameManager::instance()->m_cameramoveandzoom->SetMapSize(*myShip);
}

void PartsManager::ReSetMyShip() {
    if (!objMyShip) return;
    objMyShip->DestroyNow();
    // Only the object is new. myShip keeps its data until CreateHomeShip takes it apart and ties
    // it to this object.
    objMyShip = Instantiate(kMyShip);
}

void PartsManager::OnDestroyEnemyShip() {
    if (objEnemyShip) objEnemyShip->Destroy();
}

void PartsManager::SetLegendShipPartsData(const List<Shared<Parts>>& arrParts) {
    DestroyLegnedShip();
    // Must be set before the parts are made, because CreateShipParts compares the parent with it
    // to recognise a legend ship.
    objLegendShip = Instantiate(kLegendShip);
    if (!legendShip) {
        legendShip = Make<ShipData>();
        legendShip->SetEnemy(true);
    }
    CreateShipParts(objLegendShip, arrParts, legendShip, true);
    CalculationSizeOfShip(*legendShip);
}

void PartsManager::SetLegendShip(Shared<ShipData> ship, int colour) {
    // The colour is settled first, since the move below leaves the parameter empty. Without a ship
    // the colour is 0, whatever was passed.
    legendShipColor = ship ? colour : 0;
    legendShip = std::move(ship);
}

void PartsManager::DestroyLegnedShip() {
    if (objLegendShip) objLegendShip->DestroyNow();
}
