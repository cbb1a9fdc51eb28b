// Base of the short texts that come and go by themselves: as large as their text, and faded by a clip.
#pragma once

#include "engine/widgets/Canvas.h"
#include "engine/widgets/Label.h"

class ClipPlayer;

class NoticeBanner : public Component {
public:
    static constexpr bool kOnCanvas = true;
    Ref<Label> uiTxt;
    Ref<CanvasGroup> cg;
    Ref<ClipPlayer> NoticeAnimation;
    float most = 900;  // wide; longer texts take more lines
    FIELDS(uiTxt, cg, NoticeAnimation, most)
    void Hide();

protected:
    void ShowText(const std::string& text, const char* clip);

private:
    Routine NextFrameExe(std::string clip);
};
