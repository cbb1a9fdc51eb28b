// Where the ships stand, the camera's flight over the enemy before the fight, and the look at the loser after it.
#include "battle/BattleManager.h"
#include "battle/parts/PartsController.h"
#include "engine/drawing/Camera.h"
#include "partsui/UIShipNameTag.h"
#include "ship/PartsManager.h"
#include "ship/PartsMoveAndSelect.h"
#include "weapons/BattleMath.h"

namespace {

constexpr float kShipHeight = -3;  // Ships fly a little below the middle, which leaves room for the HUD.
constexpr float kColonyAttackerDistance = 100;
constexpr Vec2 kShipBattleMap{400, 300}, kColonyBattleMap{300, 200};
constexpr float kBattleZoomRate = 5;
constexpr float kWholeFieldSize = 24, kShowCameraDepth = -10, kMarginAroundShip = 2;

constexpr float kRoomBehindShip = 5.5f;        // cells for its jets, its shield and its sway
constexpr float kHeightBetweenHudRows = 0.7f;  // as a share of the screen

constexpr float kShowPanPerStep = 0.2f, kShowMoveSeconds = 2, kShowRestSeconds = 1, kShowCutSeconds = 0.3f;
constexpr float kSkipFadeSeconds = 1, kSkipApproachSeconds = 0.5f;
constexpr int kDefeatBombRounds = 2;
constexpr float kDefeatBombPause = 0.1f;

// How many fixed steps a movement of so many seconds takes.
int StepsIn(float seconds) { return std::max(RoundToInt(seconds / FixedStep::kLength), 1); }

// The cast keeps the division from being a whole-number one, which would give 0 until the last
// step. StepsIn returns at least 1, so the divisor isn't 0, and the last step gives exactly 1.
float ShareDone(int step, int steps) { return static_cast<float>(step) / static_cast<float>(steps); }

void PlaceShowCamera(Vec2 place) { Camera::Main()->object->SetPosition(Vec3(place, kShowCameraDepth)); }

// The defaults are themselves a complete view, centred and 24 in size, which a colony battle uses
// as it is.
struct FieldView {
    Vec2 place{0};
    float size = kWholeFieldSize;
};

// The usual view of the fight, which goes back and aside as far as it takes to show all of two large ships.
FieldView WholeField(const BattleManager& battle) {
    if (battle.IsColonyBattle()) return {};
    const PartsManager& ships = *PartsManager::instance();
    const Vec2 mine = Vec2(ships.myShip->shipSizeX, ships.myShip->shipSizeY) * ships.fMyShipScale;
    const Vec2 enemy = Vec2(ships.enemyShip->shipSizeX, ships.enemyShip->shipSizeY) * ships.fEnemyShipScale;
    // The near edge of each ship is half of distanceShip from the middle, so its far edge lies a
    // full ship's width beyond that. With a distance of 20 and widths of 10 and 30, inner is 15.5,
    // left is -25.5 and right is 45.5.
    const float inner = battle.distanceShip / 2 + kRoomBehindShip, left = -inner - mine.x, right = inner + enemy.x;
    const float aspect = Camera::Main()->Aspect();
    // Size is half the height of the view, and size times aspect half its width. Ships hang 3
    // below the middle, so a height of 30 reaches down 18 and needs 18 / 0.7, about 25.7, which
    // beats the usual 24.
    const float size = std::max({kWholeFieldSize, (right - left) / 2 / aspect,
                                 (std::max(mine.y, enemy.y) / 2 - kShipHeight) / kHeightBetweenHudRows});
    // The view moves right just far enough to show the right edge, then left if the left edge
    // would be cut off. With size 24 and aspect 1.5 it reaches 36 to each side: edges at -25.5 and
    // 45.5 give 9.5, and edges at -45.5 and 25.5 give -9.5. The width term in size ensures that
    // both edges fit.
    return {{std::min(std::max(0.0f, right - size * aspect), left + size * aspect), 0}, size};
}

// Any value but 1 counts as the player's defeat.
Shared<ShipData> LosingShip(int isWin) {
    return isWin == 1 ? PartsManager::instance()->enemyShip : PartsManager::instance()->myShip;
}

}  // namespace

// The two x values are where the ships shall fight. They are put startShowShipXValue further out,
// and ShipMove later brings them in by the same amount, so the two must stay in step.
void BattleManager::PlaceShips(float myX, float enemyX, Vec2 mapSize) {
    const PartsManager& ships = *PartsManager::instance();
    ships.myShip->objShip->SetPosition({myX - startShowShipXValue, kShipHeight, 0});
    ships.enemyShip->objShip->SetPosition({enemyX + startShowShipXValue, kShipHeight, 0});
    cameraMoveAndZoom->SetMapSize(mapSize.x, mapSize.y);
    // The limit rises above 5 only when the enemy's scale is over 2.5.
    cameraMoveAndZoom->maxZoomRate = std::max(2 * ships.fEnemyShipScale, kBattleZoomRate);
}

void BattleManager::CalculationSizeOfCameraRect() {
    const PartsManager& ships = *PartsManager::instance();
    // Positions are those of the ships' centres, hence half a width on top of half the distance.
    // With a distance of 20 and a width of 10 the player's ship stands at -15 and its near edge at
    // -10.
    PlaceShips(-(distanceShip + ships.myShip->shipSizeX * ships.fMyShipScale) / 2,
               (distanceShip + ships.enemyShip->shipSizeX * ships.fEnemyShipScale) / 2, kShipBattleMap);
}

void BattleManager::CalculationSizeOfCameraRectColonyBattle() {
    // The colony stays at the origin and the attacker comes to stand 100 to its left.
    PlaceShips(-kColonyAttackerDistance, 0, kColonyBattleMap);
}

float BattleManager::GetCameraSizeOfShipSize(bool bEnemy) const {
    const ShipData& ship = bEnemy ? *PartsManager::instance()->enemyShip : *PartsManager::instance()->myShip;
    // Dividing by the aspect turns half a width into the half height that a camera size is. For a
    // ship of 20 by 12 and an aspect of 2 the width needs 6 and the height 8, so the result is 8.
    return std::max((ship.shipSizeX / 2 + kMarginAroundShip) / Camera::Main()->Aspect(),
                    ship.shipSizeY / 2 + kMarginAroundShip);
}

Routine BattleManager::BlackFadeIn(float sec) {
    objBlackSprite->object->SetActive(true);
    for (int step = 1, steps = StepsIn(sec); step <= steps; ++step) {
        objBlackSprite->colour = Colour::Black.WithAlpha(ShareDone(step, steps));
        // There is no wait after the last step, so a caller that awaits the fade goes on as soon
        // as the screen is black. The sprite stays active and keeps the screen covered until
        // BlackFadeOut hides it.
        if (step < steps) co_await FixedStep{};
    }
}

Routine BattleManager::BlackFadeOut(float sec) {
    objBlackSprite->object->SetActive(true);
    for (int step = 1, steps = StepsIn(sec); step <= steps; ++step) {
        objBlackSprite->colour = Colour::Black.WithAlpha(1 - ShareDone(step, steps));
        if (step < steps) co_await FixedStep{};
    }
    objBlackSprite->object->SetActive(false);
}

// A pan of `step` cells with each fixed step, which ends in black.
Routine BattleManager::CameraMove1(Vec2 start, float step, float seconds) {
    for (int left = StepsIn(seconds); left > 0; --left) {
        start.x += step;
        PlaceShowCamera(start);
        // The fade takes as many steps as the pan has left here, so the screen turns black as the
        // pan ends. With steps of 0.02 seconds, a pan of 2 seconds has 100 steps and the fade
        // starts with 15 left. A pan shorter than the cut wouldn't fade.
        if (left == StepsIn(kShowCutSeconds)) StartRoutine(&BattleManager::BlackFadeIn, kShowCutSeconds);
        co_await FixedStep{};
    }
}

// From the close-up back to the whole enemy ship.
Routine BattleManager::CameraMove2(Vec3 position, float seconds) {
    const float goal = GetCameraSizeOfShipSize(true);
    PlaceShowCamera(position);
    for (int step = 1, steps = StepsIn(seconds); step <= steps; ++step) {
        // For a ship that needs less than the close-up size, the Lerp would start above the goal;
        // the min holds the camera at the goal from the first step.
        Camera::Main()->size = std::min(Lerp(kCloseUpSize, goal, ShareDone(step, steps)), goal);
        co_await FixedStep{};
    }
}

// Further back, until both ships are in view.
Routine BattleManager::CameraMove3(float time) {
    const Ref<Camera> camera = Camera::Main();
    // Both starting values are read once, before the loop changes the camera, because each step is
    // interpolated from them.
    const Vec2 from = PlanePosition(*camera->object);
    const float fromSize = camera->size;
    const FieldView field = WholeField(*this);
    for (int step = 1, steps = StepsIn(time); step <= steps; ++step) {
        camera->size = Lerp(fromSize, field.size, ShareDone(step, steps));
        PlaceShowCamera(Lerp(from, field.place, ShareDone(step, steps)));
        co_await FixedStep{};
    }
}

// The way is measured from where the ships stand when this starts, not towards fixed places. It
// must therefore run to its end just once after PlaceShips; a second run would push the ships
// closer than distanceShip.
Routine BattleManager::ShipMove(float time) {
    const Shared<ShipData> mine = PartsManager::instance()->myShip, enemy = PartsManager::instance()->enemyShip;
    const Vec2 myStart = PlanePosition(*mine->objShip), enemyStart = PlanePosition(*enemy->objShip);
    for (int step = 1, steps = StepsIn(time); step <= steps; ++step) {
        const Vec2 way(startShowShipXValue * ShareDone(step, steps), 0);
        mine->objShip->SetPosition(Vec3(myStart + way, 0));
        enemy->objShip->SetPosition(Vec3(enemyStart - way, 0));
        co_await FixedStep{};
    }
    // The loop above moved only the ship objects, so the parts are now told where they have ended
    // up.
    for (const ShipData* ship : {mine.get(), enemy.get()})
        for (PartsController& part : ship->AllParts()) {
            part.SetPosition(part.object->Position());
            part.SetBoundsCenter();  // SetPosition doesn't know that the enemy is mirrored.
        }
}

Routine BattleManager::StartBattleShowCor() {
    const Shared<ShipData> enemy = PartsManager::instance()->enemyShip;
    UIGone(true);
    if (btnSkip) btnSkip->object->SetActive(true);
    if (uiShipNameTag) StartRoutine(uiShipNameTag->CoShowNameTag());
    // An enemy without parts has no corner to start a pan from, so the show goes straight to the
    // view of the ship.
    if (!enemy->listParts.empty()) {
        co_await CameraMove1(enemy->GetLeftUpPartsPos(), kShowPanPerStep, kShowMoveSeconds);
        // This isn't awaited: the picture clears while the next pan is already moving, the other
        // way and from the opposite corner.
        StartRoutine(&BattleManager::BlackFadeOut, kShowCutSeconds);
        co_await CameraMove1(enemy->GetRightDownPartsPos(), -kShowPanPerStep, kShowMoveSeconds);
        StartRoutine(&BattleManager::BlackFadeOut, kShowCutSeconds);
    }
    co_await CameraMove2(enemy->objShip->Position(), kShowMoveSeconds);
    co_await StepSeconds(kShowRestSeconds);
    if (uiShipNameTag) co_await uiShipNameTag->CoHideNameTag();
    co_await CameraMove3(kShowMoveSeconds);
    // The button goes before the ships move. A skip during ShipMove would start another full
    // approach from halfway.
    if (btnSkip) btnSkip->object->SetActive(false);
    co_await ShipMove(kShowMoveSeconds);
    if (!IsColonyBattle()) UIVisible(true);
    BattleDialogCheck();
}

void BattleManager::OnSkip() {
    if (btnSkip) btnSkip->object->SetActive(false);
    // The exchange marks the show as skipped and reports whether it already was, so a second press
    // does nothing. Outside EGame_Start the flag is still set, but no animation starts.
    if (std::exchange(bSkip, true) || eGameState != EGameState::EGame_Start) return;
    StopRoutine(&BattleManager::StartBattleShowCor);  // and the camera's moves, which it waits for
    // The show starts this fade without waiting for it, so it needs a stop of its own; otherwise
    // it would set the sprite's colour along with the new fade.
    StopRoutine(&BattleManager::BlackFadeOut);
    StartRoutine(&BattleManager::CoSkipAnimation);
}

// The camera jumps to where CameraMove3 would have ended. The ships need half a second and the
// fade a whole one, so the controls and the dialog check come while the picture is still clearing.
Routine BattleManager::CoSkipAnimation() {
    if (uiShipNameTag) uiShipNameTag->object->SetActive(false);
    const FieldView field = WholeField(*this);
    Camera::Main()->size = field.size;
    PlaceShowCamera(field.place);
    StartRoutine(&BattleManager::BlackFadeOut, kSkipFadeSeconds);
    co_await ShipMove(kSkipApproachSeconds);
    if (!IsColonyBattle()) UIVisible(true);
    BattleDialogCheck();
}

Routine BattleManager::CoDefeatBombEffect(int isWin) {
    if (IsColonyBattle()) co_return;
    List<Ref<PartsController>> parts = LosingShip(isWin)->listParts;
    Random::Shuffle(parts);
    for (int round = 0; round < kDefeatBombRounds; ++round)
        for (const Ref<PartsController>& part : parts) {
            // A part that is gone is passed over but still takes its pause, so the length depends
            // on the list alone: 12 parts in two rounds take about 2.4 seconds.
            if (part) part->PlayBombEffect();
            co_await StepSeconds(kDefeatBombPause);
        }
}

// The zoom goes as fast as it would from a close-up, so from the whole field it covers only part of the way.
Routine BattleManager::CoMoveEndBattle(int isWin) {
    const Ref<Camera> camera = Camera::Main();
    const Vec2 from = PlanePosition(*camera->object), goal = PlanePosition(*LosingShip(isWin)->objShip);
    const float goalSize = GetCameraSizeOfShipSize(isWin == 1);
    const int steps = StepsIn(fBattleEndMoveAndZoomTime);
    for (int step = 1; step <= steps; ++step) {
        PlaceShowCamera(Lerp(from, goal, ShareDone(step, steps)));
        // The limit for each step is the distance from the close-up size to the goal, divided by
        // the steps. If the close-up were 5 and the goal 10, the zoom could change by 5 in all, so
        // from 24 it would end at 19.
        camera->size = MoveTowards(camera->size, goalSize, std::abs(goalSize - kCloseUpSize) * ShareDone(1, steps));
        co_await FixedStep{};
    }
}
