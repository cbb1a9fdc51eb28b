#include "ship/UITouchPop.h"

#include "battle/parts/PartsController.h"
#include "boot/sound/SoundManager.h"
#include "core/Utills.h"
#include "engine/basics/Numbers.h"
#include "engine/drawing/Camera.h"
#include "engine/widgets/Canvas.h"
#include "engine/widgets/Graphic.h"
#include "engine/widgets/Label.h"
#include "engine/widgets/Widgets.h"
#include "game/GameManager.h"
#include "map/colonies/ColonyPdShip.h"
#include "missions/tutorial/TutorialManager.h"
#include "missions/tutorial/TutorialTouchEffectPopup.h"
#include "net/WWWServer.h"
#include "partsui/UIPartsSideInfo.h"
#include "popups/PopupManager.h"
#include "shared/replies/PartReplies.h"
#include "ship/PartsManager.h"
#include "ship/PartsMoveAndSelect.h"

template struct Registered<UITouchPop>;

namespace {

constexpr Vec3 kBubbleAboveFreighter{0, 2.3f, 0};  // The ship is so small that the bubble would hide it.
const std::map<ETouchPop, const char*> kBubbleIcons = {
    {ETouchPop::Construct, "icon-wrench"}, {ETouchPop::Upgrade, "icon-upgrade"}, {ETouchPop::Food, "res-food"},
    {ETouchPop::Iron, "res-iron"},         {ETouchPop::Core, "res-core"},        {ETouchPop::Uranium, "res-uranium"},
    {ETouchPop::OffPower, "icon-power"},   {ETouchPop::Repair, "icon-wrench"},   {ETouchPop::ReadyITCT, "icon-plus"},
};
const std::map<int, ETouchPop> kBubbleOfDelivery = {
    {1, ETouchPop::Food}, {2, ETouchPop::Iron}, {3, ETouchPop::Uranium}};

// When the camera sees more, bubbles shrink with the ship. Times stay readable.
constexpr float kBubbleFullSizeView = 17;
constexpr float kBubbleSmallestScale = 0.6f;
constexpr float kLeastZoomForDeliveryBubble = 0.3f;
constexpr float kTimePlateMargins = 52;  // beside the text: the icon and both edges
constexpr float kGapBetweenTimes = 2;
constexpr Vec2 kPreferredWay{-1, -2};  // Decides between places that are equally near, or the time would tremble.
constexpr Colour kBubbleAlarmColour{1, 0.44f, 0.53f, 1};

bool IsHarvestBubble(ETouchPop type) { return type >= ETouchPop::Food && type <= ETouchPop::Uranium; }
bool IsWorkBubble(ETouchPop type) { return type == ETouchPop::Construct || type == ETouchPop::Upgrade; }

}  // namespace

void UITouchPop::OnStart() {
    Utills::AddButtonEvent(btnTouch, [this] { OnTouch(); });
}

void UITouchPop::OnTouch() {
    if (eType == ETouchPop::ColonyPdShip && colonyPdShip) {
        SetVisible(false);
        colonyPdShip->HarvestColonyPdShip();
    } else if (IsHarvestBubble(eType) && parts) {
        // With full stores the menu comes first, or she would only ever be asked and never reach it.
        if (parts->HarvestWouldBeLost() && GameManager::instance()->selectParts != parts) return ShowMenu();
        SetVisible(false);
        parts->Harvest(true);
    } else if (IsWorkDone()) {
        SetVisible(false);
        SoundManager::instance()->PlaySoundPartsConstructComplete();
        GameManager::instance()->CompleteParts(parts->dataParts->id_parts);
    }
}

void UITouchPop::ShowMenu() {
    const Ref<PartsMoveAndSelect> control = GameManager::instance()->m_cameramoveandzoom;
    control->ForcedUnSelectParts();
    control->ForcedSelectParts(parts->m_partsmoveandreoder);
}

bool UITouchPop::IsWorkDone() const {
    return IsWorkBubble(eType) && parts && parts->dataParts->IsBuildAndUpgrade() && parts->dataParts->IsCompleteCheck();
}

void UITouchPop::Appear(bool on) {
    CanvasGroup& group = *object->Get<CanvasGroup>();
    group.alpha = on ? 1 : 0;
    group.interactable = group.blocksTouches = on;
}

bool UITouchPop::IsFullyShown() const { return object->Get<CanvasGroup>()->alpha >= 1; }

void UITouchPop::SetVisible(bool show) {
    bShowTouchPop = show;
    Appear(show && !IsInTheWay());
}

void UITouchPop::SettingTouchPop(PartsController& part, ETouchPop type) {
    if (type == eType) return;
    parts = &part;
    eType = type;
    ShowIcon(type, IsHarvestBubble(type) || IsWorkBubble(type));
}

void UITouchPop::SettingColonyPdShipTouchPop(Ref<ColonyPdShip> ship, int mailResType) {
    colonyPdShip = ship;
    eType = ETouchPop::ColonyPdShip;
    const auto goods = kBubbleOfDelivery.find(mailResType);
    ShowIcon(goods == kBubbleOfDelivery.end() ? eType : goods->second, true);
}

void UITouchPop::ShowIcon(ETouchPop type, bool takesTaps) {
    Image& plate = *btnTouch->object->Get<Image>();
    plate.touchable = takesTaps;
    plate.sprite = Sprites::Find(takesTaps ? "bubble" : "timer");
    const auto icon = kBubbleIcons.find(type);
    if (icon == kBubbleIcons.end()) return;
    imgIcon->sprite = imgTimeIcon->sprite = Sprites::Find(icon->second);
    imgIcon->colour = type == ETouchPop::OffPower ? kBubbleAlarmColour : Colour::White;
}

void UITouchPop::SetProgressBarValue(float val) { imgTimeProgress->fill = Clamp01(val); }

void UITouchPop::SetProgressBarSize(const std::string& time) {
    if (txtTime->text == time) return;
    txtTime->text = time;
    imgTimePanel->object->rect->size.x = txtTime->PreferredWidth() + kTimePlateMargins;
}

UITouchPop::Countdown UITouchPop::GetCountdown() const {
    if (!parts || !parts->generalLutParts) return {};
    const GeneralLUTParts& row = *parts->generalLutParts;
    const Parts& record = *parts->dataParts;
    // Seconds are whole on both sides, so the server may still be in the last one when none is left here.
    const int64_t workLeft = record.IsCompleteCheck() ? 0 : std::max<int64_t>(1, record.GetBuildRemainTime());
    switch (eType) {
        case ETouchPop::Construct: return {workLeft, row.upgrade_sec};
        case ETouchPop::Upgrade: {
            const auto next = WWWServer::instance()->GetGeneralParts(record.kind_parts, record.level + 1);
            return {workLeft, next ? next->upgrade_sec : 0};
        }
        case ETouchPop::Core: return {row.pd_sec - record.GetPdTime(), 0};  // until its store is full
        case ETouchPop::Repair:
            return brokenParts ? Countdown{brokenParts->GetRepairRemainTime() + 1, brokenParts->sec} : Countdown{};
        default: return {};
    }
}

// In the hold only the lack of power matters.
bool UITouchPop::IsInTheWay() const {
    if (PartsManager::instance()->bCargoMode && eType != ETouchPop::OffPower) return true;
    if (eType == ETouchPop::ColonyPdShip) {
        const Ref<PartsMoveAndSelect> control = GameManager::instance()->m_cameramoveandzoom;
        return !colonyPdShip || (control && control->cameraScale < kLeastZoomForDeliveryBubble);
    }
    if (IsHarvestBubble(eType) && parts && parts->eState == EPartsState::repairing) return true;
    const Object& plate = imgTimePanel->object->Active() ? *imgTimePanel->object : *btnTouch->object;
    if (parts && GameManager::instance()->uiPartsSideInfo->Crowds(*parts, *plate.rect)) return true;
    return PopupManager::instance()->bShowBlackmarket;
}

void UITouchPop::OnFixedStep() {
    if (!bShowTouchPop) return;
    const bool hidden = IsInTheWay();
    Appear(!hidden);
    if (hidden) return;
    const Countdown time = GetCountdown();
    const bool counts = time.left > 0;
    btnTouch->object->SetActive(!counts || IsHarvestBubble(eType));  // a core can be taken before its store is full
    imgTimePanel->object->SetActive(counts);
    if (counts) {
        SetProgressBarSize(Utills::GetTime(time.left));
        SetProgressBarValue(time.whole > 0 ? 1 - static_cast<float>(time.left) / static_cast<float>(time.whole) : 0);
    }
    if (IsWorkDone()) CompleteSelectedParts();
}

// The player need not tap a part that she is looking at. While the tutorial points at it, the tutorial goes on.
void UITouchPop::CompleteSelectedParts() {
    const Ref<GameManager> game = GameManager::instance();
    if (game->selectParts != parts || game->m_cameramoveandzoom->bPartSelect) return;
    SetVisible(false);
    const Ref<TutorialTouchEffectPopup> pointer = TutorialManager::instance()->tutorialTouchEffectPopup;
    if (!pointer || !pointer->object->Active()) return game->CompleteParts(parts->dataParts->id_parts);
    object->SetActive(false);
    pointer->ClickEffect();
}

// It stays on its owner, wherever the camera has gone in this frame.
void UITouchPop::OnLateFrame() {
    if (!bShowTouchPop || (!parts && !colonyPdShip)) return;
    const Vec3 place = eType == ETouchPop::ColonyPdShip ? colonyPdShip->object->Position() + kBubbleAboveFreighter
                                                        : parts->object->Position() + parts->GetOddOffset();
    const Camera& camera = *Camera::Main();
    const bool counts = parts && imgTimePanel->object->Shown();
    object->SetLocalScale(counts ? 1.0f : Clamp(kBubbleFullSizeView / camera.size, kBubbleSmallestScale, 1.0f));
    object->rect->at = Canvas::Of(*object)->FromScreen(camera.ToScreen(place));
    if (counts) MakeWayForOtherTimes();  // Also while it is hidden: where it would be decides whether it is in the way.
}

bool UITouchPop::ShowsTime() const { return bShowTouchPop && parts && IsFullyShown() && imgTimePanel->object->Shown(); }

// A time is often wider than its part. It goes to the nearest place where it covers none of an older bubble.
void UITouchPop::MakeWayForOtherTimes() {
    const Vec2 own = object->rect->at, size = imgTimePanel->object->rect->size;
    std::vector<Area> taken;  // The middle of this time can't be there.
    for (const Ref<UITouchPop>& other : PartsManager::instance()->listTouchPop) {
        if (other == this) break;
        if (!other || !other->ShowsTime()) continue;
        const Vec2 apart = size + other->imgTimePanel->object->rect->size;
        taken.push_back({other->object->rect->at - apart / 2.0f, apart});
    }
    const auto isTaken = [&taken](Vec2 place) {
        return std::ranges::any_of(taken, [place](const Area& area) { return area.Contains(place); });
    };
    if (!isTaken(own)) return;
    std::vector<Vec2> places;
    for (const Area& area : taken)
        for (const Vec2 edge : {area.low - kGapBetweenTimes, area.High() + kGapBetweenTimes})
            places.insert(places.end(), {{own.x, edge.y}, {edge.x, own.y}});
    std::erase_if(places, isTaken);
    const auto way = [own](Vec2 place) { return glm::distance(own + kPreferredWay, place); };
    object->rect->at = *std::ranges::min_element(places, {}, way);
}
