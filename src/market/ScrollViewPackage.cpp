/*
 * Fills the layout of one package with texts in the player's language. Init must run before
 * anything else, so each entry point calls it: it saves the label colours that UnSetGrayScale
 * later puts back. SetInfo then branches by product id, and for the blueprint package each field
 * reports its choice to KeepChoices, which fills the shared chosenBlueprints.
 */
#include "market/ScrollViewPackage.h"

#include "engine/basics/ReadNumber.h"
#include "market/ListGrowLvItem.h"
#include "resources/ResManager.h"
#include "shared/replies/ShopReplies.h"

template struct Registered<ScrollViewPackage>;

static constexpr int kGrowthUraniumInAll = 4000;

static void WriteAll(const ScrollViewPackage::Labels& labels, const std::string& text) {
    for (const Ref<Label>& label : labels)
        if (label) label->text = text;
}

// The layout's "x50000" as the player's language writes it.
static void GroupThousands(std::string& text) {
    int amount = 0;
    // A text such as "x50000" is rewritten with separators; one that is no number after the x
    // stays as it is.
    if (text.starts_with('x') && ReadNumber(std::string_view(text).substr(1), amount)) text = Format("x{0:N0}", amount);
}

void ScrollViewPackage::Init() {
    // The saved colours also mark that this has run; a second pass would list each label twice.
    if (!savedColours.empty()) return;
    for (const Ref<Label>& label : object->GetAllInChildren<Label>(Hidden::Include)) {
        savedColours.emplace_back(label, label->colour);
        GroupThousands(label->text);
    }
}

void ScrollViewPackage::SetInfo(Shared<PackageShopItem> item, bool popbm, std::function<void(bool)> callbackablebuy) {
    Init();
    const bool blueprints = item->pid == "nx_bppick_pack";
    std::string title = Localized(item->title);
    // The title has line breaks for the cell, but stands on one line in the popup.
    if (blueprints && popbm) std::ranges::replace(title, '\n', ' ');
    WriteAll(txtTitle, title);
    WriteAll(txtPackage, Localized("STRKEY#PACKAGENAME"));

    // Growth has texts of its own and skips the lines about what comes at once and daily.
    if (item->pid == "nx_growth_pack") return ShowGrowth();
    if (item->pid == "nx_1week_pack") WriteAll(txtVal2, Format("400\nX\n{0}", title));
    if (blueprints) OfferBlueprints(std::move(callbackablebuy));
    WriteAll({txtImm, txtImm2}, Localized("STRKEY#1WEEK#IMMEDIATELY"));
    WriteAll({txtEvery, txtEvery2}, Localized("STRKEY#1WEEK#EVERYDAY"));
}

void ScrollViewPackage::OfferBlueprints(std::function<void(bool)> callbackablebuy) {
    WriteAll(txtPackage, Localized("STRKEY#PACKAGE115DES"));
    // The choices are static and shared by all cells, so those of an earlier showing are cleared
    // here.
    chosenBlueprints = {};
    const auto chosen = [this, callbackablebuy](ListGrowLvItem&) {
        const bool complete = KeepChoices();
        if (callbackablebuy) callbackablebuy(complete);
    };
    for (int i = 0; i < arrListGrowLvItem.Count(); ++i) arrListGrowLvItem[i]->SetBpPickItem(i, chosen);
}

bool ScrollViewPackage::KeepChoices() {
    // Copies the choices up to the first open field. With 12, 0 and 15 chosen it keeps 12, 0, 0
    // and returns false. The fourth field, core, is not asked, and the layout must have at least
    // three fields.
    chosenBlueprints = {};
    for (size_t i = 0; i < chosenBlueprints.size(); ++i) {
        chosenBlueprints[i] = arrListGrowLvItem[i]->selectLutItem;
        if (chosenBlueprints[i] == 0) return false;
    }
    return true;
}

void ScrollViewPackage::ShowGrowth() {
    WriteAll(txtVal1, Format(Localized("STRKEY#GROWUPPACK#MENT2"), kGrowthUraniumInAll));
    WriteAll(txtVal2, Localized("STRKEY#GROWUPPACK#MENT1"));
    WriteAll(txtVal3, Localized("STRKEY#GROWUPPACK#MENT4"));
    WriteAll(txtPackage, Localized("STRKEY#GROWUPPACK#MENT3"));
    WriteAll(txtVal4, Localized("STRKEY#ERR#CANONLYPURCHASEONCEPERACCOUNT"));
    // Fields beyond the list of amounts hide themselves.
    for (int i = 0; i < arrListGrowLvItem.Count(); ++i) arrListGrowLvItem[i]->SetGrowListItem(i);
}

void ScrollViewPackage::SetGrayScale() {
    Init();
    for (const auto& [label, colour] : savedColours) label->grey = true;
}

void ScrollViewPackage::UnSetGrayScale() {
    Init();
    // Gives back the colours that Init saw, so a colour set on a label since then is lost.
    for (const auto& [label, colour] : savedColours) {
        label->grey = false;
        label->colour = colour;
    }
}
