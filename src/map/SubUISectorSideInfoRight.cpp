/*
 * Shows the strength of a target in three coloured rows, with its interceptors listed below.
 * SetRightInfo serves ships and colonies, which order the rows differently. SetRaidInfo fills the
 * bars, hands its numbers on to SetRightInfo as texts, and then deals the boss's buffs to two rows
 * of cells.
 */
#include "map/SubUISectorSideInfoRight.h"

#include "cells/ScrollViewItem.h"
#include "core/Caption.h"
#include "core/Utills.h"
#include "engine/templates/Templates.h"
#include "resources/ResManager.h"
#include "shared/replies/GuildReplies.h"
#include "social/raid/ScrollViewGuildBattleBuff.h"

template struct Registered<SubUISectorSideInfoRight>;

namespace {

constexpr int kBuffsInGroup = 4, kBuffGroups = 2;  // Types 1 to 4 fill the first row of cells, 5 to 8 the second.

// The share of the maximum: 300 of 1200 fills a quarter. The bars are optional, so a panel without
// them is passed over.
void FillRaidBar(const OptionalRef<Image>& bar, int value, int most) {
    if (bar) bar->fill = InverseLerp(0, static_cast<float>(most), static_cast<float>(value));
}

}  // namespace

// Defaulted here because the header only declares the cell classes by name.
SubUISectorSideInfoRight::SubUISectorSideInfoRight() = default;

void SubUISectorSideInfoRight::SetRightInfo(EBattleType type, const std::string& value1, const std::string& value2,
                                            const std::string& value3, const List<Shared<ItctYou>>& list,
                                            bool bhavehangar) {
    const bool colony = type == EBattleType::eCln;
    txtInItctscript->text = Caption(colony ? "STRKEY#SECTOR#DETAIL#COLONY#DEPLOYED" : "STRKEY#SECTOR#DETAIL#INITECT");
    txtRedTitle->text = Localized(colony ? "STRKEY#SECTOR#DETAIL#COLONY#HP" : "STRKEY#SECTOR#DETAIL#HP");
    // The values come in the order of the rows. A colony has its production on top and its hull
    // second, others the hull first and the shield second, so text and position must switch
    // together.
    txtRed->text = colony ? value2 : value1;
    rectRed->at = v3listPos[colony ? 1 : 0];
    txtGreenTitle->text = Localized(colony ? "STRKEY#SECTOR#DETAIL#COLONY#PRODUCT" : "STRKEY#SECTOR#DETAIL#SP");
    txtGreen->text = colony ? value1 : value2;
    imgGreenIcon->sprite = Sprites::Find(colony ? "flat-factory" : "flat-shield");
    rectGreen->at = v3listPos[colony ? 0 : 1];
    txtOrangeTitle->text = Localized(colony ? "STRKEY#SECTOR#DETAIL#COLONY#DPS" : "STRKEY#SECTOR#DETAIL#DPS");
    txtOrange->text = value3;
    rectOrange->at = v3listPos[2];
    CreateBatchedScrollview(list, bhavehangar);
}

void SubUISectorSideInfoRight::SetRaidInfo(EBattleType type, int hp, int maxhp, int sp, int maxsp, int dps, int maxdps,
                                           const List<Shared<NxRaidBuff>>& listBuff, const List<Shared<ItctYou>>& list,
                                           bool bhavehangar) {
    FillRaidBar(imgHp, hp, maxhp);
    FillRaidBar(imgSp, sp, maxsp);
    FillRaidBar(imgDps, dps, maxdps);
    // Hull, shield, firepower is the order for ships; with the colony type the first two would
    // change places.
    SetRightInfo(type, Utills::GetComma1000(hp), Utills::GetComma1000(sp), Utills::GetComma1000(dps), list,
                 bhavehangar);
    if (txtBuff) txtBuff->text = Localized("STRKEY#GUILDRAID#BUFF");
    CreateBuffScrollview(listBuff);
}

void SubUISectorSideInfoRight::CreateBatchedScrollview(const List<Shared<ItctYou>>& list, bool bhavehangar) {
    List<Shared<ItctYou>> groups;
    // Without a hangar no group is taken, even if the list has some, and the note about missing
    // interceptors appears.
    for (const Shared<ItctYou>& group : list)
        if (bhavehangar && group) groups.push_back(group);
    FillRows(scrollItem, groups,
             [](ScrollViewItem& cell, const Shared<ItctYou>& group) { cell.SetSectorBatched(group); });
    objNoItct->SetActive(groups.empty());
}

void SubUISectorSideInfoRight::CreateBuffScrollview(const List<Shared<NxRaidBuff>>& buff) {
    // Hidden cells are needed too, because a buff's place is an index into all of them.
    listbuff = object->GetAllInChildren<ScrollViewGuildBattleBuff>(Hidden::Include);
    for (const Ref<ScrollViewGuildBattleBuff>& cell : listbuff) cell->SetUsed(false);
    std::array<int, kBuffGroups> filled{};
    for (const Shared<NxRaidBuff>& each : buff) {
        if (!each || each->type < 1 || each->type > kBuffsInGroup * kBuffGroups) continue;
        // Buffs fill their row in order of arrival. If type 6 comes before type 5, it takes cell 4
        // and type 5 takes cell 5. A fifth buff of one row is dropped, so it can't run into the
        // next.
        const int group = (each->type - 1) / kBuffsInGroup, place = filled[static_cast<size_t>(group)]++;
        const int cell = group * kBuffsInGroup + place;
        if (place < kBuffsInGroup && cell < listbuff.Count()) listbuff[cell]->SetItem(each->type, each->percent, {});
    }
    // Only after all buffs are dealt is it known which cells stayed unused.
    for (const Ref<ScrollViewGuildBattleBuff>& cell : listbuff) cell->CheckUsed();
}
