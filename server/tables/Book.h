// All tables as records, while they are being written. Each topic fills its part. They name texts by their keys; the
// words stand in the language files, assets/Txt.
#pragma once

#include "shared/Materials.h"
#include "shared/tables/ItemRecords.h"
#include "shared/tables/PartRecords.h"
#include "shared/tables/StoryRecords.h"

struct Book {
    std::vector<LUTParts> parts;
    std::vector<LUTAtkParts> atkParts;
    std::vector<LUTCCParts> ccParts;
    std::vector<LUTItctPdParts> itctPdParts;
    std::vector<LUTItctStrgParts> itctStrgParts;
    std::vector<LUTItctStudyParts> itctStudyParts;
    std::vector<LUTPdParts> pdParts;
    std::vector<LUTSkillParts> skillParts;
    std::vector<LUTGuildParts> guildParts;
    std::vector<LUTSPT> spt;
    std::vector<PartsNumLimit> partsNumLimit;
    std::vector<LUTItct> itct;
    std::vector<LUTMissile> missile;
    std::vector<LUTItem> item;
    std::vector<LUTBpSet> bpSet;
    std::vector<LUTResShop> resShop;
    std::vector<LUTItemMix> itemMix;
    std::vector<LUTEquip> equip;
    std::vector<LUTQuest> quest;
    std::vector<LUTEvent> event;
    std::vector<LUTBlackBox> blackBox;
    std::vector<LUTBlackBoxGoal> blackBoxGoal;
    std::vector<LUTRumor> rumor;
    std::vector<LUTDialog> dialog;
    std::vector<LUTModal> modal;
    std::vector<LUTArrest> arrest;
    std::vector<LUTArrestAccRwd> arrestAccRwd;
    std::vector<LUTRank> rank;
    std::vector<LUTRankRwd> rankRwd;
    std::vector<LUTAttendNewbie> attendNewbie;
    std::vector<LUTAttendMonthly> attendMonthly;
    std::vector<LUTLevelup> levelup;
    std::vector<LUTStay> stay;
    std::vector<LUTAd> ad;

    // The set of items that a building step uses up; equal sets are one row.
    int Uses(const std::vector<std::pair<int, int>>& itemsAndNumbers);
};

void WriteParts(Book& book);
void WriteCraft(Book& book);
void WriteItems(Book& book);
void WriteStory(Book& book);
void WriteRewards(Book& book);
