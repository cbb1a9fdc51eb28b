#include "popups/NoticeBanner.h"

#include "engine/templates/ClipPlayer.h"

static constexpr float kBannerRim = 40;  // of the plate around its text, both sides together

void NoticeBanner::ShowText(const std::string& text, const char* clip) {
    uiTxt->text = text;
    cg->alpha = 0;
    RestartRoutine(&NoticeBanner::NextFrameExe, std::string(clip));
}

// One that has just been opened would start its clip at the end of the frame.
void NoticeBanner::Hide() {
    StopRoutine(&NoticeBanner::NextFrameExe);
    NoticeAnimation->Stop();
    cg->alpha = 0;
}

Routine NoticeBanner::NextFrameExe(std::string clip) {
    co_await FrameEnd{};
    const float width = std::min(uiTxt->PreferredWidth(), most);
    object->rect->size = Vec2(width, uiTxt->HeightAt(width)) + kBannerRim;
    NoticeAnimation->Play(clip);
}
