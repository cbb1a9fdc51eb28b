/*
 * Writes amounts on labels, picks their icons and colours them by comparing the amount with the
 * player's stock. One table ties each resource type to its icon and its stock field, and both
 * adding and colouring search it. InitResText fills an entry once; RefreshResText can then run
 * again whenever the stock has changed, as it reads the stock anew.
 */
#include "core/widgets/ResTextList.h"

#include "core/PublicVar.h"
#include "core/Utills.h"
#include "net/WWWServer.h"
#include "resources/ResManager.h"
#include "shared/replies/PlayerReplies.h"

namespace {

constexpr struct {
    EResType type;
    const char* icon;
    int64_t NxBasic::*stock;
} kResources[] = {{EResType::food, "icon_food_01", &NxBasic::food_num},
                  {EResType::iron, "icon_steel_01", &NxBasic::iron_num},
                  {EResType::core, "icon_core_01", &NxBasic::core_num},
                  {EResType::uranium, "icon_uranium_01", &NxBasic::uranium_num}};
constexpr const char *kUranium = "icon_uranium_01", *kParentWithColour = "costLine";

// A type that isn't in the table never counts as short. Having exactly the amount is enough: with
// a stock of 100, a price of 100 is affordable and 101 is not.
bool IsShort(EResType type, int amount) {
    const auto* resource = std::ranges::find(kResources, type, [](const auto& each) { return each.type; });
    return resource != std::end(kResources) && (*WWWServer::instance()->nx_basic).*resource->stock < amount;
}

}  // namespace

void ResText::InitResText(Ref<Image> icon, Ref<Label> text, EResType resource, int amount,
                          const std::string& iconName) {
    tUI = text;
    type = resource;
    value = amount;
    imageParent = text->object->Parent() ? text->object->Parent()->Get<Image>() : Ref<Image>();
    imageIcon = icon;
    std::string name = iconName;
    // A given name wins over the table. For a type outside the table and without a name, the icon
    // keeps its sprite.
    for (const auto& each : kResources)
        if (name.empty() && each.type == type) name = each.icon;
    if (imageIcon) {
        imageIcon->object->SetActive(true);
        if (!name.empty()) imageIcon->sprite = ResManager::instance()->GetSprite(name);
    }
    tUI->text = Utills::GetComma1000(value);
    RefreshResText();
}

void ResText::RefreshResText() {
    // Uranium is told by the sprite that the icon shows, not by the type, so InitResText has to
    // set the sprite before it calls this.
    const bool inUranium = imageIcon && imageIcon->sprite && imageIcon->sprite->name == kUranium;
    if (value < 0 && !inUranium) {
        if (imageIcon) imageIcon->object->SetActive(false);
        tUI->text = "";
        return;
    }
    if (value <= 0) {
        tUI->object->SetActive(true);
        tUI->text = Localized("STRKEY#FREE");
        // Only uranium gets here with a negative amount. It keeps the colour that the label had,
        // while an amount of 0 goes on to the colouring below.
        if (value < 0) return;
        if (imageIcon) imageIcon->object->SetActive(true);
    }
    tUI->colour = IsShort(type, value) ? PublicVar::colorRed : PublicVar::colorDefaultWhite;
    if (imageParent && imageParent->object->name == kParentWithColour) imageParent->colour = tUI->colour;
}

void ResTextList::Add(Ref<Image> icon, Ref<Label> text, EResType type, int amount, const std::string& iconName) {
    list.emplace_back().InitResText(icon, text, type, amount, iconName);
}

void ResTextList::Add(Ref<Image> icon, const std::string& resIconName, Ref<Label> text, int amount,
                      const std::string& iconName) {
    // The names are compared by their text. The type comes from resIconName, while iconName can
    // still put another picture on the icon.
    for (const auto& each : kResources)
        if (each.icon == resIconName) Add(icon, text, each.type, amount, iconName);
}

void ResTextList::ShowCosts(std::initializer_list<Cost> costs, std::span<const Ref<Image>> icons,
                            std::span<const Ref<Label>> texts) {
    Init();
    for (const Cost& cost : costs) {
        // The next free slot is the length of the list, so skipped costs leave no hole: food 0,
        // iron 50 and core 20 put iron in slot 0 and core in slot 1. Only the number of texts is
        // checked, so there must be an icon for each text that gets used.
        const size_t slot = list.size();
        if (cost.amount > 0 && slot < texts.size()) Add(icons[slot], texts[slot], cost.type, cost.amount);
    }
    for (size_t slot = 0; slot < texts.size(); ++slot) texts[slot]->object->Parent()->SetActive(slot < list.size());
}

void ResTextList::Refresh() {
    for (ResText& text : list) text.RefreshResText();
}
