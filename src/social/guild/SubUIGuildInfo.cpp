/*
 * Fills one card for two uses. ResetInfo draws the player's own guild from GuildManager's myGuild,
 * at once and again when the server answers; ResetInfoRank draws the guild with a given id from
 * the reply. Both begin with Prepare, which sets the buttons to a known state before any data is
 * there. Leaving and joining go through GuildManager, and their callbacks reset the guild's
 * screen.
 */
#include "social/guild/SubUIGuildInfo.h"

#include "core/Utills.h"
#include "game/GameManager.h"
#include "popups/PopupManager.h"
#include "resources/ResManager.h"
#include "social/PlayerText.h"
#include "social/guild/GuildManager.h"
#include "social/guild/GuildTexts.h"
#include "social/guild/SubUIGuildCreation.h"
#include "social/guild/UIGuild.h"

template struct Registered<SubUIGuildInfo>;

static bool PlayerIsMaster() { return GuildManager::instance()->id_guild_position == EGuildPosition::eGuildMaster; }

SubUIGuildInfo::SubUIGuildInfo() = default;

// Editing and joining start hidden in both uses, because each depends on something checked later:
// her position and myGuild for the one, whether she has a guild for the other.
void SubUIGuildInfo::Prepare(bool own) {
    txtGate->text = Localized("STRKEY#GUILDRAID#GATE");
    txtJoin->text = Localized("STRKEY#GUILDSENDJOIN");
    txtLeader->text = Localized("STRKEY#GUILD#MASTER");
    txtMemberCount->text = Localized("STRKEY#GUILDPOP");
    txtEditinfo->text = Localized("STRKEY#GUILD#EDITINFO");
    btnEditInfo->object->SetActive(false);
    btnWithdraw->object->SetActive(own);
    btnGuildJoin->object->SetActive(false);
    txtConditionGuild->object->SetActive(!own);
}

void SubUIGuildInfo::ShowCard(const NxGuildInfo& guild) {
    GuildManager::instance()->SetUIGuildInfo(imgGuildEmblem, txtGuildName, txtGuildRemark, guild);
    txtPerson->text = GuildTexts::Members(guild);
    txtMaster->text = GuildTexts::Master(guild);
    // A rank below 1 counts as none: 0 shows "-", 7 shows "7".
    txtRank->text = guild.rank < 1 ? "-" : Concat(guild.rank);
    raidPoint->text = Concat(guild.raid_point);
}

void SubUIGuildInfo::ResetInfo() {
    Prepare(true);
    ShowOwnGuild();  // Until the reply comes, and if it doesn't, the card is not that of an earlier guild or text.
    // The list of members also tells her position.
    GuildManager::instance()->GetMyGuild(IfAlive(this, [this](ReqMyGuildInfoOutput&) { ShowOwnGuild(); }),
                                         EGuildListType::eUser);
}

void SubUIGuildInfo::ShowOwnGuild() {
    // Without myGuild the card keeps what it had, but the buttons are still set below.
    if (const Shared<NxGuildInfo> guild = GuildManager::instance()->myGuild) {
        ShowCard(*guild);
        currentWave->text = Format(Localized("STRKEY#GUILDRAID#WAVE"), guild->wave);
    }
    ShowOwnButtons();
}

// Runs before and after the reply of ResetInfo, so the label and the edit button follow her
// position if the reply changes it.
void SubUIGuildInfo::ShowOwnButtons() {
    txtWidhdraw->text = Localized(PlayerIsMaster() ? "STRKEY#GUILD#DELETETITLE" : "STRKEY#GUILDWIDHDRAW");
    // The form takes its first values from myGuild, so editing is not offered before that is
    // there.
    btnEditInfo->object->SetActive(PlayerIsMaster() && GuildManager::instance()->myGuild);
    Utills::AddButtonEvent(btnWithdraw, [this] { AskToLeave(); });
    Utills::AddButtonEvent(btnEditInfo, [this] {
        object->SetActive(false);
        subuiCreation->object->SetActive(true);
        subuiCreation->ResetCreation(true);
    });
}

// There are three cases. An ordinary member is asked whether to leave. A master with others in the
// guild is refused, for instance at current_personnel 3. A master who is alone, at 1, or whose
// myGuild is not there gets the popup for deleting. Both popups lead to the same DissolutionGuild
// call.
void SubUIGuildInfo::AskToLeave() {
    const GuildManager& guild = *GuildManager::instance();
    const Ref<PopupManager> popups = PopupManager::instance();
    // Guarded twice with IfAlive, here for the server's reply and below for the popup's answer,
    // since the page can go away during either wait.
    const Action leave = [this] {
        GuildManager::instance()->DissolutionGuild(
            IfAlive(this, [] { GameManager::instance()->uiGuild->ResetUIGuild(EGuildUIPage::info); }));
    };
    if (!PlayerIsMaster())
        popups->OpenBaseSelectPopup(Format(Localized("STRKEY#GUILD#QUESTIONWITHDRAW"), PlayerText(guild.guild_name)),
                                    IfAlive(this, leave), {}, EButtonTone::Destroys);
    else if (guild.myGuild && guild.myGuild->current_personnel > 1)
        popups->OpenBasePopup(Localized("STRKEY#GUILD#ERRDELETEEXISTPERSON"));
    else
        popups->OpenDeleteGuild(Localized("STRKEY#GUILD#DELETETITLE"), Localized("STRKEY#GUILD#DELETEMSG"),
                                IfAlive(this, leave), {}, {});
}

// If the reply carries no guild, the card is left as it is, the join button stays hidden and
// `shown` does not run, so a caller must not count on being called.
void SubUIGuildInfo::ResetInfoRank(int id_guild, Action shown) {
    Prepare(false);
    const auto show = [this, shown](ReqMyGuildInfoOutput& reply) {
        const Shared<NxGuildInfo> guild = reply.arr_guild;
        if (!guild) return;
        ShowCard(*guild);
        currentWave->text = Concat(guild->wave);
        txtConditionGuild->text = GuildTexts::Condition(*guild);
        btnGuildJoin->object->SetActive(!GuildManager::instance()->IsHaveGuild());
        // The handler holds a share of the guild, which keeps it alive after the reply is gone.
        Utills::AddButtonEvent(btnGuildJoin, [this, guild] { Join(guild); });
        if (shown) shown();
    };
    GuildManager::instance()->GetGuild(id_guild, IfAlive(this, show));
}

void SubUIGuildInfo::Join(const Shared<NxGuildInfo>& guild) {
    const auto answered = [this](const Shared<NxGuildInfo>& joined) {
        // Hidden whatever the answer is. If no guild comes back, that is all that happens, and she
        // can't ask again before the next ResetInfoRank.
        btnGuildJoin->object->SetActive(false);
        if (!joined) return;
        GameManager::instance()->uiGuild->ResetUIGuild(EGuildUIPage::info);
        GuildManager::instance()->SetPartsPaintGuildEmblem();
    };
    GuildManager::instance()->JoinGuild(guild, IfAlive(this, answered));
}
