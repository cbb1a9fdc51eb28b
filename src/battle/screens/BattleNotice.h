// One notice of a battle. It slides in from its side's edge, stays for two seconds, and waits beyond the edge for its
// next turn.
#pragma once

#include "battle/screens/BattleNoticeManager.h"
#include "engine/widgets/Widgets.h"

class BattleNotice : public Component {
public:
    static constexpr bool kOnCanvas = true;
    Ref<Image> imageIcon, imageIconX;  // the second crosses the first out
    Ref<Label> text1, text2;           // level and name, and what has happened
    Ref<Image> imgHpbg;                // the plate of `textBroken`
    Ref<Label> textBroken;
    BattleNoticeData data;
    Vec2 resetPos{0};

    void SetBattleNotice(const BattleNoticeData& notice, bool bEnemy, float startPerX, float moveTime);
    void ThisDelete() { object->rect->at = resetPos; }
    FIELDS(imageIcon, imageIconX, text1, text2, imgHpbg, textBroken)

private:
    Routine ShowNotice(float startX, float moveTime);
};
