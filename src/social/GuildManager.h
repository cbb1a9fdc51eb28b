// The player's guild.
#pragma once

#include "core/MonoSingleton.h"

struct NxRaidWave;
struct NxRaidInfo;
struct ReqRaidMonsterOutput;
struct ReqSubHomeOutput;

class Image;
class Sprite;
class UIButton;

class GuildManager : public MonoSingleton<GuildManager> {
public:
    int id_guild = 0, raidTicket = 0;
    int guild_emblem = 0, emblem_color = 0;
    Shared<NxRaidWave> selectRaidWave;  // on the raid page
    Shared<NxRaidInfo> selectRaidInfo;
    Shared<ReqRaidMonsterOutput> selectRaidMonsterOutput;
    std::string GetSelectWavename(const Sprite*& /*crewIcon*/, bool /*withLevel*/) { return {}; }
    bool bRaidBattle = false;  // a fight of a raid is being started or fought
    void DeleteGuild();
    // Takes over what the home screen's reply says about the player's membership.
    void CheckGuildAccept(const ReqSubHomeOutput& reply);
    // Takes the mark off the guild screen's tab of raids, or of news.
    void SetMiddleHideNewMark(bool battle);

    int nPreHp = -1;  // what the raid's boss had left before the last battle
    bool bRaidReward = false;
    void SetRaidReward(bool waits) { bRaidReward = waits; }
    Ref<UIButton> GetBtnMainGuild();
    void GetGuildEmblem(Ref<Image> image, int emblem, int color);
};
