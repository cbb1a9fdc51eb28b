// Rows about the player's own parts: in the shop, under repair, in the hold and with their equipment.
#include "battle/parts/PartsController.h"
#include "cells/BlueprintSlots.h"
#include "cells/ScrollViewItem.h"
#include "core/Utills.h"
#include "engine/widgets/Layout.h"
#include "game/GameManager.h"
#include "shared/Rules.h"
#include "shared/replies/PartReplies.h"
#include "ship/PartsManager.h"

namespace {

constexpr int kShopCostSlots = 3;
constexpr Colour kSelectedTint{0.6f, 1, 1, 1};

Colour ColourOfLimit(bool met) { return met ? PublicVar::colorDefaultWhite : PublicVar::colorRed; }

// The kind that must be built first; 0 when the player has it or a later one, or when none is needed.
int MissingForerunner(int kind_parts) {
    // Owning one accepted kind is enough; if none is owned, the first of the list is the one
    // named. With {12, 15} and only 15 built the result is 0, with neither it is 12. The empty
    // test comes first, so front() is not reached on an empty list.
    const std::span<const int> accepted = Rules::Forerunners(kind_parts);
    const auto owned = [](int kind) { return PartsManager::instance()->CheckAlreadyConstructParts(kind); };
    return accepted.empty() || std::ranges::any_of(accepted, owned) ? 0 : accepted.front();
}

// On the ship or in the hold.
Shared<Parts> RecordOfDamage(const BrokenParts& damage) {
    // Damage carries just the part's id, so its full record is searched for here. Null when no
    // record has that id, and both callers hand that null on to SetItem.
    const List<Shared<Parts>>& records = PartsManager::instance()->listReqPartsMyShip;
    const auto found = std::ranges::find(records, damage.id_parts, &Parts::id_parts);
    return found == records.end() ? nullptr : *found;
}

// rest may hold more than the number: SetEquipParts puts the part's name on a second line inside
// the same size tag.
std::string LevelLine(const std::string& rest) {
    return Concat("<size=18>", Localized("STRKEY#LEVEL"), ".</size><size=20>", rest, "</size>");
}

}  // namespace

void ScrollViewItem::SetConstructItem(Shared<GeneralLUTParts> lut, Action callback) {
    SetItem(lut, std::move(callback));
    // Hidden at every filling; ShowBlueprints switches them on again for parts that need
    // blueprints, so a reused cell doesn't keep the last part's slots.
    obj1->SetActive(false);
    obj2->SetActive(false);
    if (!lut) return;
    // Showing the mark uses it up: the line below removes it for this kind, so it greets the
    // player once.
    ShowNewMark(PublicFunc::instance()->CheckPartsNewMark(lut->kind_parts));
    if (bNewMark) PublicFunc::instance()->RemovePartsNewMark(lut->kind_parts);

    // Both results are stored before they are combined. Written straight into the condition,
    // missing blueprints would cut the second call short and leave the last part's requirements on
    // the row.
    const bool hasBlueprints = ShowBlueprints(*lut);
    const bool allowed = ShowRequirements(*lut);
    ShowCosts({{EResType::food, lut->upgrade_food},
               {EResType::iron, lut->upgrade_iron},
               {EResType::core, lut->upgrade_core},
               {EResType::uranium, lut->upgrade_uranium}},
              kShopCostSlots);
    stIcon->colour = Colour::White;
    // Without a func the greying changes just the look: the button keeps its handler, so a part
    // that can't be built yet can still be tapped.
    if (hasBlueprints && allowed) UnSetGrayScaleConstruct();
    else SetGrayScaleConstruct();
    Layout::Rebuild(object);
}

bool ScrollViewItem::ShowBlueprints(const GeneralLUTParts& row) {
    // A part without a blueprint set counts as having what it needs.
    if (row.upgrade_bp_set <= 0) return true;
    obj1->SetActive(true);
    obj2->SetActive(true);
    return ShowBlueprintSlots(*this, row.upgrade_bp_set, "{0}/1");
}

// Says what must be built first or, when nothing must, how much room the ship has for the part. True when it can be
// built as far as these go.
bool ScrollViewItem::ShowRequirements(const GeneralLUTParts& row) {
    const Shared<GeneralLUTParts> centre = PartsManager::instance()->GetMyCCParts();
    std::string needs;
    // A missing centre counts as too low a level. With a limit of 6, level 5 falls short and level
    // 6 is enough.
    const bool levelShort = !centre || centre->level < row.cc_level_limit;
    if (levelShort) needs = Format(Localized("STRKEY#CONSTRUNCTION#LIST#NEEDCCLEVEL"), row.cc_level_limit);
    if (const int kind = MissingForerunner(row.kind_parts)) {
        // The forerunner is wanted just for its name, so the row of level 1 will do. If there is
        // no such row the name stays empty.
        const Shared<GeneralLUTParts> forerunner = WWWServer::instance()->GetGeneralParts(kind, 1);
        if (levelShort) needs += "\n";
        needs += Format(Localized("STRKEY#NEEDCONSTRUCTPARTS"), forerunner ? Localized(forerunner->name) : "");
    }
    // The requirements and the room for the part exclude each other: when needs has text, the
    // power, its icon and the number built are hidden, otherwise they are shown and this line is
    // emptied.
    txtDescription->text = needs;
    txtPercentage->object->SetActive(needs.empty());
    imgSlider->object->SetActive(needs.empty());
    txtSub->object->SetActive(needs.empty());
    // The order guards *centre: without a centre the level line has been added to needs, so &&
    // stops before the pointer is followed. That line's text must therefore not be empty.
    return needs.empty() && ShowRoom(row, *centre);
}

// Two separate limits, each turning its own text red: the power the part takes, and how many of
// its kind the centre's level allows. With a limit of 3, two built leave room for one more; at
// "3/3" the count turns red and the result is false.
bool ScrollViewItem::ShowRoom(const GeneralLUTParts& row, const GeneralLUTParts& centre) {
    const bool fits = GameManager::instance()->HasPowerFor(row);
    txtPercentage->text = Concat(row.population_parts);
    txtPercentage->colour = imgSlider->colour = ColourOfLimit(fits);

    const int limit = WWWServer::instance()->GetLutPartsNumLimit(row.kind_parts, centre.level);
    const int built = PartsManager::instance()->GetCountOfBuildedParts(row.kind_parts);
    txtSub->text = Concat("<size=18>", Localized("STRKEY#CONSTRUCTION#CONSTRUCTION#SCROLL#BUILD"), ":</size>\n", built,
                          "/", limit);
    txtSub->colour = ColourOfLimit(built < limit);
    return fits && built < limit;
}

// The picture and its mask are greyed together. A func, if given, is set on the button as well.
void ScrollViewItem::SetGrayScaleConstruct(Action func) {
    imgIcon->grey = m_img_mask->object->Get<Image>()->grey = true;
    if (func) Utills::AddButtonEvent(btnItem, std::move(func));
}

// Takes back the grey alone; a handler set through func stays on the button.
void ScrollViewItem::UnSetGrayScaleConstruct() { imgIcon->grey = m_img_mask->object->Get<Image>()->grey = false; }

void ScrollViewItem::SetRepairQueueItem(const Shared<BrokenParts>& parts, Action callback) {
    // Both buttons do the same. This one gets a copy and must come first, because the next line
    // moves the callback away.
    Utills::AddButtonEvent(btn2, callback);
    SetItem(RecordOfDamage(*parts), std::move(callback));
}

void ScrollViewItem::SetBrokenItem(Shared<BrokenParts> parts, Action callback) {
    SetItem(RecordOfDamage(*parts), std::move(callback));
    // The cell keeps the damage record. parts is empty after this move, so the lines below read
    // brokenParts instead.
    brokenParts = std::move(parts);
    // Durability is a percentage: 45 reads "45%" and fills 0.45 of the bar.
    txtPercentage->text = Format("{0}%", brokenParts->durability);
    imgSlider->fill = static_cast<float>(brokenParts->durability) / 100;

    int food = 0, iron = 0;
    // The price depends on the centre's level as well as on the damage, and comes back through
    // food and iron.
    PublicFunc::instance()->GetRepairValue(GameManager::instance()->GetCCLevel(), *brokenParts, food, iron);
    resTextList.Init();
    resTextList.Add(stIcon, txtCostValue1, EResType::food, food);
    resTextList.Add(ndIcon, txtCostValue2, EResType::iron, iron);
    SetTextGrid();
}

void ScrollViewItem::SetUpgradeItem(Shared<GeneralLUTParts> lut, Action callback) {
    SetItem(std::move(lut), std::move(callback));
}

void ScrollViewItem::SetCargo(int kind, int level, Shared<Parts> data, Action callback) {
    // The cell may have stood for another pile. The counter is hidden along with it and returns
    // when AddDuplicateparts has a second part to count.
    duplicateParts.clear();
    if (txtPercentage) txtPercentage->object->SetActive(false);
    partsData = std::move(data);
    // Level 0 borrows the table row of level 1, while the name line below still shows the level as
    // given.
    cargoParts = WWWServer::instance()->GetGeneralParts(kind, std::max(level, 1));
    // A part that isn't in the tables gets an empty action, so tapping its row does nothing.
    SetItem(cargoParts, cargoParts ? std::move(callback) : Action());
    if (!cargoParts) return;
    // Comes after SetItem so that the level line is what remains in txtName.
    txtName->text = LevelLine(Concat(level));
    txtCostValue2->text = Concat(cargoParts->population_parts);
}

void ScrollViewItem::AddDuplicateparts(Shared<Parts> p) {
    duplicateParts.push_back(std::move(p));
    // One part alone shows no number; the second brings up "x2". The count is of the records added
    // here, not of the one given to SetCargo.
    txtPercentage->object->SetActive(duplicateParts.size() > 1);
    txtPercentage->text = Concat("x", duplicateParts.size());
}

Shared<Parts> ScrollViewItem::GetDuplicateParts() {
    if (duplicateParts.empty()) return {};
    // Copied out before the removal, so the record stays alive for the caller. Parts leave in the
    // order they were added, and an empty pile gives null.
    const Shared<Parts> oldest = duplicateParts.front();
    duplicateParts.RemoveAt(0);
    return oldest;
}

void ScrollViewItem::SetEquipParts(Ref<PartsController> parts, const List<Shared<MyItem>>& myItem, Action callback) {
    const Ref<ResManager> resources = ResManager::instance();
    // The controller must have its record: dataParts is followed without a test.
    const Parts& record = *parts->dataParts;
    equipPartsController = parts;
    cargoParts = WWWServer::instance()->GetGeneralParts(record.kind_parts, record.level);
    BeginFill(cargoParts ? std::move(callback) : Action());
    if (!cargoParts) return ShowBlank();
    ShowPartName(*cargoParts, LevelLine(Concat(record.level, "\n", resources->GetPartsName(record, *cargoParts))));
    imgIcon->sprite = resources->GetPartsIcon(cargoParts->kind_parts, cargoParts->level);

    const std::array<Ref<Image>, 3> slots = {stIcon, ndIcon, rdIcon};
    // All three are switched off first, so a slot whose equipment was taken off shows nothing.
    for (const Ref<Image>& slot : slots) slot->object->SetActive(false);
    for (const Shared<MyItem>& item : myItem) {
        // equip_order counts the slots from 1: 2 lands in ndIcon, while 0 and 4 are passed over.
        // The range must be tested before the cast below, where 0 - 1 would turn into a huge
        // index.
        if (!item || item->equip_order < 1 || item->equip_order > std::ssize(slots)) continue;
        const Ref<Image>& slot = slots[static_cast<size_t>(item->equip_order - 1)];
        slot->sprite = resources->GetItemIcon(item->id_lut_item);
        slot->object->SetActive(true);
    }
}

// Changes the frame and the tint together; UnSelectPartsOnEquipManagement puts both back, so a
// change to one needs its match in the other.
void ScrollViewItem::SelectPartsOnEquipManagement() {
    btnItem->object->Get<Image>()->sprite = Sprites::Find("cell-on");
    imgIcon2->colour = kSelectedTint;
}

void ScrollViewItem::UnSelectPartsOnEquipManagement() {
    btnItem->object->Get<Image>()->sprite = Sprites::Find("cell");
    imgIcon2->colour = Colour::White;
}
