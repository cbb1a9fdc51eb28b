// What src/battle offers by name, though nothing calls it at present.
#include "battle/BattleManager.h"
#include "battle/TestBattleEquipSettingManager.h"
#include "battle/controllers/ZzoneController.h"
#include "battle/parts/EffectPowerSuply.h"
#include "battle/parts/EffectTimeAnimation.h"
#include "battle/parts/EquipValues.h"
#include "battle/parts/PartsController.h"
#include "battle/parts/PartsEquip.h"
#include "battle/screens/UIBattlePanel.h"
#include "core/RTLOG.h"
#include "engine/drawing/SpriteGroup.h"
#include "engine/storage/Compression.h"
#include "engine/storage/Crypto.h"
#include "resources/ResManager.h"
#include "shared/parts/PartTable.h"
#include "ship/AddedFirepower.h"
#include "ship/PartsMoveAndReOder.h"
#include "ship/ShipData.h"
#include "weapons/BattleMath.h"
#include "weapons/EffectAnimation.h"
#include "weapons/craft/InterceptorController.h"

namespace {

// Item ids that share one set of values. Values left out of an entry stay 0.
struct EquipPreset {
    std::vector<int> ids;
    int first = 0, second = 0, third = 0;
};

const std::vector<EquipPreset>& EquipPresets() {
    // Built on the first call and kept. Ids 902 and 903, for example, both get 500, 20 and 0.
    static const std::vector<EquipPreset> presets = {{{901, 905, 909, 917, 918, 919, 922, 923, 924, 925, 1012}},
                                                     {{902, 903}, 500, 20},
                                                     {{904, 911, 913, 916, 1006}, 1000},
                                                     {{906, 907, 908, 914}, 50},
                                                     {{910}, 2000},
                                                     {{912, 921, 926, 1005, 1007, 1008, 1013}, 500},
                                                     {{915}, 800},
                                                     {{920}, 50, 300, 10},
                                                     {{1001}, 50, 1000},
                                                     {{1002}, 1000, 1000},
                                                     {{1003}, 50, 10, 500},
                                                     {{1004}, 100, 20},
                                                     {{1009}, 5000},
                                                     {{1010}, 20, 100},
                                                     {{1011}, 900}};
    return presets;
}

constexpr size_t kLengthPrefixBytes = 4;

constexpr Colour kAcidFlash{1, 0, 1, 0.7f};

constexpr float kBarEasePerStep = 0.04f;

// Adds up what the given function returns for each part; a ship without parts gives 0.
template <class Value>
int SumOverShip(const ShipData& ship, Value value) {
    int sum = 0;
    for (PartsController& part : ship.AllParts()) sum += value(part);
    return sum;
}

}  // namespace

// Destroys the remaining parts one by one and then ends the battle. The pause is also spent on
// parts that are gone already, so 20 parts take about 1 + 20 * 0.1 = 3 seconds.
Routine BattleManager::EndBattleNoAttackParts(Shared<ShipData> ship) {
    constexpr float kFirstPause = 1, kPausePerPart = 0.1f;
    co_await StepSeconds(kFirstPause);
    // A copy, so that changes to the ship's own list during the pauses cannot disturb the loop.
    const List<Ref<PartsController>> parts = ship->listParts;
    for (const Ref<PartsController>& part : parts) {
        co_await StepSeconds(kPausePerPart);
        // Tested after the pause, since the part may have been destroyed or removed while the
        // routine waited.
        if (part && !part->IsDestroyed()) part->SetDestroyState();
    }
    EndBattle(false, false);
}

std::string TestBattleEquipSettingManager::GetPartsPath() const {
    return ResManager::instance()->GetPartsPath(ePartsKind, partsLevel);
}

// The first preset that lists the id supplies the values; an unknown id gives an empty pointer.
Shared<MyItem> TestBattleEquipSettingManager::GetTestEquip(int id) {
    for (const EquipPreset& preset : EquipPresets())
        if (std::ranges::count(preset.ids, id) > 0) return GetMyItem(id, preset.first, preset.second, preset.third);
    return {};
}

// The index is not checked here, so it must lie within arrPipeRotateSprite.
void ZzoneController::ChangePipeRotateSprie(int idx) { spPipeRotate->sprite = arrPipeRotateSprite[idx]; }

void EffectPowerSuply::InitEffectPowerSuply(int idParts, int shieldRange, PartsController& parts) {
    id = idParts;
    effRange = shieldRange;
    sheildParts = &parts;
    SetAlpha(0);
}

// The tint stays in colorShield between calls. Here its alpha alone changes, then the whole colour
// goes to the renderer.
void EffectPowerSuply::SetAlpha(float alpha) {
    colorShield.a = alpha;
    sphererenderer->colour = colorShield;
}

// The new record must be in place first, as its durability decides the state. Zero or less
// destroys the part and skips the rest; below 100 it is broken, from 100 on it is whole.
void PartsController::SetHomeBattleEnd(Shared<Parts> record) {
    dataParts = std::move(record);
    if (dataParts->durability <= 0) return Destroyed();
    eState = dataParts->durability < 100 ? EPartsState::broken : EPartsState::stay;
    hp = GetHP();
    sp = GetSP();
    m_partsmoveandreoder->LiveObjectImage();
}

void PartsController::SetBuildingState() { RTLOG::CLOGN(object->name, " is being built"); }

void PartsController::SetRepairingState() { RTLOG::CLOGN(object->name, " is being repaired"); }

// Both shares are added before they are applied to the table value, so they do not multiply each
// other. With 1000 points, shares of 0.1 and 0.05 and a flat 30, the result is 1000 + 150 + 30 =
// 1180. Without a ship its share counts as 0.
int PartsController::GetHP(const std::string&) const {
    const float share = fSteelBulletproofPadAddHpPer + (thisShip ? thisShip->addLegendPartsHealth : 0);
    return generalLutParts->hp + RoundToInt(share * static_cast<float>(generalLutParts->hp)) +
           nSteelBulletproofPadAddHp;
}

// The part flashes for one frame.
Routine PartsController::AcidBombEffect() {
    if (IsDestroyed()) co_return;
    bColorDamaged = true;
    if (partsMaterial) partsMaterial->flash = kAcidFlash;
    co_await FrameEnd{};
    bColorDamaged = false;
    // Tested again, because the material may have gone during the wait.
    if (partsMaterial) partsMaterial->flash = Colour::Clear;
}

// The limit starts at the range and shrinks with each craft taken. With range 10 and distances 10,
// 7 and 7, the first craft counts although it stands right at the limit, the second replaces it,
// and the third is passed over because ties keep the earlier one. Without a match the result is
// empty.
Ref<InterceptorController> PartsController::CheckPartsContainIntercepter(float range) {
    Ref<InterceptorController> nearest;
    float least = range;
    for (const Ref<InterceptorController>& craft : otherShip->listInterceptor) {
        const float distance = glm::distance(PlanePosition(*object), PlanePosition(*craft->object));
        if (!craft->object->Active() || distance > least || (nearest && distance == least)) continue;
        nearest = craft;
        least = distance;
    }
    return nearest;
}

void PartsController::ReSetTargetPartsForWideRaiderStop() {
    if (!IsSmallGun(dataParts->kind_parts)) return;
    ReSetTargetParts();
    StartRoutine(&PartsController::AttackAllEnd);
}

float PartsEquip::GetAttackSpeed() const { return generalLutParts->atk_speed; }

void PartsEquip::CheckMyEndBattle(int& points) const {
    for (const Shared<MyItem>& item : listActiveItem) {
        if (item->id_lut_item != eThick_silicon_carbide_pad) continue;
        // Multiplied in 64 bits, as the product may not fit an int; the cap at full hp then brings
        // the sum back into range.
        const int64_t restored = int64_t{generalLutParts->hp} * FloorToInt(Tenths(item->equip_value_1));
        points = static_cast<int>(std::min<int64_t>(points + restored, generalLutParts->hp));
    }
}

void PartsEquip::EndAcidbomb() {
    if (effectAcid) effectAcid->StopAnimtion();
}

// Covers 4 percent of the remaining way per call: from 0 towards 1 the fill becomes 0.04, then
// 0.0784. The bar therefore slows down near its goal, and its speed depends on how often this is
// called.
void UIBattlePanel::FillAmountImage(Image& image, float value) { image.fill += (value - image.fill) * kBarEasePerStep; }

// Uses the table values, so destroyed parts count in full and the bonuses that GetHP adds are left
// out.
int UIBattlePanel::GetPartsMaxHp(const ShipData& ship) {
    return SumOverShip(ship, [](PartsController& part) { return part.generalLutParts->hp; });
}

int UIBattlePanel::GetPartsDps(const ShipData& ship) {
    return SumOverShip(ship, [](PartsController& part) { return part.IsDestroyed() ? 0 : AddedFirepower(part); });
}

// Counts destroyed parts as well, unlike GetPartsDps, so the two can be compared to see what
// firepower is lost.
int UIBattlePanel::GetPartsMaxDps(const ShipData& ship) {
    return SumOverShip(ship, [](PartsController& part) { return AddedFirepower(part); });
}

// Puts the text's length in four bytes, lowest first, before the gzip stream and encodes both as
// Base64. A length of 300 is written as 44, 1, 0, 0, since 300 = 1 * 256 + 44. Decompress relies
// on this layout.
std::string BattleManager::Compress(const std::string& text) {
    std::string bytes;
    for (size_t i = 0; i < kLengthPrefixBytes; ++i) bytes += static_cast<char>(text.size() >> (8 * i));
    return Crypto::ToBase64(bytes + Gzip(text));
}

// The length in front is only believed when the stream turns out to be that long.
std::optional<std::string> BattleManager::Decompress(const std::string& packed) {
    const std::optional<std::string> bytes = Crypto::FromBase64(packed);
    if (!bytes || bytes->size() < kLengthPrefixBytes) return {};
    size_t length = 0;
    // Without the cast to uint8_t a byte above 127 could be widened as a negative number and set
    // all higher bits of the length.
    for (size_t i = 0; i < kLengthPrefixBytes; ++i) length |= size_t{static_cast<uint8_t>((*bytes)[i])} << (8 * i);
    std::optional<std::string> text = Gunzip(std::string_view(*bytes).substr(kLengthPrefixBytes), length);
    return text && text->size() == length ? text : std::nullopt;
}

void PartsController::SetDamageUpColor() {
    bColorDamageUp = true;
    SetColor({1, 0, 0.68f, 1});
}

Routine PartsController::TutorialTeleportParts() {
    constexpr float kFlashScale = 2, kShrinkPerTick = 0.03f, kEndScale = 0.01f, kTick = 0.01f;
    const Ref<EffectAnimation> flash = Instantiate<EffectAnimation>("Effects/NewEffect/Effect_Parts_Teleport");
    flash->object->SetPosition(object->Position());
    flash->object->SetLocalScale(kFlashScale);
    flash->StartAnimation();
    for (float scale = 1; scale > kEndScale;) {
        // The scale goes 1, 0.97, 0.94 and so on. The lower bound keeps the last step from going
        // negative, which would mirror the part.
        scale = std::max(scale - kShrinkPerTick, 0.0f);
        object->SetLocalScale({scale, scale, 1});
        co_await Seconds{kTick};
    }
    // The loop may end slightly above zero, so the part is set to exactly nothing here.
    object->SetLocalScale({0, 0, 1});
}
