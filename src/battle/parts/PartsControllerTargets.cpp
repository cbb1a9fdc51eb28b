// What a part aims at. Each muzzle has a part and a craft as its targets, and keeps them for as long as they are valid.
#include "battle/parts/PartsController.h"
#include "shared/parts/MissileTable.h"
#include "shared/tables/GeneralLUTParts.h"
#include "ship/ShipData.h"
#include "weapons/BattleMath.h"
#include "weapons/Missile.h"
#include "weapons/Targetable.h"
#include "weapons/craft/InterceptorController.h"
#include "weapons/skills/SkillManager.h"

namespace {

using TargetList = List<Ref<PartsController>>;

// A row's atk_first_target is cast to these, so 0, 1 and 2 are fixed by the data. ChooseByRow
// reads the order only where both parts and craft are allowed; there, None matches no branch and
// leaves both targets as they were.
enum class EAttackAbleFirstType { None, Parts, Interceptor };

constexpr float kWideRaiderDamageFactor = 2;
constexpr Vec3 kConvergingFireArea{5, 5, 10};
constexpr size_t kCerberusHeads = 3;

// Parts of equal height keep the order they came in, which FindTargetPartsCerberus relies on when
// it has two. No entry may be null.
void SortHighestFirst(TargetList& parts) {
    std::ranges::stable_sort(parts, std::greater(), [](const auto& part) { return part->object->Position().y; });
}

}  // namespace

bool PartsController::IsWideRaiderRunning() const {
    const SkillManager& skills = *SkillManager::instance();
    return bEnemy ? skills.bIngWideRaiderSkillEnemy : skills.bIngWideRaiderSkill;
}

bool PartsController::IsConvergingFireRunning() const {
    const SkillManager& skills = *SkillManager::instance();
    return bEnemy ? skills.bIngConvergingFireSkillEnemy : skills.bIngConvergingFireSkill;
}

// Those that its side's converging fire has marked and that can still be targeted; none while that skill does not run.
List<Ref<PartsController>> PartsController::GetMarkedTargets() const {
    if (!IsConvergingFireRunning()) return {};
    const SkillManager& skills = *SkillManager::instance();
    // Each list is named after the side whose parts stand in it, so an enemy part reads the list
    // of "my" parts. ConvergingFireSkillTargetSetting picks by the same rule when it fills them.
    return TargetableOf(bEnemy ? skills.listSkillTargetMyParts : skills.listSkillTargetEnemyParts);
}

// False when the part cannot aim at all.
bool PartsController::RefreshTargets() {
    // Muzzle 0 must go first, because later ones copy its aim when the missile kind shares it.
    // True does not promise a target: ChooseByRow may find nothing and the muzzle still passes.
    // False ends the loop and leaves the later muzzles untouched.
    for (size_t muzzle = 0; muzzle < arrShooter.size(); ++muzzle)
        if (!KeepsTarget(muzzle) && !ChooseTarget(muzzle)) return false;
    return true;
}

bool PartsController::KeepsTarget(size_t muzzle) {
    const int kind = generalLutParts->missile_kind;
    Ref<PartsController>& part = arrTargetParts[muzzle];
    Ref<InterceptorController>& craft = arrTargetInter[muzzle];
    // The wide raider strengthens a gun when it chooses. With Bad Touch it may have aimed at a part before.
    const bool joinsRaid = bAbleAttackPartsWithBadTouch && wideRaiderAttackPoint <= 1;
    // Kinds that aim anew drop their part here and so choose again. During a wide raid they hold
    // on to it, except a Bad Touch gun still at factor 1; once ChooseByRow has raised that to 2,
    // joinsRaid is false and it holds on as well.
    if (part && FindMissileKind(kind).aimsAnew && (joinsRaid || !IsWideRaiderRunning())) part = nullptr;
    if (muzzle > 0 && FindMissileKind(kind).sharesAim) {
        part = arrTargetParts[0];
        craft = arrTargetInter[0];
        return true;
    }
    // The ship's shared target replaces the part's own. While it is null and there is no craft
    // either, this ends in false, and ChooseTarget then picks one for the whole ship.
    if (kind == Missile_parts_accord) part = thisShip->targetAccord;
    if (craft && craft->eItctState == EItctState::destroyed) return false;
    if (!part) return static_cast<bool>(craft);
    if (part->AbleTargeted()) return true;
    part = nullptr;
    return false;
}

bool PartsController::ChooseTarget(size_t muzzle) {
    if (kind_parts == ATK_wide_laser) {
        // With nothing to target, the angles come back as 360 and 0 and the part as null, yet the
        // muzzle passes.
        arrTargetParts[muzzle] = FindTargetParts(fTargetDegree[0], fTargetDegree[1]);
        return true;
    }
    if (kind_parts == ATK_cerberus && muzzle == 0 && generalLutParts->atk_target == int(EAttackAbleType::OnlyParts)) {
        // The heads' targets are copied over the first three entries without growing the list, so
        // a shorter one is refused here.
        if (arrTargetParts.size() < kCerberusHeads) return false;
        FindTargetPartsCerberus();
    } else {
        ChooseByRow(muzzle);
    }
    return generalLutParts->missile_kind != Missile_parts_accord || ShareAccordTarget(arrTargetParts[muzzle]);
}

// What the part's row allows it to shoot at, parts or craft first. Small guns also strike parts while the wide raider
// runs, and a vulcan with Bad Touch always does.
void PartsController::ChooseByRow(size_t muzzle) {
    using enum EAttackAbleType;
    Ref<PartsController>& part = arrTargetParts[muzzle];
    Ref<InterceptorController>& craft = arrTargetInter[muzzle];
    auto way = static_cast<EAttackAbleType>(generalLutParts->atk_target);
    auto first = static_cast<EAttackAbleFirstType>(generalLutParts->atk_first_target);
    const bool raiding = IsWideRaiderRunning(), widened = raiding && way == OnlyInterceptor;
    if (widened) wideRaiderAttackPoint = kWideRaiderDamageFactor;
    // The factor falls back when the gun next chooses, not at the moment the raid ends. During a
    // raid, a gun that is not widened keeps the factor it had.
    if (!raiding) wideRaiderAttackPoint = 1;
    if (widened || (bAbleAttackPartsWithBadTouch && generalLutParts->missile_kind == Missile_parts_vulcan)) {
        way = All;
        first = EAttackAbleFirstType::Interceptor;
    }

    if (way == OnlyParts) {
        part = FindTargetParts(0);
    } else if (way == OnlyInterceptor) {
        craft = FindTargetInterceptor();
    } else if (way == All && first == EAttackAbleFirstType::Interceptor) {
        craft = FindTargetInterceptor();
        if (!craft) part = FindTargetParts(0);
    } else if (way == All && first == EAttackAbleFirstType::Parts) {
        part = FindTargetParts(0);
        if (!part) craft = FindTargetInterceptor();
    }
}

// All Accord parts of a ship aim at the part that the first of them has chosen. False when it found none.
bool PartsController::ShareAccordTarget(const Ref<PartsController>& chosen) {
    const Ref<Object> marker = thisShip->objAccordTargetAim;
    if (!thisShip->targetAccord) {
        if (!chosen) return false;
        if (marker) marker->SetPosition(chosen->object->Position());
    }
    thisShip->targetAccord = chosen;
    if (marker) marker->SetActive(true);
    return true;
}

Ref<PartsController> PartsController::FindTargetParts(int) { return FindTargetPartsUsingConvergingFire(); }

Ref<PartsController> PartsController::FindTargetPartsUsingConvergingFire() {
    const TargetList marked = GetMarkedTargets();
    return marked.empty() ? RandomOf(TargetableOf(otherShip->listParts)) : RandomOf(marked);
}

// The angles between which the wide laser sweeps, and the part at the greater one.
Ref<PartsController> PartsController::FindTargetParts(float& firstDegree, float& secondDegree) {
    // Both start at the opposite extreme, so that the first part found can replace them.
    firstDegree = 360;
    secondDegree = 0;
    Ref<PartsController> outermost;
    const Vec2 own = PlanePosition(*object);
    for (const Ref<PartsController>& part : TargetableOf(otherShip->listParts)) {
        float degrees = DegreesOf(own - PlanePosition(*part->object));
        // The enemy faces the other way. A raw angle of -30 becomes 330 for the player's laser and
        // 150 for the enemy's.
        if (bEnemy) degrees += 180;
        if (degrees < 0) degrees += 360;
        if (degrees > secondDegree) {
            secondDegree = degrees;
            outermost = part;
        }
        firstDegree = std::min(firstDegree, degrees);
    }
    return outermost;
}

// Marked parts win over distance, and then just the returned part is chosen. Otherwise the nearest
// one is also written to all muzzles, which clears them when there is none.
Ref<PartsController> PartsController::FindTargetPartsWithDis(Vec2 pos) {
    if (const TargetList marked = GetMarkedTargets(); !marked.empty()) return RandomOf(marked);
    const TargetList able = TargetableOf(otherShip->listParts);
    const auto distance = [pos](const auto& part) { return glm::distance(pos, PlanePosition(*part->object)); };
    const Ref<PartsController> nearest = able.empty() ? nullptr : std::ranges::min(able, {}, distance);
    std::ranges::fill(arrTargetParts, nearest);
    return nearest;
}

Ref<InterceptorController> PartsController::FindTargetInterceptor() {
    const auto isOut = [](const auto& craft) {
        return craft && craft->bOut && craft->eItctState != EItctState::destroyed;
    };
    if (std::ranges::none_of(otherShip->listInterceptor, isOut)) return {};
    if (!FindMissileKind(generalLutParts->missile_kind).farCraft) return CheckBoundsContainIntercepter();
    List<Ref<InterceptorController>> out;
    std::ranges::copy_if(otherShip->listInterceptor, std::back_inserter(out), isOut);
    return RandomOf(out);
}

// A craft that is close to several parts is chosen that many times as often.
Ref<InterceptorController> PartsController::CheckBoundsContainIntercepter() {
    // One list for each side, shared by its parts. That works because the search below goes
    // through the whole ship and uses nothing that belongs to the asking part alone; keep it so. A
    // part may therefore get a craft that is near another part.
    static OncePerStep<List<Ref<InterceptorController>>> inReach[2];
    return RandomOf(inReach[bEnemy].Get(thisShip->objShip, [this] {
        // In a raid each craft enters once for every part, so all have equal chances. Otherwise a
        // craft near three parts and one near a single part give a list of four, and the first is
        // drawn three times in four.
        const bool everywhere = IsWideRaiderRunning();
        List<Ref<InterceptorController>> found;
        for (const Ref<InterceptorController>& craft : otherShip->listInterceptor) {
            if (!craft || !craft->GetTargetAble()) continue;
            const Vec2 place = PlanePosition(*craft->object);
            for (PartsController& part : thisShip->AllParts())
                if (everywhere || Missile::ContainBndAndPos(part.attakableArea, place)) found.push_back(craft);
        }
        return found;
    }));
}

// The three heads aim at the farthest parts, or at those that converging fire has marked.
void PartsController::FindTargetPartsCerberus() {
    if (const TargetList marked = GetMarkedTargets(); !marked.empty()) {
        arrTargetParts.clear();
        for (size_t head = 0; head < arrShooter.size(); ++head) arrTargetParts.push_back(RandomOf(marked));
        SortHighestFirst(arrTargetParts);
        // With heights 9, 6 and 2 the player's heads get 6, 9 and 2. The swap needs at least two
        // muzzles.
        if (!bEnemy) std::swap(arrTargetParts[0], arrTargetParts[1]);
        return;
    }
    // Converging fire runs but none of its marks can be targeted. Old targets go first, so that
    // none stays if the search below finds nothing.
    if (IsConvergingFireRunning()) ReSetTargetParts();
    TargetList farthest = TargetableOf(otherShip->listParts);
    if (farthest.empty()) return;
    const Vec2 own = PlanePosition(*object);
    std::ranges::stable_sort(farthest, std::greater(), [own](const auto& part) {
        const Vec2 way = PlanePosition(*part->object) - own;
        return glm::dot(way, way);
    });
    // Three heads share two parts, so one is doubled in the middle and the order by height holds:
    // heights 8 and 3 give 8, 8, 3 or 8, 3, 3.
    if (farthest.size() == 2) {
        std::swap(farthest[0], farthest[1]);  // at equal heights the nearer one counts as the higher
        SortHighestFirst(farthest);
        const Ref<PartsController> either = farthest[Random::Range(0, 10) < 5 ? 0 : 1];
        farthest.insert(farthest.begin() + 1, either);
    } else {
        const Ref<PartsController> first = farthest[0];
        // Cuts to the three farthest, or fills up with the farthest: a single part gets all three
        // heads.
        farthest.resize(kCerberusHeads, first);
        SortHighestFirst(farthest);
    }
    std::ranges::copy(farthest, arrTargetParts.begin());
}

void PartsController::ConvergingFireSkillTargetSetting() {
    SkillManager& skills = *SkillManager::instance();
    const Vec3 aim(Vec2(bEnemy ? skills.v3ConvergingFireSkillPosEnemy : skills.v3ConvergingFireSkillPos), 0);
    TargetList& marked = bEnemy ? skills.listSkillTargetMyParts : skills.listSkillTargetEnemyParts;
    marked.clear();
    for (PartsController& part : otherShip->AllParts()) {
        const Box touching{part.bounds.centre, part.bounds.size + kConvergingFireArea};
        if (!part.IsDestroyed() && touching.Contains(aim)) marked.push_back(&part);
    }
    // An aim that touches nothing leaves the ship's present targets alone.
    if (marked.empty()) return;
    for (PartsController& part : thisShip->AllParts())
        if (!part.IsDestroyed()) part.ReSetTargetParts();
    // Without this, KeepsTarget would hand the old shared target back to the Accord parts that
    // were just reset.
    thisShip->targetAccord = nullptr;
}

// Craft targets stay, so a muzzle that is shooting at a craft goes on with it.
void PartsController::ReSetTargetParts() { std::ranges::fill(arrTargetParts, nullptr); }
