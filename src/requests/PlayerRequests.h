// The player as a whole: the basic record, the home screen, the ship's parts, time spent and changes of profile.
#pragma once

#include "net/Requests.h"

struct DoChangePaointingOutput;
struct GetSupportOutput;
struct ReqBasicOutput;
struct ReqHomeOneOutput;
struct ReqSkillPartsOutput;
struct ReqSubHomeOutput;

enum class ECHANGEINFO { language_code = 1, nation_flag = 2, parts_name = 114 };

class PlayerRequests : protected Requests {
public:
    // The basic record, the inventory, interceptors and saved formations; `done` hears once all are in place.
    void ReqBasic(Reply<ReqBasicOutput> done, Refused refused = {});
    void ReqHomeOne(Reply<ReqHomeOneOutput> done, Refused refused = {});
    // The rest of the home screen: guild, league, notices.
    void ReqSubHome(Reply<ReqSubHomeOutput> done, Refused refused = {});

    // A refusal is told to those alone who take the change back.
    void DoChangeInfo(ECHANGEINFO type, const std::string& value, bool is_uranium, Reply<BaseOutput> done = {},
                      Refused refused = {});
    void DoChangePartsName(int id_parts, const std::string& value, Reply<BaseOutput> done, Refused refused = {});
    void DoChangePainting(int id_lut_item, Reply<DoChangePaointingOutput> done, Refused refused = {});
    // A refused name is explained in a message, and `done` hears of it once the player has closed that.
    void DoNicknameChange(const std::string& nickname, Reply<BaseOutput> done, Refused refused = {});

    void ReqSkillParts(int id_parts, Reply<ReqSkillPartsOutput> done, Refused refused = {});
    void DoChangeUseSkill(int id_parts, bool bOn, Reply<BaseOutput> done, Refused refused = {});

    // Tools of the QA server: progress of the world quest.
    void GetSupportWQ(Reply<GetSupportOutput> done, Refused refused = {});
    void SetSupportWQ(int wq_id, int wq_have_value, std::function<void()> action);

    // Whether the session still counts; a lost one leads to a new login.
    void DoSesCheck(Reply<BaseOutput> done, Refused refused = {});
};
