// The short notices that slide in during a battle, a column for each side: a skill was used, a part or a craft was
// destroyed. They wait in a queue, so that each side shows at most one every half second.
#pragma once

#include <deque>

#include "engine/objects/Component.h"

class BattleNotice;

enum class EBattleNoticeType { SkillUse, PartsDestroy, ItctDestroy };

struct BattleNoticeData {
    EBattleNoticeType eType = EBattleNoticeType::SkillUse;
    int val1 = 0;      // the type of the skill, or the kind of the part or craft
    int val2 = 0;      // its level
    std::string val3;  // its name, or the text key of it
    void SetBattleNoticeData(EBattleNoticeType type, int kind, int level, const std::string& name) {
        *this = {type, kind, level, name};
    }
};

class BattleNoticeManager : public Component {
public:
    Ref<Object> formParent;
    Ref<BattleNotice> myBattleNotice, yourBattleNotice;  // patterns
    float startPerX = 0.3f;                              // where the slide begins, as a share of a notice's width
    float waitSec = 0.5f, noticeMoveSec = 0.2f;

    void AddMyBattleNotice(EBattleNoticeType eType, int val1, int val2, const std::string& val3);
    void AddYourBattleNotice(EBattleNoticeType eType, int val1, int val2, const std::string& val3);
    void CheckBattleNotice();

    void OnStart() override;
    FIELDS(formParent, myBattleNotice, yourBattleNotice, startPerX, waitSec, noticeMoveSec)

private:
    struct Side {
        std::deque<BattleNoticeData> queue;
        List<Ref<BattleNotice>> panels;  // used in turn
        size_t next = 0;
        float lastShown = 0;
    };
    Side mine, enemy;
    void ShowNext(Side& side, bool bEnemy);
};
