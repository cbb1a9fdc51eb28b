// The right side of the logbook: the chosen mission, mail or battle. Each tab has a pane of its own, with only the
// widgets for its kind of entry.
#pragma once

#include "core/Action.h"
#include "engine/widgets/Widgets.h"

class BlackBoxRwdUI;
class SubUIColonyBattle;
class SubUICommonBattle;
class UIComment;
class UIGoalText;
struct BattleLog;
struct BlackBox;
struct Mail;
struct ReqPvPOutput;

// UILogBook holds one pane per tab and calls the setter that matches the tab. The pane keeps its
// entry by shared pointer, so changes made to that entry elsewhere show here.
class UIListLogBook : public Component {
public:
    static constexpr bool kOnCanvas = true;
    using MailBoxDel = std::function<void(Action collected)>;

    Ref<Label> title;
    OptionalRef<Label> txtDescript, txtCollectReward, txtProgress2, txtScript;
    OptionalRef<Image> imgPic, imgProgress;
    OptionalRef<BlackBoxRwdUI> blackBoxRwdUI;
    OptionalRef<Button> btnCollect, btnRevenge;
    OptionalRef<Object> objAcquiredSet;
    List<OptionalRef<UIGoalText>> uiGoalText;
    OptionalRef<SubUICommonBattle> subUICommonbattle;
    OptionalRef<SubUIColonyBattle> subUIColonybattle;
    List<OptionalRef<UIComment>> uiComment;
    Shared<Mail> selectMail;

    void SetBlackBox(const Shared<BlackBox>& box, Action collect);
    // The callback sends the claim to the server. The Action handed to it runs after the reply has
    // been worked into UILogBook's lists, and is left out when the claim is refused.
    void SetMailBox(const Shared<Mail>& mail, MailBoxDel collect);
    void SetBattleLog(const Shared<BattleLog>& log);
    void OnClickMailRwd(Action collected);
    // Called about once a second while the battle tab is current, even before its first page has
    // come, so it can run with no battle set.
    void SetCommentTime();
    void OnRevenge();

    FIELDS(title, txtDescript, txtCollectReward, txtProgress2, txtScript, imgPic, imgProgress, blackBoxRwdUI,
           btnCollect, btnRevenge, objAcquiredSet, uiGoalText, subUICommonbattle, subUIColonybattle, uiComment)

private:
    enum class Reward { NotYet, Ready, Collected, Expired };

    Shared<BattleLog> battleLog;
    MailBoxDel selectDel;

    void ShowReward(Reward state);
    void SetComment();
};
