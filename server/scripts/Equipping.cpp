// Equipment made, mixed and fitted, and the layouts that remember where everything was.
#include "server/Script.h"
#include "server/rules/Items.h"
#include "server/rules/Ship.h"
#include "server/rules/Shops.h"
#include "server/rules/Stocks.h"
#include "shared/EquipKinds.h"
#include "shared/Materials.h"
#include "shared/PartKinds.h"
#include "shared/Rules.h"
#include "shared/Trade.h"

namespace {

// Follows equipment from its making to its place on the ship. doEquipCreate settles the piece at
// once and lets it wait in captain.makings; Fetch moves it to captain.items, from where it can be
// mixed or fitted. A layout holds parts with their positions and the equipment on them by id, so a
// piece that is used up has to leave the layouts as well as the items. The game counts layouts
// from 1, the list from 0, and captain.layout is the number of the one in use, which the fitting
// scripts change through PresentLayout.
Shared<FormationInfoNew> Tell(const Layout& layout, int number) {
    auto told = Make<FormationInfoNew>();
    told->index_formation = number;
    if (!layout.saved) return told;  // without a list of parts it counts as not yet arranged
    told->arr_parts.MarkSent();
    for (const Place& place : layout.places) {
        auto part = Make<FormationParts>();
        part->id_parts = place.id_parts;
        part->x = place.x;
        part->y = place.y;
        part->arr_equips = Copies(place.equips);
        told->arr_parts.push_back(part);
    }
    return told;
}

const Script scFormationNew("sc_formation_new.php", [](Captain& captain, const Asked&) {
    ReqFormationNewOutput reply;
    int number = 0;
    for (const Layout& layout : captain.layouts) reply.arr_formation.push_back(Tell(layout, ++number));
    return reply;
});

const Script doFormationAdd("do_formation_add.php", [](Captain& captain, const Asked&) {
    const size_t owned = captain.layouts.size();
    const List<int> prices = LayoutPrices();
    // The number of prices is also the limit. The price of the next layout stands at the index of
    // those owned: with two layouts it is prices[2], the third.
    if (owned >= prices.size()) Refuse(52);
    PayUranium(captain, prices[owned]);
    // The new layout is not yet saved, so doFormationApply refuses it until doFormationSave has
    // filled it.
    captain.layouts.push_back({});
    auto reply = Totals<DoFormationAddNewOutput>(captain);
    reply.max_index = captain.layouts.Count();
    return reply;
});

const Script doFormationSave("do_formation_save.php", [](Captain& captain, const Asked& asked) {
    FormationInfoNew saved;
    if (!FromJson(asked["formation_datas"].AsText(), saved)) Refuse(51);
    if (saved.index_formation < 1 || saved.index_formation > captain.layouts.Count()) Refuse(51);
    // Everything is collected here first. A refusal halfway through the parts leaves the captain's
    // own layout as it was.
    Layout layout{true, {}};
    for (const auto& part : saved.arr_parts) {
        // A part may stand in one place only, so a second entry with the same id refuses the whole
        // layout.
        if (!part || PlaceOf(layout, part->id_parts)) Refuse(51);
        // The result is dropped: the call is here for its check that the part is the captain's.
        // EquipmentOf below does the same for each piece.
        PartOf(captain, part->id_parts);
        CheckPlace(part->x, part->y);
        Place place{part->id_parts, part->x, part->y, {}};
        for (const auto& equip : part->arr_equips) {
            if (!equip) continue;
            EquipmentOf(captain, equip->id_item);
            place.equips.push_back(*equip);
        }
        layout.places.push_back(place);
    }
    const OwnPart* centre = FirstOfKind(captain, Comandcenter, false);
    // A layout without the command centre is not accepted. doEquipTuto depends on this, as it
    // looks up the centre's place without asking whether there is one.
    if (!centre || !PlaceOf(layout, centre->id)) Refuse(51);
    // The layout in use has to change the ship as well, so it goes through ApplyLayout; any other
    // is only stored.
    if (saved.index_formation == captain.layout) ApplyLayout(captain, captain.layout, layout);
    else captain.layouts[static_cast<size_t>(saved.index_formation - 1)] = layout;
    return DoSaveFormationOutput{};
});

const Script doFormationApply("do_formation_apply.php", [](Captain& captain, const Asked& asked) {
    const int number = asked["index_formation"].AsInt();
    // The range is tested first, because the number serves as an index in the last condition.
    if (number < 1 || number > captain.layouts.Count() || !captain.layouts[static_cast<size_t>(number - 1)].saved)
        Refuse(54);
    ApplyLayout(captain, number, captain.layouts[static_cast<size_t>(number - 1)]);
    DoApplyFormationOutput reply;
    reply.id_formation = number;
    return reply;
});

// Searches all parts of the present layout, since the caller knows only the piece. A piece that
// isn't fitted changes nothing, and the other layouts keep theirs.
void TakeOff(Captain& captain, int id_item) {
    for (Place& place : PresentLayout(captain).places)
        std::erase_if(place.equips, [id_item](const FormationEquip& equip) { return equip.id_item == id_item; });
}

// Whatever was in the slot before goes back to the player's things.
DoEquipAddPartsOutput PutOn(Captain& captain, const Asked& asked) {
    const MyItem& item = EquipmentOf(captain, asked["id_item"].AsInt());
    // A piece without a row in the table leaves this empty, and the check below refuses it before
    // the row is used.
    const auto row = Numbers().dicLUTEquip.Contains(item.id_lut_item) ? Numbers().dicLUTEquip.At(item.id_lut_item)
                                                                      : Shared<LUTEquip>();
    const OwnPart& part = PartOf(captain, asked["id_parts"].AsInt());
    const int slot = asked["index_order"].AsInt();
    if (!row || item.id_lut_item == kUpgradeKit || !Rules::Fits(*row, part.kind) || slot < 1 || slot > 3) Refuse(61);
    // A part can be owned and still have no place in the present layout; then there is nothing to
    // fit the piece to.
    Place* place = PlaceOf(PresentLayout(captain), part.id);
    if (!place) Refuse(61, Why::WrongState);
    // Taking the piece off first keeps it from being in two slots when it is moved from one part
    // to another. The pointer to the place stays good, because TakeOff removes equipment from
    // places but no places.
    TakeOff(captain, item.id_item);
    std::erase_if(place->equips, [slot](const FormationEquip& equip) { return equip.index_order == slot; });
    place->equips.push_back({item.id_item, slot});
    return {};
}

const Script doFormationEquipAdd("do_formation_equip_add.php", PutOn);
// Changing is the same as adding, as PutOn empties the slot in either case.
const Script doFormationEquipChange("do_formation_equip_change.php", PutOn);
const Script doFormationEquipRemove("do_formation_equip_remove.php", [](Captain& captain, const Asked& asked) {
    TakeOff(captain, asked["id_item"].AsInt());
    return DoEquipRemovePartsOutput{};
});
const Script doFormationEquipRemoveAll("do_formation_equip_remove_all.php", [](Captain& captain, const Asked& asked) {
    if (Place* place = PlaceOf(PresentLayout(captain), asked["id_parts"].AsInt())) place->equips.clear();
    return DoEquipRemovePartsOutput{};
});

List<Shared<CreateEquip>> TellMakings(const Captain& captain) {
    List<Shared<CreateEquip>> list;
    list.MarkSent();
    for (const Making& making : captain.makings)
        list.push_back(Make<CreateEquip>(
            CreateEquip{making.item.id_item, std::max<int64_t>(0, making.end - captain.now), making.minutes}));
    return list;
}

int RollGrade(const Rules::Odds& odds) {
    // Gives 0.000 to 99.999, to be compared with chances in percent. The grades are tried from the
    // best down, each taking its share off the roll. If the best had 5 and the next 15, a roll of
    // 12 would miss the first, leave 7 and hit the second. Grade 1 gets whatever remains; its own
    // chance is never read.
    float roll = static_cast<float>(Dice::Roll(0, 99'999)) / 1'000;
    for (int grade = kBestGrade; grade > 1; --grade) {
        const float chance = std::abs(odds.grades[static_cast<size_t>(grade - 1)]);
        if (roll < chance) return grade;
        roll -= chance;
    }
    return 1;
}

int RollKind(const Rules::Odds& odds, int grade) {
    const int family = Dice::Chance(odds.forOnePart) ? 1 : Dice::Roll(2, 3);  // for one part, for weapons, for all
    // A row whose value_1_8 is 0 can't be drawn, except when the grade is the best and the row is
    // listed in kOfBestGradeAlone. That is why the grade has to be rolled before the kind.
    std::vector<int> kinds;
    for (const auto& [id, row] : Numbers().dicLUTEquip)
        if (row->kind_equip == family &&
            (row->value_1_8 != 0 || (grade == kBestGrade && std::ranges::count(kOfBestGradeAlone, id) > 0)))
            kinds.push_back(id);
    return Dice::Pick(kinds);
}

const Script scEquipCreate("sc_equip_create.php", [](Captain& captain, const Asked&) {
    ReqEquipCreateOutput reply;
    reply.arr_equip_create = TellMakings(captain);
    reply.create_slot_num = captain.makingSlots;
    return reply;
});

const Script doEquipCreate("do_equip_create.php", [](Captain& captain, const Asked& asked) {
    // The upper limit holds for food and iron separately. Their sum is at most 19,999,998, so it
    // fits the int that Rules::OfEquipment is given.
    constexpr int64_t least = Trade::kLeastForEquipment, most = 9'999'999;
    // By grade, the first entry for grade 1. A piece of grade 3 takes 120 minutes, so it ends 7200
    // seconds from now.
    constexpr std::array minutes = {30, 60, 120, 240};
    const int64_t food = asked["food_num"].AsLong(), iron = asked["iron_num"].AsLong();
    const int material = asked["id_lut_item"].AsInt();
    if (captain.makings.Count() >= captain.makingSlots) Refuse(67);
    if (food < least || iron < least) Refuse(65, Why::NoResources);
    // Material 0 means that none is added; any other number has to be in kMaterials.
    if (food > most || iron > most || (material != 0 && !kMaterials.Has(material))) Refuse(65);
    Pay(captain, {food, iron, 0, 0});
    if (material > 0) TakeItem(captain, material, 1);
    const Rules::Odds odds = Rules::OfEquipment(static_cast<int>(food + iron), material);
    Making making;
    const int grade = RollGrade(odds);
    // The piece exists from here on, with its id and grade. The waiting changes nothing about it,
    // and the game later asks for it by this id.
    making.item = MakeEquipment(captain, RollKind(odds, grade), grade);
    making.minutes = minutes[static_cast<size_t>(GradeOf(making.item) - 1)];
    making.end = captain.now + 60 * making.minutes;
    captain.makings.push_back(making);
    auto reply = Totals<DoEquipCreateOutput>(captain);
    reply.arr_equip_create = TellMakings(captain);
    return reply;
});

// Hands over a piece from the makings. With now set, the player may have it early and pays uranium
// for the time left; a piece that is already done costs nothing either way.
template <class Reply>
Reply Fetch(Captain& captain, int id, bool now) {
    const auto found = std::find_if(captain.makings.begin(), captain.makings.end(),
                                    [id](const Making& making) { return making.item.id_item == id; });
    if (found == captain.makings.end()) Refuse(65, Why::NoItem);
    if (found->end > captain.now && !now) Refuse(65, Why::WrongState);
    if (found->end > captain.now) PayUranium(captain, Prices::UraniumFromTime(found->end - captain.now, false));
    Reply reply;
    // The reply and the captain's items take their copies before the making is erased, as found is
    // no longer valid after that.
    reply.arr_equip = Make<MyItem>(found->item);
    reply.create_slot_num = captain.makingSlots;
    reply.id_item_create = id;
    captain.items.push_back(found->item);
    captain.makings.erase(found);
    return reply;
}

const Script doEquipCreateComplete("do_equip_create_complete.php", [](Captain& captain, const Asked& asked) {
    return Fetch<DoEquipCreateCompleteOutput>(captain, asked["id_item"].AsInt(), false);
});
const Script doEquipCreateFinish("do_equip_create_finish.php", [](Captain& captain, const Asked& asked) {
    const auto reply = Fetch<DoEquipCreateFinishOutput>(captain, asked["id_item"].AsInt(), true);
    return Totals(captain, reply);
});

const Script doAddEquipSlot("do_add_equip_slot.php", [](Captain& captain, const Asked&) {
    for (const NxEquipSlotUnLock& next : MakingSlots()) {
        // Looks for the row of the next slot: with two slots, the one numbered 3. When there is no
        // such row, the loop ends and the request is refused.
        if (next.id_slot_num != captain.makingSlots + 1) continue;
        if (CentreLevel(captain) < next.need_lv) Refuse(67, Why::LowCentre);
        PayUranium(captain, next.need_uranium);
        ++captain.makingSlots;
        auto reply = Totals<DoAddEquipSlotOutput>(captain);
        reply.arr_equip_create = TellMakings(captain);
        reply.create_slot_num = captain.makingSlots;
        return reply;
    }
    Refuse(67);
});

// Two of one grade make one of the next; a kit raises any piece but the best.
const Script doEquipMix("do_equip_mix.php", [](Captain& captain, const Asked& asked) {
    // Copies, not references: both pieces are erased from captain.items further down, while kept
    // still refers to one of them.
    const MyItem one = EquipmentOf(captain, asked["id_item_1"].AsInt()),
                 other = EquipmentOf(captain, asked["id_item_2"].AsInt());
    if (one.id_item == other.id_item) Refuse(66);
    // True when exactly one of the two is a kit. Two kits give false, but then the kept piece is
    // itself a kit and the mix is refused.
    const bool kit = (one.id_lut_item == kUpgradeKit) != (other.id_lut_item == kUpgradeKit);
    // With a kit, the other piece keeps its kind. Without one, chance decides which of the two
    // kinds lives on.
    const MyItem& kept = one.id_lut_item == kUpgradeKit || (!kit && Dice::Chance(50)) ? other : one;
    if (kept.id_lut_item == kUpgradeKit || (!kit && GradeOf(one) != GradeOf(other))) Refuse(66);
    if (kit && GradeOf(kept) == kBestGrade) Refuse(66);
    // Two pieces of grade 2 give one of grade 3. Two of the best grade give another of the best,
    // so the limit matters only there; a kit on such a piece was refused above.
    const MyItem mixed = MakeEquipment(captain, kept.id_lut_item, std::min(GradeOf(kept) + 1, kBestGrade));
    // The ids are taken out of every layout, not just the present one, or a layout applied later
    // would name a piece that no longer exists.
    for (int id : {one.id_item, other.id_item}) {
        for (Layout& layout : captain.layouts)
            for (Place& place : layout.places)
                std::erase_if(place.equips, [id](const FormationEquip& equip) { return equip.id_item == id; });
        std::erase_if(captain.items, [id](const MyItem& item) { return item.id_item == id; });
    }
    captain.items.push_back(mixed);
    DoEquipMixOutput reply;
    reply.arr_equip = Make<MyItem>(mixed);
    reply.id_item_mix = mixed.id_item;
    return reply;
});

// Two become another one: neither of them comes out again.
const Script doBpMix("do_bp_mix.php", [](Captain& captain, const Asked& asked) {
    // Starts with all blueprints and loses those that are handed in. Two of the same kind take two
    // from the stock but strike only one kind from the list.
    std::vector<int> others = Blueprints();
    for (const char* which : {"id_lut_item_1", "id_lut_item_2"}) {
        const auto row = Numbers().GetLUTItem(asked[which].AsInt());
        if (!row || row->is_bp != 1) Refuse(112);
        TakeItem(captain, row->id_lut_item, 1);
        std::erase(others, row->id_lut_item);
    }
    const int blueprint = Dice::Pick(others);
    AddItem(captain, blueprint, 1);
    DoBpMixOutput reply;
    reply.arr_equip = Make<NewMyItem>(ItemChange(blueprint, 1));
    reply.id_item_mix = blueprint;
    return reply;
});

// The first piece is a gift, already fitted to the command centre. From then on the equipment menu stays open.
const Script doEquipTuto("do_equip_tuto.php", [](Captain& captain, const Asked&) {
    constexpr int equipmentMenu = 6, slot = 1;
    const OwnPart* centre = FirstOfKind(captain, Comandcenter);
    if (!centre) Refuse(61);
    // The menu doubles as the mark that the gift was given, so repeating the request doesn't make
    // a second piece.
    if (!captain.menus.Contains(equipmentMenu)) {
        captain.menus.push_back(equipmentMenu);
        captain.items.push_back(MakeEquipment(captain, eSteel_bulletproof_pad_ver_1, 1));
        Place& place = *PlaceOf(PresentLayout(captain), centre->id);
        // Empties the slot first, so that two pieces never share it.
        std::erase_if(place.equips, [](const FormationEquip& equip) { return equip.index_order == slot; });
        place.equips.push_back({captain.items.back().id_item, slot});
    }
    DoEquipTutoOutput reply;
    // Reads the slot anew instead of using the piece just made. A repeated request is thus
    // answered with whatever is in slot 1 by then, or with no piece if it is empty.
    for (const auto& item : Fitted(captain, centre->id))
        if (item && item->equip_order == slot) reply.arr_equip = item;
    return reply;
});

}  // namespace
