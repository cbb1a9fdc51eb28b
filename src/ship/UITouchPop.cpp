#include "ship/UITouchPop.h"

#include "battle/PartsController.h"
#include "boot/SoundManager.h"
#include "core/IfAlive.h"
#include "core/Utills.h"
#include "engine/basics/Numbers.h"
#include "engine/drawing/Camera.h"
#include "engine/widgets/Canvas.h"
#include "engine/widgets/Graphic.h"
#include "engine/widgets/Label.h"
#include "engine/widgets/Widgets.h"
#include "game/GameManager.h"
#include "net/WWWServer.h"
#include "shared/replies/PartReplies.h"
#include "ship/PartsManager.h"

template struct Registered<UITouchPop>;

namespace {

const std::map<ETouchPop, const char*> kIcons = {
    {ETouchPop::Construct, "icon-wrench"}, {ETouchPop::Upgrade, "icon-upgrade"}, {ETouchPop::Food, "res-food"},
    {ETouchPop::Iron, "res-iron"},         {ETouchPop::Core, "res-core"},        {ETouchPop::Uranium, "res-uranium"},
    {ETouchPop::OffPower, "icon-power"},   {ETouchPop::Repair, "icon-wrench"},   {ETouchPop::ReadyITCT, "icon-plus"},
};

constexpr float kNearView = 13.5f;  // up to here it has its full size
constexpr float kSmallest = 0.5f;
constexpr Colour kAlarm{1, 0.44f, 0.53f, 1};

bool IsHarvest(ETouchPop type) { return type >= ETouchPop::Food && type <= ETouchPop::Uranium; }
bool IsWork(ETouchPop type) { return type == ETouchPop::Construct || type == ETouchPop::Upgrade; }

// The new level stands once the server has counted it.
void Complete(const Shared<Parts>& record) {
    SoundManager::instance()->PlaySoundPartsConstructComplete();
    record->is_complete = 1;
    const Ref<GameManager> game = GameManager::instance();
    WWWServer::instance()->DoPartsUpgradeComplete(
        record->id_parts,
        IfAlive(game.Get(),
                [game, id = record->id_parts](DoPartsUpgradeComeleteOutput& reply) {
                    game->ReceivedUpgradeComplete(id);
                    game->ReceivedUpgradeComplete(reply);
                }),
        {}, [record](const DefaultMsg&) { record->is_complete = 0; });
}

}  // namespace

void UITouchPop::OnStart() {
    Utills::AddButtonEvent(btnTouch, [this] { OnTouch(); });
}

void UITouchPop::OnTouch() {
    if (!parts) return;
    const Shared<Parts> record = parts->dataParts;
    if (IsHarvest(eType)) parts->Harvest(true);
    else if (IsWork(eType) && record->IsBuildAndUpgrade() && record->GetBuildRemainTime() == 0) Complete(record);
    else return;
    SetVisible(false);
}

void UITouchPop::Appear(bool on) {
    if (!canvasGroup) canvasGroup = object->Get<CanvasGroup>();  // the bubbles may be hidden all together
    canvasGroup->alpha = on ? 1 : 0;
    canvasGroup->interactable = canvasGroup->blocksTouches = on;
}

void UITouchPop::SetVisible(bool show) {
    bShowTouchPop = show;
    Appear(show);
}

void UITouchPop::SettingTouchPop(PartsController& part, ETouchPop type) {
    if (type == eType) return;
    parts = &part, eType = type;
    const auto icon = kIcons.find(type);
    if (icon == kIcons.end()) return;
    imgIcon->sprite = imgTimeIcon->sprite = Sprites::Find(icon->second);
    imgIcon->colour = type == ETouchPop::OffPower ? kAlarm : Colour::White;
    btnTouch->object->Get<Image>()->touchable = IsHarvest(type) || IsWork(type);
}

UITouchPop::Countdown UITouchPop::GetCountdown() const {
    const GeneralLUTParts& row = *parts->generalLutParts;
    const Parts& record = *parts->dataParts;
    switch (eType) {
        case ETouchPop::Construct: return {record.GetBuildRemainTime(), row.upgrade_sec};
        case ETouchPop::Upgrade: {
            const auto next = WWWServer::instance()->GetGeneralParts(record.kind_parts, record.level + 1);
            return {record.GetBuildRemainTime(), next ? next->upgrade_sec : 0};
        }
        case ETouchPop::Repair:
            return {brokenParts ? brokenParts->GetRepairRemainTime() + 1 : 0, brokenParts ? brokenParts->sec : 0};
        default: return {};
    }
}

// It stays on its part, wherever the camera goes, and shrinks when the ship looks small.
void UITouchPop::OnFixedStep() {
    if (!bShowTouchPop || !parts) return;
    const bool cargo = PartsManager::instance()->bCargoMode;
    const Countdown time = GetCountdown();
    const bool counts = time.left > 0 && !cargo;
    btnTouch->object->SetActive(!counts && (!cargo || eType == ETouchPop::OffPower));
    imgTimePanel->object->SetActive(counts);
    if (counts) {
        txtTime->text = Utills::GetTime(time.left);
        imgTimeProgress->fill = time.whole > 0 ? 1 - static_cast<float>(time.left) / static_cast<float>(time.whole) : 0;
    }
    const Camera& camera = *Camera::Main();
    object->SetLocalScale(Clamp(kNearView / camera.size, kSmallest, 1.0f));
    const Vec2 pixels = camera.ToScreen(parts->object->Position() + parts->GetOddOffset());
    object->rect->at = Canvas::Of(*object)->FromScreen(pixels);
}

void UITouchPop::SettingColonyPdShipTouchPop(Ref<ColonyPdShip>, int) {}
