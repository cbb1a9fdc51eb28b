#include "server/rules/Soundness.h"

#include "server/Accounts.h"
#include "server/rules/Attacks.h"
#include "server/rules/Designs.h"
#include "server/rules/Numbers.h"
#include "server/rules/Raids.h"
#include "server/rules/Repairs.h"
#include "server/rules/Rivals.h"
#include "server/rules/Ship.h"
#include "server/rules/Story.h"
#include "server/tables/Stages.h"
#include "shared/EquipKinds.h"
#include "shared/Limits.h"
#include "shared/PartKinds.h"
#include "shared/parts/PartTable.h"

namespace {

constexpr int kHighestId = 100'000'000;  // Some are multiplied by ten.
constexpr KindRange kColonyTypes{1, 3}, kCraftTypes{1, 3};
constexpr int64_t kLatestMoment = 100'000'000'000;  // in the year 5138

// A part of a level that no table knows has the highest below it.
bool HasRow(OwnPart& part) {
    if (part.level == 0) return Numbers().GetGeneralParts(part.kind, 1) != nullptr;
    while (part.level > 1 && !Numbers().GetGeneralParts(part.kind, part.level)) --part.level;
    return Numbers().GetGeneralParts(part.kind, part.level) != nullptr;
}

bool IsIdField(const std::string& name) {
    return name == "id" || name == "nextId" || name == "nextDesignId" || name.starts_with("id_");
}

// Those of real servers may be of any size. Ours begin at 1.
void LimitIds(void* record, const TypeInfo& type) {
    for (const Field& field : type.fields) {
        const FieldType& kind = *field.type;
        void* place = field.In(record);
        if (kind.type == typeid(int) && IsIdField(field.name))
            *static_cast<int*>(place) = std::clamp(*static_cast<int*>(place), -kHighestId, kHighestId);
        if (kind.kind == FieldType::Kind::Record && kind.get(place)) LimitIds(kind.get(place), kind.record());
        if (kind.kind == FieldType::Kind::List && kind.element->kind == FieldType::Kind::Record)
            for (size_t i = 0; i < kind.count(place); ++i)
                if (void* entry = kind.element->get(kind.at(place, i))) LimitIds(entry, kind.element->record());
    }
}

void MakeLayoutsSound(Captain& captain) {
    if (captain.layouts.empty()) captain.layouts.push_back({true, {}});
    captain.layout = std::clamp(captain.layout, 1, captain.layouts.Count());
    for (Layout& layout : captain.layouts)
        std::erase_if(layout.places, [&captain](const Place& place) {
            return std::ranges::count(captain.parts, place.id_parts, &OwnPart::id) == 0;
        });
}

// Whether it covers a cell that a command centre in the middle of the grid needs.
bool StandsInTheMiddle(const OwnPart& part) {
    const PartFamily &centre = PartFamilyOf(Comandcenter), *family = FindPartFamily(part.kind);
    const auto meets = [](int place, int size, int centreSize) {
        const int first = place - size / 2;
        return first < centreSize / 2 && first + size > -centreSize / 2;
    };
    return !family || (meets(part.x, family->width, centre.width) && meets(part.y, family->height, centre.height));
}

// Without a command centre she could do nothing. She gets one that is good enough for her other parts.
void ReplaceLostCentre(Captain& captain) {
    if (FirstOfKind(captain, Comandcenter)) return;
    int level = 1;
    while (const OwnPart* stored = FirstOfKind(captain, Comandcenter, false)) {
        level = std::max(level, stored->level);
        RemovePart(captain, stored->id);
    }
    for (OwnPart& part : captain.parts) {
        level = std::max(level, RowOf(part)->cc_level_limit);
        if (!part.stored && StandsInTheMiddle(part)) IntoHold(captain, part);
    }
    AddPart(captain, Comandcenter, level, 0, 0);
}

// Older games listed damage there that the ship never had.
void ForgetDamageOfDefences(Captain& captain) {
    for (BattleLog& log : captain.logs)
        if (log.my_order == static_cast<int>(Side::Defender)) log.broken_parts_user_2 = "";
}

// The Collector used to sell these as if they were of the lowest grade.
void GradeAnew(Captain& captain) {
    for (MyItem& item : captain.items)
        if (std::ranges::count(kOfBestGradeAlone, item.id_lut_item) > 0) item.grade = kBestGrade;
}

// Since then the mission may have come to ask for more.
void ShowDoneMissionsAsDone(Captain& captain) {
    for (Mission& mission : captain.missions)
        for (Progress& progress : mission.goals)
            if (mission.complete) progress.value = Numbers().dicLUTBlackBoxGoal.At(progress.goal)->need_value;
}

// Older games didn't count the bought tickets by themselves. What she has above the daily ones is bought.
void CountBoughtTickets(Guild& guild) {
    guild.boughtTickets = std::max({0, guild.boughtTickets, guild.tickets - kMostTickets});
}

// Comrades are sent into raids, and prizes are shared among all members.
void MakeGuildSound(Captain& captain) {
    const auto forgetUnknown = [&captain](Guild& guild) {
        std::erase_if(guild.applicants, [](int id) { return !Rivals::Find(id); });
        std::erase_if(guild.members, [&captain](const Comrade& member) {
            return member.id != captain.id && !Rivals::Find(member.id);
        });
    };
    forgetUnknown(captain.guild);
    std::ranges::for_each(captain.leftGuilds, forgetUnknown);
    Guild& guild = captain.guild;
    if (guild.id != 0 && std::ranges::count(guild.members, captain.id, &Comrade::id) == 0)
        guild.members.push_back({captain.id, guild.position});
    CountBoughtTickets(guild);
}

void MakeSound(Captain& captain) {
    ForgetUnknownRows(captain);
    ShowDoneMissionsAsDone(captain);
    std::erase_if(captain.parts, [](OwnPart& part) { return !HasRow(part); });
    std::erase_if(captain.colonies, [](const Colony& colony) { return !kColonyTypes.Has(colony.type); });
    std::erase_if(captain.orders, [](const CraftOrder& order) { return !kCraftTypes.Has(order.type); });
    const auto unknown = [](const MyItem& item) { return !Numbers().GetLUTItem(item.id_lut_item); };
    std::erase_if(captain.items, unknown);
    std::erase_if(captain.makings, [&unknown](const Making& making) { return unknown(making.item); });
    MakeGuildSound(captain);
    MakeLayoutsSound(captain);
    ReplaceLostCentre(captain);
    PriceRepairsOfOlderSaves(captain);
    ForgetDamageOfDefences(captain);
    GradeAnew(captain);
}

void MakeSound(Design& design) {
    design.level = std::clamp(design.level, 1, kStageCount);
    std::erase_if(design.parts, [](const EtParts& part) { return !designs::CanBeBuilt(part); });
    for (EtItct& craft : design.craft) craft.itct_num = std::clamp(craft.itct_num, 0, designs::kMostCraft);
}

// Time goes on from the device's clock where the game's own can't be right.
void MakeClocksSound(Accounts& accounts) {
    for (int64_t* moment : {&accounts.now, &accounts.deviceNow, &accounts.putBack})
        if (*moment < 0 || *moment > kLatestMoment) *moment = 0;
}

// Two players or designs of one id would be taken for each other.
void MakeNextIdsSound(Accounts& accounts) {
    const Accounts fresh;
    accounts.nextId = std::max(accounts.nextId, fresh.nextId);
    for (const Captain& captain : accounts.captains)
        accounts.nextId = std::max({accounts.nextId, captain.id + 1, captain.guild.id + 1});
    accounts.nextDesignId = std::max(accounts.nextDesignId, fresh.nextDesignId);
    for (const Design& design : accounts.designs)
        accounts.nextDesignId = std::max(accounts.nextDesignId, design.id + 1);
}

}  // namespace

void MakeSound(Accounts& accounts) {
    MakeClocksSound(accounts);
    Limits::Apply(accounts);
    LimitIds(&accounts, TypeInfo::Of<Accounts>());
    MakeNextIdsSound(accounts);
    for (Captain& captain : accounts.captains) {
        captain.now = accounts.now;
        MakeSound(captain);
    }
    for (Design& design : accounts.designs) MakeSound(design);
}
