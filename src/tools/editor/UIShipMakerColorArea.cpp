#include "tools/editor/UIShipMakerColorArea.h"

#include "core/Utills.h"
#include "popups/PopupManager.h"
#include "resources/ResManager.h"
#include "shared/ItemKinds.h"
#include "tools/editor/ShipMakerManager.h"
#include "tools/editor/UIShipMaker.h"

template struct Registered<UIShipMakerColorArea>;

namespace {

// The engine's names stand for the shades of the game's texts; a paint takes those of the web.
const std::map<std::string, std::string> kWebColours = {
    {"red", "#FF0000"},    {"lime", "#00FF00"},     {"blue", "#0000FF"},     {"yellow", "#FFFF00"},
    {"cyan", "#00FFFF"},   {"aqua", "#00FFFF"},     {"magenta", "#FF00FF"},  {"fuchsia", "#FF00FF"},
    {"white", "#FFFFFF"},  {"black", "#000000"},    {"grey", "#808080"},     {"gray", "#808080"},
    {"silver", "#C0C0C0"}, {"maroon", "#800000"},   {"green", "#008000"},    {"navy", "#000080"},
    {"olive", "#808000"},  {"purple", "#800080"},   {"teal", "#008080"},     {"orange", "#FFA500"},
    {"brown", "#A52A2A"},  {"darkblue", "#00008B"}, {"lightblue", "#ADD8E6"}};

// A name, or "#" and three, four, six or eight digits.
std::optional<Colour> ParseWebColour(std::string text) {
    for (char& letter : text) letter = static_cast<char>(std::tolower(static_cast<unsigned char>(letter)));
    if (const auto named = kWebColours.find(text); named != kWebColours.end()) return Colour::Parse(named->second);
    if (!text.starts_with('#')) return {};
    if (text.size() > 5) return Colour::Parse(text);
    std::string doubled = "#";
    for (const char digit : text.substr(1)) doubled.append(2, digit);
    return Colour::Parse(doubled);
}

std::string WebColourText(Colour colour) {
    char text[8];
    const auto byte = [](float part) { return static_cast<unsigned char>(part * 255); };
    std::snprintf(text, sizeof text, "#%02X%02X%02X", byte(colour.r), byte(colour.g), byte(colour.b));
    return text;
}

Colour PaintColourOf(const std::string& text) { return ParseWebColour(text).value_or(Colour::White); }

}  // namespace

void UIShipMakerColorArea::OnStart() {
    inputMain->onEnd = [this](const std::string& text) { OnEndInputMain(text); };
    inputSub->onEnd = [this](const std::string& text) { OnEndInputSub(text); };
    Utills::AddButtonEvent(btnApply, [this] { OnApplyColor(); });
    Utills::AddButtonEvent(btnSave, [this] { OnSaveColor(); });
    Utills::AddButtonEvent(btnReset, [this] { OnResetColor(); });
    OnClickColor(nSelectIdLutItem);
}

void UIShipMakerColorArea::SetShip(int id_painting) {
    originalShipColor = id_painting;
    OnClickColor(id_painting);
}

void UIShipMakerColorArea::OnClickColor(int id_lut_item) {
    nSelectIdLutItem = id_lut_item;
    const int shown = std::max(id_lut_item, kFirstPaint);
    imgMain->colour = PaintColourOf(ResManager::instance()->GetPaintMainColor(shown));
    imgSub->colour = PaintColourOf(ResManager::instance()->GetPaintSubColor(shown));
    ShowColourTexts();
    ShowPaints();
}

void UIShipMakerColorArea::ShowPaints() {
    ResManager& res = *ResManager::instance();
    FillRows(btnPaint, res.dicMainColor, [this, &res](Button& button, const auto& paint) {
        const int id = paint.first;
        button.object->FindByName("main")->Get<Image>()->colour = PaintColourOf(paint.second);
        button.object->FindByName("sub")->Get<Image>()->colour = PaintColourOf(res.GetPaintSubColor(id));
        button.interactable = id != std::max(nSelectIdLutItem, kFirstPaint);
        Utills::AddButtonEvent(&button, [this, id] { OnClickColor(id); });
    });
}

void UIShipMakerColorArea::TakeColour(const std::string& text, Image& swatch) {
    if (const std::optional<Colour> colour = ParseWebColour(text)) swatch.colour = colour->WithAlpha(1);
    else PopupManager::instance()->OpenBasePopup("적합하지 않은 색상입니다.");
    ShowColourTexts();
}

void UIShipMakerColorArea::ShowColourTexts() {
    inputMain->Set(WebColourText(imgMain->colour), false);
    inputSub->Set(WebColourText(imgSub->colour), false);
}

void UIShipMakerColorArea::OnApplyColor() {
    nSelectIdLutItem = std::max(nSelectIdLutItem, kFirstPaint);
    ResManager::instance()->ChangePaintColor(nSelectIdLutItem, inputMain->text, inputSub->text);
    ShipMakerManager::instance()->uiShipMaker->ChangeShipColor(nSelectIdLutItem);
    ShowPaints();
}

void UIShipMakerColorArea::OnSaveColor() {
    ResManager& res = *ResManager::instance();
    try {
        res.ChangePaintColorAndSave(std::max(nSelectIdLutItem, kFirstPaint), inputMain->text, inputSub->text);
    } catch (const std::runtime_error& fault) {
        PopupManager::instance()->OpenBasePopup(fault.what());
    }
    res.InitPartsColor();
    ShowPaints();
}

void UIShipMakerColorArea::OnResetColor() {
    ResManager::instance()->InitPartsColor();
    OnClickColor(originalShipColor);
    ShipMakerManager::instance()->uiShipMaker->ChangeShipColor(originalShipColor);
}
