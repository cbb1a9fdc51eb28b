// Who made the game, on a roll that closes by itself.
#pragma once

#include "core/widgets/UIBase.h"
#include "engine/widgets/Widgets.h"

class UICredits : public UIBase {
public:
    Ref<Rect> rectTxts;
    Ref<Button> btnBg;
    float scrollSpeed = 10;  // units a second

    void Init();
    void StartMoveScroll();
    void OpenPopAnimation(Action action) override;
    void ClosePopAnimation(Action action) override;
    FIELDS(rectTxts, btnBg, scrollSpeed)

private:
    Routine MoveScroll();
};
