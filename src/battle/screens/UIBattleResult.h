// The result screen of a battle: who won, what it cost the ship, and what it brought. All of it is booked before.
#pragma once

#include "engine/widgets/Widgets.h"

class ScrollViewItem;
class UIAnimationController;
class UIBattleResultRaid;
struct MyItem;

class UIBattleResult : public Component {
public:
    static constexpr bool kOnCanvas = true;
    Ref<Image> m_txt_gameresult_img;
    Ref<Rect> rectBrokenContents, rectRewardContents;
    Ref<ScrollViewItem> itemBroken, itemReward;  // patterns
    Ref<Button> btnResult, btnShowBattleSituation;
    Ref<Label> textResult, txtNoReward, txtYouGot;
    OptionalRef<Label> textResult2, txtBonus;
    Ref<UIAnimationController> uianimationctrl;
    Ref<Object> objDamaged, objBattleInfo;  // the heading after a colony battle, or the totals after any other
    Ref<Label> txtDurability, txtDamage, txtDamaged, txtRecovery;
    OptionalRef<Object> objNormar;  // the rewards, whose place a raid's report takes
    OptionalRef<UIBattleResultRaid> objRaid;

    bool bColonyBattle = false, bWin = false;
    bool bOpenBattleSituation = false, bResultAnimationPlay = false;
    std::string reslutAniname;
    int64_t totalfood = 0, totaliron = 0, lasttotalfood = 0, lasttotaliron = 0;  // with and without the league's bonus

    void Init();
    void ShowRaidView(bool raid);
    void SetBattelResult(bool win, int type);
    // Food and iron come without their bonus.
    void SetReward(int64_t food, int64_t iron, int64_t core, const List<Shared<MyItem>>& item, int bonusfood,
                   int bonusiron, int medal);
    void ShowNoRoom(int64_t food, int64_t iron);  // what of them was lost because the stores are full
    void PlayResultAnimation(bool baddcore);
    void SkipResultAnimation();  // on to the clip's next whole second
    void CheckAnimation();       // the back key: it leaves once the clip is over
    void AddBonus() { StartRoutine(&UIBattleResult::BonusAnimaition); }
    Routine BonusAnimaition();  // counts food and iron up by their bonus

    void OnFrame() override;
    FIELDS(m_txt_gameresult_img, rectBrokenContents, rectRewardContents, itemBroken, itemReward, btnResult,
           btnShowBattleSituation, textResult, txtNoReward, txtYouGot, textResult2, txtBonus, uianimationctrl,
           objDamaged, objBattleInfo, txtDurability, txtDamage, txtDamaged, txtRecovery, objNormar, objRaid)
    OPERATIONS(AddBonus)

private:
    void OpenSituation();
    // Gives the average durability of the built parts before and after the battle.
    void CreateBrokenScrollview(float& pre, float& post);
    void ShowColonyCraft();
    void CreateGetItemScrollview(const List<Shared<MyItem>>& rewards);
};
