#include "ship/UITouchPop.h"

#include "battle/PartsController.h"
#include "core/Utills.h"
#include "engine/Camera.h"
#include "engine/Canvas.h"
#include "engine/Graphic.h"
#include "engine/Label.h"
#include "net/WWWServer.h"
#include "requests/PartReplies.h"
#include "ship/PartsManager.h"

static const Registered<UITouchPop> registered;

namespace {

struct Look {
    const char *icon = nullptr, *background = nullptr;
};
constexpr const char *kCalm = "timer-down", *kAlarm = "timer-down";
const std::map<ETouchPop, Look> kLooks = {
    {ETouchPop::Construct, {"icon-wrench", kCalm}}, {ETouchPop::Upgrade, {"icon-upgrade", kCalm}},
    {ETouchPop::Food, {"res-food", kCalm}},         {ETouchPop::Iron, {"res-iron", kCalm}},
    {ETouchPop::Core, {"res-core", kCalm}},         {ETouchPop::Uranium, {"res-uranium", kCalm}},
    {ETouchPop::OffPower, {"icon-power", kAlarm}},  {ETouchPop::Repair, {"icon-wrench", kCalm}},
    {ETouchPop::ReadyITCT, {"icon-plus", kAlarm}},
};

}  // namespace

void UITouchPop::OnCreate() { canvasGroup = object->Get<CanvasGroup>(); }

void UITouchPop::Appear(bool on) {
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
    const auto look = kLooks.find(type);
    if (look == kLooks.end()) return;
    imgIcon->sprite = imgTimeIcon->sprite = Sprites::Find(look->second.icon);
    imgIconPanel->colour = type == ETouchPop::OffPower ? Colour{1, 0.55f, 0.6f, 1} : Colour::White;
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
        case ETouchPop::Repair: return {brokenParts ? brokenParts->GetRepairRemainTime() + 1 : 0, brokenParts ? brokenParts->sec : 0};
        default: return {};
    }
}

// It stays above its part, wherever the camera goes.
void UITouchPop::OnFixedStep() {
    if (!bShowTouchPop || !parts) return;
    const bool cargo = PartsManager::instance()->bCargoMode;
    const Countdown time = GetCountdown();
    const bool counts = time.left > 0 && !cargo;
    imgIconPanel->object->SetActive(!counts && (!cargo || eType == ETouchPop::OffPower));
    imgTimePanel->object->SetActive(counts);
    if (counts) {
        txtTime->text = Utills::GetTime(time.left);
        imgTimeProgress->fill = time.whole > 0 ? 1 - static_cast<float>(time.left) / static_cast<float>(time.whole) : 0;
    }
    const Vec2 pixels = Camera::Main()->ToScreen(parts->object->Position() + parts->GetOddOffset());
    object->rect->at = Canvas::Of(*object)->FromScreen(pixels);
}
