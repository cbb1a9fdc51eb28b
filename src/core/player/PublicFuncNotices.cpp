// Notices that wait for their turn; what waits already is not said twice.
#include "core/player/PublicFunc.h"

void PublicFunc::AddNoticPopMsg(NoticePopMsg notice) {
    if (std::ranges::find(listNoti, notice.msg, &NoticePopMsg::msg) == listNoti.end())
        listNoti.push_back(std::move(notice));
}

std::optional<NoticePopMsg> PublicFunc::GetNoticPopMsg() const {
    return listNoti.empty() ? std::nullopt : std::optional(listNoti.front());
}

void PublicFunc::RemoveNoticPopMsg() {
    if (!listNoti.empty()) listNoti.erase(listNoti.begin());
}
