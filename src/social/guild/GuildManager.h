// The player's membership in a guild: her position, the lists that the server sent last, the marks that call her to the
// guild's screen, and what the pages of a raid share. The guild's screens send their requests through it, so that it
// stays in step with the replies. A `refused` hears of every request that was sent and did not succeed.
#pragma once

#include "core/Action.h"
#include "core/MonoSingleton.h"
#include "net/Requests.h"
#include "shared/replies/GuildReplies.h"

struct ReqSubHomeOutput;

class Image;
class Label;
class Sprite;
class UIButton;

class GuildManager : public MonoSingleton<GuildManager> {
public:
    using Users = List<Shared<NxGuildUserInfo>>;
    using Guilds = List<Shared<NxGuildInfo>>;

    Shared<NxGuildInfo> myGuild;  // none until a request has answered
    Users myGuildUser, myGuildJudgeUser, myGuildLog;
    int id_guild = 0;  // below 1: none
    EGuildPosition id_guild_position = EGuildPosition::eGuildNomal;
    int guild_emblem = 0, emblem_color = 0;
    std::string guild_name;

    // Membership
    bool IsHaveGuild() const { return id_guild > 0; }
    bool IsLeader() const;  // master or sub-master: those who decide about applicants
    // Whether the player's record among the members ranks at least as high. If not, she is told so.
    bool IsAuthority(EGuildPosition needed);
    // Takes over what the home screen's reply says. True when a member who leads nobody is first seen in a new guild.
    bool CheckGuildAccept(const ReqSubHomeOutput& reply);
    void SetGuildInfoCreateGuild(const NxGuildInfo& guild);
    void SetGuildInfoJoinGuild(const NxGuildInfo& guild);
    void SetMyGuild(Shared<NxGuildInfo> guild);
    void SetMyGuildUser(const Users& members);
    void SetMyAcceptUser(const Users& applicants) { myGuildJudgeUser = applicants; }
    void SetMyGuildLog(const Users& entries, int page);  // page 0 begins anew
    const Users& GetGuildUser() const { return myGuildUser; }
    void DeleteGuild();
    int GetLastGuildId() const;
    void SetLastGuildId(int id);

    // Showing a guild
    void GetGuildEmblem(Ref<Image> image, int emblem, int color);
    void GetMyGuildEmblem(Ref<Image> image) { GetGuildEmblem(image, guild_emblem, emblem_color); }
    // Fills those of the three that are given.
    void SetUIGuildInfo(Ref<Image> emblem, Ref<Label> name, Ref<Label> remark, const NxGuildInfo& guild);
    // Repaints the part of the player's ship that carries the emblem.
    void SetPartsPaintGuildEmblem();

    // The marks on the tab of raids (`battle`) and of the feed, and on the home screen's button, which follows them
    Ref<UIButton> GetBtnMainGuild();
    void SetMiddleShowNewMark(bool battle);
    void SetMiddleHideNewMark(bool battle);
    void CheckShowNewMark();

    // Raids
    Shared<NxRaidWave> selectRaidWave;  // on the raid page
    Shared<NxRaidInfo> selectRaidInfo;
    Shared<ReqRaidMonsterOutput> selectRaidMonsterOutput;
    bool bRaidBattle = false;  // a fight of a raid is being started or fought
    int is_raid_reward = 0;    // how many wait to be claimed
    int raidTicket = 0;
    int nPreHp = -1;  // what the boss had left when the player last looked, in percent
    int SelectedWaveId() const { return selectRaidWave ? selectRaidWave->id_wave : 0; }
    std::string GetSelectWavename(const Sprite*& crewIcon, bool withLevel);
    void SetRaidReward(int count);
    void CheckRaidReward();
    void GetRaidReward();  // one was claimed

    // Founding, joining and leaving
    void CreateGuild(const std::string& name, const std::string& remark, int emblem, int color,
                     EGuildAcceptType accept_type, int condition_level, bool edit, std::function<void(int id)> done,
                     Refused refused = {});
    void CheckGuildName(const std::string& name, std::function<void(bool free)> done, Refused refused);
    void DissolutionGuild(Action done);  // the master dissolves, anybody else withdraws
    void FindGuild(const std::string& name, std::function<void(const Guilds&)> done, Refused refused = {});
    void RecommandGuild(std::function<void(const Guilds&)> done, Refused refused = {});
    // `done` gets the guild when the player is in, and none when she has applied.
    void JoinGuild(Shared<NxGuildInfo> guild, std::function<void(Shared<NxGuildInfo>)> done);

    // Reading. Without a guild the first two send nothing and never answer.
    void ReqServerInfo(int page, Reply<ReqMyGuildInfoOutput> done, EGuildListType type, Refused refused = {});
    void GetMyGuild(Reply<ReqMyGuildInfoOutput> done, EGuildListType type, Refused refused = {}) {
        ReqServerInfo(0, done, type, refused);
    }
    void GetGuild(int idGuild, Reply<ReqMyGuildInfoOutput> done);

    // Leading
    void DoGuildAccept(int id_accept_user, bool answer, int cc_level, std::function<void(bool)> done,
                       Refused refused = {});
    void DoChangeGuildUserPosition(const List<int>& users, EGuildPosition position, EMandateType type, Action done);
    void DoDeleteGuildUser(const List<int>& users, Action done);

    // Nothing calls these at present.
    bool IsGuildMastere() { return IsAuthority(EGuildPosition::eGuildMaster); }
    const Users& GetGuildJudgeUser() const { return myGuildJudgeUser; }
    void GetAcceptUser(std::function<void(const List<Shared<NxGuildAcceptUser>>&)> done);
    void DoChangeGuildName(const std::string& name, Action done);
    void DoChangeGuildMsg(const std::string& remark, Action done);

private:
    Ref<UIButton> btnMainGuild, btnMiddleFeed, btnMiddleBattle;

    Shared<NxGuildUserInfo> OwnRecord() const;
    void SetMembership(int id, EGuildPosition position, int emblem, int color, const std::string& name);
    Ref<UIButton> Tab(bool battle);
    void ChangeText(EGuildChangeType type, Text NxGuildInfo::*field, const std::string& text, Action done);
};
