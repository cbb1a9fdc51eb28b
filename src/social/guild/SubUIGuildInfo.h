// The card of a guild. The guild's screen shows the player's own, which she can edit or leave from here; the ranking
// has a copy for any other, which she can join from there.
#pragma once

#include "core/Action.h"
#include "engine/widgets/Widgets.h"
#include "net/Requests.h"

class SubUIGuildCreation;
struct NxGuildInfo;

class SubUIGuildInfo : public Component {
public:
    static constexpr bool kOnCanvas = true;
    Ref<Image> imgGuildEmblem;
    Ref<Label> txtGuildName, txtGuildRemark, txtPerson, txtMaster;
    Ref<Button> btnWithdraw, btnEditInfo;
    Ref<Label> txtWidhdraw, txtEditinfo;
    OptionalRef<SubUIGuildCreation> subuiCreation;  // for editing; the ranking's copy has none
    Ref<Label> txtRank, currentWave, raidPoint;
    Ref<Button> btnGuildJoin;
    Ref<Label> txtConditionGuild;
    Ref<Label> txtGate, txtJoin, txtLeader, txtMemberCount;

    SubUIGuildInfo();
    void ResetInfo();
    // `shown` runs once the card is filled.
    void ResetInfoRank(int id_guild, Action shown);
    FIELDS(imgGuildEmblem, txtGuildName, txtGuildRemark, txtPerson, txtMaster, btnWithdraw, btnEditInfo, txtWidhdraw,
           txtEditinfo, subuiCreation, txtRank, currentWave, raidPoint, btnGuildJoin, txtConditionGuild, txtGate,
           txtJoin, txtLeader, txtMemberCount)

private:
    void Prepare(bool own);
    void ShowCard(const NxGuildInfo& guild);
    void ShowOwnGuild();
    void ShowOwnButtons();
    void AskToLeave();
    void Join(const Shared<NxGuildInfo>& guild);
};
