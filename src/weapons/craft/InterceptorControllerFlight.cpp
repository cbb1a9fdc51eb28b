// Out of the hangar, through the battle and home again.
#include "battle/BattleManager.h"
#include "battle/parts/PartsController.h"
#include "boot/sound/SoundManager.h"
#include "core/player/PublicFunc.h"
#include "engine/drawing/Particles.h"
#include "engine/drawing/SpriteRenderer.h"
#include "shared/tables/ItemRecords.h"
#include "ship/PartsManager.h"
#include "ship/PartsMoveAndReOder.h"
#include "ship/ShipData.h"
#include "weapons/BattleMath.h"
#include "weapons/Missile.h"
#include "weapons/craft/InterceptorController.h"

namespace {

constexpr float kCraftFullScale = 0.7f;
constexpr float kCruiseSpeedFactor = 2, kSlowestBankSpeedFactor = 1;
constexpr float kSpeedGainPerStep = 0.03f, kSpeedLossPerTurningStep = 0.01f;
constexpr float kTurnRateGainPerStep = 0.5f;
constexpr float kSlowedCraftSpeedRate = 0.5f;
constexpr Colour kSlowedCraftTint{0, 0, 1, 1};
constexpr float kLaunchPointReach = 0.5f;
constexpr float kLandingScalePerCell = 0.25f;
constexpr float kPictureDepth = 0.1f, kBoosterDepth = 0.2f;  // Behind the hangar's roof, and the exhaust behind both.

// From the hangar, for the player's side. Craft that players build swing out upwards; the others go straight.
constexpr Vec2 kLaunchOffsetOfBuiltCraft{4, 1}, kApproachOffsetOfBuiltCraft{8, 4}, kHangarOffsetOfOtherCraft{2, 0};

// Depends on the order of EInterceptorKind: a kind placed after IC_swordfish gets the short,
// straight offsets.
bool IsBuiltByPlayers(EInterceptorKind kind) { return kind <= EInterceptorKind::IC_swordfish; }

// The smallest z is the frontmost. The optional keeps the fallback out of the comparison: roofs at
// 3 and 5 give 3, where a minimum that began at 0 would give 0.
float RoofDepthOfHangar(const ShipData& ship, bool broken) {
    if (!ship.hangarParts) return 0;
    const PartsMoveAndReOder& pictures = *ship.hangarParts->m_partsmoveandreoder;
    std::optional<float> frontmost;
    for (const Ref<SpriteRenderer>& roof : broken ? pictures.listTopSpriteBroken : pictures.listTopSpriteLive) {
        const float z = roof->object->Position().z;
        frontmost = std::min(frontmost.value_or(z), z);
    }
    return frontmost.value_or(0);
}

// Turns a world depth into one relative to the parent, which must exist: a parent at -2 and a
// wanted depth of 1 give a local z of 3.
void SetWorldDepth(Object& picture, float z) {
    picture.SetLocalPosition(Vec3(Vec2(picture.LocalPosition()), z - picture.Parent()->Position().z));
}

}  // namespace

float InterceptorController::BattleStep() { return FixedStep::kLength * BattleManager::instance()->fGameSpeed; }

// The difference points from pos2 back to pos1, so the half turn makes it the heading from pos1
// towards pos2.
float InterceptorController::GetRotationInterceptor(Vec2 pos1, Vec2 pos2) { return DegreesOf(pos1 - pos2) + 180; }

void InterceptorController::RotationInterceptor(Vec2 pos1, Vec2 pos2) {
    SetHeading(*object, GetRotationInterceptor(pos1, pos2));
}

float InterceptorController::GetDegree(float degree) { return Missile::GetDegree(degree); }

// The difference of the two angles isn't folded again, so callers take the direction of a turn
// from ShorterTurnSign and not from the sign of this value.
float InterceptorController::HeadingError(Vec2 point) const {
    return GetDegree(object->Angles().z) - GetDegree(GetRotationInterceptor(PlanePosition(*object), point));
}

void InterceptorController::SortInto(const std::string& layer, float z, float boosterZ) {
    m_spriterenderer->layer = layer;
    SetWorldDepth(*m_spriterenderer->object, z);
    if (!particleBooster) return;
    particleBooster->layer = layer;
    SetWorldDepth(*particleBooster->object, boosterZ);
}

void InterceptorController::SortIntoHangar(const ShipData& ship, bool broken) {
    const float roof = RoofDepthOfHangar(ship, broken);
    SortInto(broken ? "TOP_PART_BROKEN" : "TOP_PART_LIVE", roof + kPictureDepth, roof + kBoosterDepth);
}

// Without a hangar position the craft starts from where it stands. The launch point is mirrored
// for the enemy: from a hangar at (10, 3) a built craft heads for (14, 4), an enemy one for (6,
// 4).
void InterceptorController::StartSetting() {
    if (myShip->m_hangar_pos) object->SetPosition(myShip->m_hangar_pos->Position());
    object->SetLocalScale({0, 0, 1});
    const Vec2 offset = IsBuiltByPlayers(kind) ? kLaunchOffsetOfBuiltCraft : kHangarOffsetOfOtherCraft;
    v3HangarEndPos = Vec3(PlanePosition(*object) + offset * Vec2(bEnemy ? -1 : 1, 1), 0);
    PrepareLaunch();
}

// The pause between shots is counted in tenths of this, so a fresh craft may fire at once.
void InterceptorController::PrepareLaunch() {
    attackTime = static_cast<float>(lutItct->atk_speed);
    ScaleBooster(0);
}

void InterceptorController::GoInterceptor() {
    SoundManager::instance()->PlaySoundItctOut();
    // Sets v3HangarEndPos, by which MoveStart steers, so it must run before the first step in the
    // Start state.
    StartSetting();
    icMoveState = EIntercepMoveType::Start;
}

void InterceptorController::StartSettingFromStudyParts(PartsController& parts) {
    toScale = kCraftFullScale;
    const float x = Random::Range(parts.bounds.Low().x, parts.bounds.High().x);
    const float y = Random::Range(parts.bounds.Low().y, parts.bounds.High().y);
    object->SetPosition({x, y, 0});
    object->SetLocalScale({toScale, toScale, 1});
    PrepareLaunch();
}

// Skips the Start state and so does itself what MoveStart would: it marks the craft as out, shows
// the booster and leaves the hangar's layer. The booster is scaled after PrepareLaunch, which sets
// it to 0.
void InterceptorController::GoInterceptorWhenDestroyStudy(PartsController& parts) {
    constexpr float kJustBehind = 0.01f;
    SoundManager::instance()->PlaySoundItctOut();
    StartSettingFromStudyParts(parts);
    bOut = true;
    ScaleBooster(toScale);
    ShowBooster(true);
    icMoveState = EIntercepMoveType::Move;
    itctSpeed = kCruiseSpeedFactor;
    SortInto(originSortName, originPosZ, originPosZ + kJustBehind);
}

// Advances the craft by one step in its present state. Start leads to Move, and the end of the
// battle leads through End to Turnning, where a routine flies the craft and only the clock and the
// bounds are kept up here.
void InterceptorController::DoBattle() {
    using enum EIntercepMoveType;
    if (eItctState == EItctState::destroyed) return;
    attackTime += BattleStep();
    const Ref<BattleManager> battle = BattleManager::instance();
    // Turnning is left out, because going back to End would start another flight home at every
    // step.
    if (battle->eGameState == EGameState::EGame_Destroy && icMoveState != Turnning) icMoveState = End;
    if (icMoveState == Start && kind == EInterceptorKind::IC_tron) icMoveState = Move;

    if (icMoveState == End) {
        icMoveState = Turnning;
        StartRoutine(battle->IsColonyBattle() ? &InterceptorController::MoveEndColonyBattle
                                              : &InterceptorController::MoveEnd);
        if (lastFireMissile) lastFireMissile->ImmediatelyDelLaser();
    } else if (icMoveState == Move) {
        // The using enum above makes a bare Move name the state, so the method needs this->.
        this->Move();
    } else if (icMoveState == Start) {
        MoveStart();
    }
    // Comes after the movement, so that hit tests against the bounds see the new place.
    bounds.centre = Vec3(PlanePosition(*object), 0);
}

void InterceptorController::MoveStart() {
    bOut = true;
    if (toScale < 0) toScale = kCraftFullScale;
    SortIntoHangar(*myShip, false);
    RotationInterceptor(PlanePosition(*object), v3HangarEndPos);

    // A function and not a value, because the check after MoveBy needs the distance from the new
    // place.
    const auto wayLeft = [this] { return std::abs(object->Position().x - v3HangarEndPos.x); };
    // A built craft starts 4 cells away at a third of toScale, (5 - 4) / 3, and has its full size
    // from 2 cells on. The others start at 2 cells, so they have it at once.
    const float scale = std::min((5 - wayLeft()) / 3 * toScale, toScale);
    object->SetLocalScale({scale, scale, 1});
    ScaleBooster(scale);
    object->MoveBy({static_cast<float>(lutItct->move_speed) * icMoveCoefficient * BattleStep() * itctSpeed, 0, 0});
    if (itctSpeed < kCruiseSpeedFactor) itctSpeed += kSpeedGainPerStep;

    if (wayLeft() >= kLaunchPointReach) return;
    ShowBooster(true);
    icMoveState = EIntercepMoveType::Move;
    SortInto(originSortName, originPosZ + kPictureDepth, originPosZ + kBoosterDepth);
}

// Settles speed, condition and target but doesn't move the craft. Overrides call it first and then
// steer by the target it leaves.
void InterceptorController::Move() {
    if (itctSpeed < kCruiseSpeedFactor) itctSpeed += kSpeedGainPerStep;
    if (eCondition == EObjectCondition::eTentacle) {
        conditionSpeedRate = 1 - fTentacleSpeedRate;
    } else {
        const bool slowed = eCondition == EObjectCondition::eSlow;
        conditionSpeedRate = slowed ? kSlowedCraftSpeedRate : 1;
        m_spriterenderer->colour = slowed ? kSlowedCraftTint : Colour::White;
    }
    KeepTarget();
}

float InterceptorController::PlainStepDistance() const {
    return static_cast<float>(lutItct->move_speed) * icMoveCoefficient * OwnStep();
}

void InterceptorController::FlyForward() { object->MoveBy({PlainStepDistance() * itctSpeed, 0, 0}); }

// Returns false, without turning, once the error fits into one step's turn. Otherwise the rate
// grows first, unless a tentacle holds the craft, so the curve gets tighter the longer it lasts.
// The caller keeps the rate and has to reset it.
bool InterceptorController::TurnToward(Vec2 point, float& turnningRate) {
    const float error = HeadingError(point);
    if (std::abs(error) <= std::abs(degree * OwnStep() * turnningRate)) return false;
    if (eCondition != EObjectCondition::eTentacle) turnningRate += kTurnRateGainPerStep;
    object->TurnBy({0, 0, ShorterTurnSign(error) * degree * OwnStep() * turnningRate});
    return true;
}

// True only when the craft both faces the point and has it in range. Heading and speed factor are
// all it changes, so the caller still has to call FlyForward.
bool InterceptorController::BankIntoRange(Vec2 point, float& turnningRate) {
    if (TurnToward(point, turnningRate)) {
        if (itctSpeed > kSlowestBankSpeedFactor) itctSpeed -= kSpeedLossPerTurningStep;
        return false;
    }
    if (InRange(glm::distance(PlanePosition(*object), point))) return true;
    if (itctSpeed < kCruiseSpeedFactor) itctSpeed += kSpeedLossPerTurningStep;
    return false;
}

Routine InterceptorController::MoveEnd() { return FlyHome(myShip, bEnemy ? -1 : 1); }

// The winner's craft move into the colony.
Routine InterceptorController::MoveEndColonyBattle() {
    if (!PublicFunc::instance()->bBattleIng) co_return;
    const bool conquered = !bEnemy && BattleManager::instance()->bWin;
    const Shared<ShipData> home = conquered ? PartsManager::instance()->enemyShip : myShip;
    co_await FlyHome(home, -1);
}

// Needs m_hangar_pos, which callers test first. For a hangar at (10, 3) a built craft gets (18, 7)
// on side 1 and (2, 7) on side -1.
Vec3 InterceptorController::ApproachPoint(const ShipData& home, float side) const {
    const Vec2 offset = IsBuiltByPlayers(kind) ? kApproachOffsetOfBuiltCraft : kHangarOffsetOfOtherCraft;
    return Vec3(PlanePosition(*home.m_hangar_pos) + offset * Vec2(side, 1), 0);
}

// It turns to the approach point beside the hangar and lands from there. Without a hangar it is gone at once.
Routine InterceptorController::FlyHome(Shared<ShipData> home, float side) {
    // Taken once, so the pace stays even if the craft's condition or the game speed changes on the
    // way.
    const float speed = PlainStepDistance();
    float turnRate = 20, sharpestTurn = degree;
    // Both limits rise by one per step, which tightens the curve until the error fits into a
    // single turn and the loop can end. The hangar is tested on each pass, because it may vanish
    // while the routine waits.
    for (bool turning = true; turning && home->m_hangar_pos; ++turnRate, ++sharpestTurn) {
        v3HangarEndPos = ApproachPoint(*home, side);
        const float error = HeadingError(v3HangarEndPos);
        const float turn = std::min(ShorterTurnSign(error) * OwnStep() * turnRate * 10, sharpestTurn);
        turning = std::abs(error) > std::abs(turn);
        if (turning) {
            if (itctSpeed > kSlowestBankSpeedFactor) itctSpeed -= kSpeedLossPerTurningStep;
            object->TurnBy({0, 0, turn});
        }
        object->MoveBy({speed, 0, 0});
        co_await FixedStep{};
    }
    if (home->m_hangar_pos) co_await Land(home, side, speed);
    object->SetActive(false);
}

Routine InterceptorController::Land(Shared<ShipData> home, float side, float speed) {
    const Vec3 start(PlanePosition(*object), 0);
    // A straight way of 12 cells at 0.1 per step gives 120 steps, so t grows by 1/120 each time. A
    // craft already at the hangar gets 0 steps, which skips the loop and its division.
    const float steps = glm::distance(Vec2(start), PlanePosition(*home->m_hangar_pos)) / speed;
    const float landingRadius = glm::distance(Vec2(ApproachPoint(*home, side)), PlanePosition(*home->m_hangar_pos));
    bool landing = false;
    for (float t = 0; t <= 1 && steps > 0 && home->m_hangar_pos;) {
        t += 1 / steps;
        const Vec2 hangar = PlanePosition(*home->m_hangar_pos);
        v3HangarEndPos = ApproachPoint(*home, side);
        bezier = BezierUtills(start, v3HangarEndPos, Vec3(hangar, 0));
        const Vec2 place = bezier.GetPointAtTimeV2(t);
        // Has to precede SetPosition: afterwards both points would be the same and give no
        // direction.
        RotationInterceptor(PlanePosition(*object), place);
        object->SetPosition(Vec3(place, 0));

        // The exchange is reached only inside the radius, so the craft is sorted into the hangar
        // once. The radius is about 8.9 cells for built craft and 2 for the others.
        if (glm::distance(place, hangar) < landingRadius && !std::exchange(landing, true))
            SortIntoHangar(*home, home->hangarParts && home->hangarParts->IsDestroyed());
        const float scale = std::abs(hangar.x - place.x) * kLandingScalePerCell;
        // The craft may only shrink: at scale 0.7 nothing changes until it is less than 2.8 cells
        // from the hangar along x.
        if (landing && scale < object->LocalScale().x) {
            object->SetLocalScale({scale, scale, 1});
            ScaleBooster(scale);
        }
        co_await FixedStep{};
    }
}
