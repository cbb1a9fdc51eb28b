#include "ship/TouchItemSelect.h"

#include "core/Utills.h"
#include "engine/app/App.h"
#include "engine/drawing/Camera.h"
#include "engine/drawing/Sprite.h"
#include "engine/widgets/Canvas.h"
#include "engine/widgets/Graphic.h"
#include "engine/widgets/Input.h"
#include "engine/widgets/Widgets.h"
#include "popups/PopupManager.h"

template struct Registered<TouchItemSelect>;

namespace {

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
        return picture.size() == series.stem.size() + 1 && picture.starts_with(series.stem) &&
               picture.back() >= series.first && picture.back() <= series.last;
    };
    return std::ranges::any_of(kSeries, inSeries) || std::ranges::count(kSingles, picture) > 0;
}

}  // namespace

void TouchItemSelect::OnCreate() { btnExplainItem = object->Get<Button>(); }

void TouchItemSelect::OnStart() {
    const Ref<Image> image = object->Get<Image>();
    if (!btnExplainItem || !image) return;
    image->touchable = true;
    Utills::AddButtonEvent(btnExplainItem, [this] { GetTouchUI(); });
}

void TouchItemSelect::GetTouchUI() {
    if (const Ref<Image> image = object->Get<Image>(); image && image->sprite)
        PopupManager::instance()->OpenBubblePop(image->sprite, Vec3(Input::PointerPosition(), 0));
}

void TouchItemSelect::CheckShowBubblePop(const Sprite* picture, Vec3 position) {
    if (picture && BubbleExplains(picture->name)) PopupManager::instance()->OpenBubblePop(picture, position);
}

Vec3 TouchItemSelect::WorldToCanvasPosition(Vec3 point, Ref<Camera> camera) const {
    if (!camera) camera = Camera::Main();
    return ScreenToCanvasPosition(camera->ToScreen(point));
}

Vec3 TouchItemSelect::ScreenToCanvasPosition(Vec2 pixels) const {
    return ViewportToCanvasPosition(pixels / Vec2(App::WindowSize()));
}

Vec3 TouchItemSelect::ViewportToCanvasPosition(Vec2 viewport) const {
    return Vec3((viewport - 0.5f) * (canvas ? Ref<Canvas>(canvas) : Canvas::Of(*object))->Size(), 0);
}
