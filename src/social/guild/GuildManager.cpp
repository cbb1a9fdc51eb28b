/*
 * Keeps what the game knows of the player's guild in step with the replies, and lights the marks
 * that lead her to it. The id, position, emblem and name change together in SetMembership, whether
 * she founds, joins or leaves a guild or the home screen reports one. The guild's details and its
 * members arrive separately, and her own record among the members then settles her position. Marks
 * go from a tab to the home button, which is lit while either tab is. Until the game screen is
 * loaded there are no buttons to fetch, and marks are skipped.
 */
#include "social/guild/GuildManager.h"

#include "battle/parts/PartsController.h"
#include "core/widgets/UIButton.h"
#include "engine/storage/Preferences.h"
#include "game/GameManager.h"
#include "game/home/UIMainPanel.h"
#include "game/home/UIMainSideBtn.h"
#include "net/WWWServer.h"
#include "popups/PopupManager.h"
#include "resources/ResManager.h"
#include "shared/PartKinds.h"
#include "shared/replies/PlayerReplies.h"
#include "ship/PartsManager.h"
#include "ship/ShipData.h"
#include "social/PlayerText.h"
#include "social/chat/ChatController.h"
#include "social/guild/GuildTexts.h"
#include "social/guild/UIGuild.h"

template struct Registered<GuildManager>;

namespace {

constexpr const char* LASTGUILDKEY = "LASTGUILDKEY";

// The player's id is part of the key, so two accounts on one device remember their guilds apart:
// id 42 gives "LASTGUILDKEY42".
std::string LastGuildKey() { return Concat(LASTGUILDKEY, WWWServer::instance()->id_user); }

// None while the game screen is not loaded.
Ref<UIGuild> GuildScreen() { return GameManager::IsCreate() ? GameManager::instance()->uiGuild : Ref<UIGuild>(); }

// The mark's own state is the only record of it, so a button that is not there counts as unmarked.
bool HasNewMark(const Ref<UIButton>& button) { return button && button->newMark && button->newMark->Active(); }

void SetNewMark(const Ref<UIButton>& button, bool shown) {
    if (button && button->newMark) button->newMark->SetActive(shown);
}

}  // namespace

bool GuildManager::IsLeader() const {
    return id_guild_position == EGuildPosition::eGuildMaster || id_guild_position == EGuildPosition::eGuildSubMaster;
}

Shared<NxGuildUserInfo> GuildManager::OwnRecord() const {
    for (const Shared<NxGuildUserInfo>& member : myGuildUser)
        if (member->id_user == WWWServer::instance()->id_user) return member;
    return {};
}

bool GuildManager::IsAuthority(EGuildPosition needed) {
    // Among those who have a position, the smaller number is the higher rank.
    const Shared<NxGuildUserInfo> own = OwnRecord();
    // The lower bound keeps out positions numbered below the master's, which would otherwise pass
    // as a higher rank. With `needed` at eGuildSubMaster, the master and a sub-master pass. Rights
    // come from her record among the members, so before that list has come she is refused.
    if (myGuild && own && own->id_guild_position >= EGuildPosition::eGuildMaster && own->id_guild_position <= needed)
        return true;
    PopupManager::instance()->OpenNoticePopup(Localized("STRKEY_NOHAVE_PERMISSION"), false);
    return false;
}

void GuildManager::SetMembership(int id, EGuildPosition position, int emblem, int color, const std::string& name) {
    if (id != id_guild) {  // What she was in another guild gives her no rights here, and its waves are not ours.
        myGuildUser.clear();
        selectRaidWave = nullptr;
    }
    // JoinGuild stores the new guild before it comes here. Comparing the guild's own id lets that
    // one stay and drops only one that belongs elsewhere.
    if (myGuild && myGuild->id_guild != id) myGuild = nullptr;
    id_guild = id;
    id_guild_position = position;
    guild_emblem = emblem;
    emblem_color = color;
    guild_name = name;
}

// The membership is taken over first, because IsLeader, IsHaveGuild and ReqServerInfo below all
// read it.
bool GuildManager::CheckGuildAccept(const ReqSubHomeOutput& reply) {
    SetMembership(reply.id_guild, static_cast<EGuildPosition>(reply.id_guild_position), reply.guild_emblem,
                  reply.emblem_color, reply.guild_name);
    SetPartsPaintGuildEmblem();
    if (const Ref<UIGuild> screen = GuildScreen()) {
        screen->Init();
        if (const Ref<ChatController> chat = GameManager::instance()->uiMainSideBtn->chatController)
            chat->OfferGuildTab();
    }
    if (IsLeader()) {
        // Runs once ReqServerInfo has stored the applicants. They are marked on the feed's tab,
        // which is what `false` selects.
        const auto mark = [this](ReqMyGuildInfoOutput& applicants) {
            if (applicants.arr_list.empty()) SetMiddleHideNewMark(false);
            else SetMiddleShowNewMark(false);
            if (GuildScreen()) GameManager::instance()->CheckNewMark();
        };
        ReqServerInfo(0, mark, EGuildListType::eAccept);
        return false;
    }
    // The last guild is remembered on the device, so the news comes once. With 0 stored and guild
    // 7 in the reply, 7 is stored and the result is true; the next reply with 7 gives false.
    // JoinGuild stores the id itself when she is let in at once, so that guild is not news here.
    if (!IsHaveGuild() || id_guild == GetLastGuildId()) return false;
    SetLastGuildId(id_guild);
    CheckShowNewMark();
    return true;
}

void GuildManager::SetGuildInfoCreateGuild(const NxGuildInfo& guild) {
    SetMembership(guild.id_guild, EGuildPosition::eGuildMaster, guild.guild_emblem, guild.emblem_color,
                  guild.guild_name);
}

void GuildManager::SetGuildInfoJoinGuild(const NxGuildInfo& guild) {
    SetMembership(guild.id_guild, EGuildPosition::eGuildNomal, guild.guild_emblem, guild.emblem_color,
                  guild.guild_name);
}

// The position set from the name is a stopgap. SetMyGuildUser overwrites it as soon as her own
// record is among the members.
void GuildManager::SetMyGuild(Shared<NxGuildInfo> guild) {
    myGuild = std::move(guild);
    if (!myGuild) id_guild_position = EGuildPosition::eGuildNomal;
    // Two captains can have one name, so it counts only until the list of members has come.
    else if (!OwnRecord() && myGuild->name == WWWServer::instance()->GetUserName())
        id_guild_position = EGuildPosition::eGuildMaster;
}

void GuildManager::SetMyGuildUser(const Users& members) {
    myGuildUser = members;
    const Shared<NxGuildUserInfo> own = OwnRecord();
    // A list without her leaves the position as it was.
    if (!own) return;
    own->name = WWWServer::instance()->GetUserName();  // The server has no name in her language for one who chose none.
    id_guild_position = own->id_guild_position;
}

// Later pages are added at the end, so they must be asked for in order, and a page above 0 that
// comes twice is listed twice.
void GuildManager::SetMyGuildLog(const Users& entries, int page) {
    if (page == 0) myGuildLog.clear();
    myGuildLog.insert(myGuildLog.end(), entries.begin(), entries.end());
}

void GuildManager::DeleteGuild() {
    myGuild = nullptr;
    SetMembership(0, EGuildPosition::eGuildNomal, 0, 0, "");
    SetPartsPaintGuildEmblem();
}

// 0 stands for no guild seen yet, and it can't be mistaken for one because a guild's id is above
// 0.
int GuildManager::GetLastGuildId() const { return Preferences::GetInt(LastGuildKey(), 0); }

void GuildManager::SetLastGuildId(int id) {
    Preferences::SetInt(LastGuildKey(), id);
    Preferences::Save();
}

void GuildManager::GetGuildEmblem(Ref<Image> image, int emblem, int color) {
    image->sprite = ResManager::instance()->GetGuildEmblem(emblem);
    // An image without a picture would draw its colour as a square.
    image->colour = image->sprite ? ResManager::instance()->GetGuildEmblemColor(color) : Colour::White;
}

void GuildManager::SetUIGuildInfo(Ref<Image> emblem, Ref<Label> name, Ref<Label> remark, const NxGuildInfo& guild) {
    if (emblem) GetGuildEmblem(emblem, guild.guild_emblem, guild.emblem_color);
    if (name) name->text = Format("Lv.{0} {1}", guild.guild_level, PlayerText(guild.guild_name));
    if (remark) remark->text = GuildTexts::Remark(guild);
}

// Does nothing before the game screen and her ship exist. The search ends at the first part of the
// kind GUILD_PARTS01.
void GuildManager::SetPartsPaintGuildEmblem() {
    if (!GameManager::IsCreate() || !PartsManager::instance()->myShip) return;
    for (PartsController& part : PartsManager::instance()->myShip->AllParts())
        if (part.kind_parts == GUILD_PARTS01) return part.ChangeGuildMark();
}

// The button is looked up on first use and then kept. While the game screen is missing the
// reference stays empty, and the next call tries again.
Ref<UIButton> GuildManager::GetBtnMainGuild() {
    if (!btnMainGuild && GuildScreen())
        btnMainGuild = GameManager::instance()->uiMain->m_btn_guild->object->Get<UIButton>();
    return btnMainGuild;
}

Ref<UIButton> GuildManager::Tab(bool battle) {
    // A reference to the member, so that the tab found below is kept for later calls.
    Ref<UIButton>& tab = battle ? btnMiddleBattle : btnMiddleFeed;
    if (!tab && GuildScreen()) tab = GuildScreen()->TabOf(battle ? EGuildUIPage::battle : EGuildUIPage::feed);
    return tab;
}

void GuildManager::SetMiddleShowNewMark(bool battle) {
    SetNewMark(Tab(battle), true);
    CheckShowNewMark();
}

void GuildManager::SetMiddleHideNewMark(bool battle) {
    SetNewMark(Tab(battle), false);
    CheckShowNewMark();
}

// Both tabs are asked each time, so hiding the feed's mark leaves the home button lit while the
// raid tab still has one.
void GuildManager::CheckShowNewMark() {
    SetNewMark(GetBtnMainGuild(), HasNewMark(Tab(false)) || HasNewMark(Tab(true)));
}

void GuildManager::SetRaidReward(int count) {
    is_raid_reward = count;
    CheckRaidReward();
}

// The count outlives the buttons' absence, so calling this again once they exist brings the mark
// into line with it.
void GuildManager::CheckRaidReward() {
    if (is_raid_reward < 1) SetMiddleHideNewMark(true);
    else SetMiddleShowNewMark(true);
}

// With two rewards waiting, claiming one leaves 1 and the mark stays; claiming the next leaves 0
// and hides it.
void GuildManager::GetRaidReward() { SetRaidReward(is_raid_reward - 1); }

std::string GuildManager::GetSelectWavename(const Sprite*& crewIcon, bool withLevel) {
    // With no raid selected a default record stands in, so the lines below need no null checks.
    const NxRaidInfo boss = selectRaidInfo ? *selectRaidInfo : NxRaidInfo{};
    const Ref<ResManager> resources = ResManager::instance();
    const std::string name = Localized(boss.name);
    // Set before the first return, so the caller gets the icon, or null, even when it asks for the
    // name alone.
    crewIcon = resources->GetCrewTypeIcon(boss.npc_type);
    if (!withLevel) return name;
    // For a boss of level 30 the text is "Lv.30 [type] name" with an icon and "Lv.30 name" without
    // one.
    if (!crewIcon) return Concat("Lv.", boss.level, " ", name);
    return Concat("Lv.", boss.level, " [", resources->GetNpcTypeName(boss.npc_type), "] ", name);
}
