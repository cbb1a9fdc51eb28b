// The right side of the map's target view: the target's totals and its interceptors. A guild raid uses it too, with
// bars and the boss's buffs.
#pragma once

#include "engine/widgets/Label.h"
#include "map/TargetInfo.h"

class ScrollViewGuildBattleBuff;
class ScrollViewItem;
struct NxRaidBuff;

class SubUISectorSideInfoRight : public Component {
public:
    static constexpr bool kOnCanvas = true;
    // Red is the hull, green the shield or a colony's production, orange the firepower.
    Ref<Rect> rectRed, rectGreen, rectOrange;
    Ref<Label> txtRedTitle, txtRed, txtGreenTitle, txtGreen, txtOrangeTitle, txtOrange;
    Ref<Image> imgGreenIcon;
    std::array<Vec2, 3> v3listPos{{{-149.9f, 251.1f}, {-149.9f, 212.1f}, {-149.9f, 173.1f}}};  // From the top row down.
    Ref<Label> txtInItctscript;
    Ref<Object> objNoItct;
    Ref<Rect> rectItctScroll;
    Ref<ScrollViewItem> scrollItem;
    OptionalRef<Image> imgHp, imgSp, imgDps;
    OptionalRef<Label> txtBuff;
    List<Ref<ScrollViewGuildBattleBuff>> listbuff;

    // The three values from top to bottom, as texts.
    void SetRightInfo(EBattleType type, const std::string& value1, const std::string& value2, const std::string& value3,
                      const List<Shared<ItctYou>>& list, bool bhavehangar);
    void SetRaidInfo(EBattleType type, int hp, int maxhp, int sp, int maxsp, int dps, int maxdps,
                     const List<Shared<NxRaidBuff>>& listBuff, const List<Shared<ItctYou>>& list, bool bhavehangar);
    void CreateBatchedScrollview(const List<Shared<ItctYou>>& list, bool bhavehangar);
    void CreateBuffScrollview(const List<Shared<NxRaidBuff>>& buff);

    SubUISectorSideInfoRight();
    FIELDS(rectRed, rectGreen, rectOrange, txtRedTitle, txtRed, txtGreenTitle, txtGreen, txtOrangeTitle, txtOrange,
           imgGreenIcon, txtInItctscript, objNoItct, rectItctScroll, scrollItem, imgHp, imgSp, imgDps, txtBuff)
};
