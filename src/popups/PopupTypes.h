// What those who open popups hand over: their answers, and what uranium is spent on.
#pragma once

#include <functional>
#include <string>

#include "core/widgets/ButtonTone.h"

using BasePopupDel = std::function<void()>;
// Whether there still is something to ask about. A question whose cause has gone closes without an answer.
using QuestionCause = std::function<bool()>;
using EffectLoadingPopupDel = std::function<void()>;
using VideoPlayerPopupDel = std::function<void()>;
using DialogPopupDel = std::function<void(int id_event, int id_dialog_pack)>;
using PhonePopupDel = std::function<void(int id_event, int id_dialog_pack)>;
using TypoPopupDel = std::function<void(int id_event)>;
using LogbookNoticePopupDel = std::function<void(int idx)>;
using UIJoinPopDel = std::function<void(const std::string& userName)>;

// What the uranium of a confirmation is spent on.
enum class EUraniumBuyType {
    None,
    PartsBuild,
    PartsUpgrade,
    PartsRepair,
    BpPick = 4,
    BpBuy,
    FoodBuy,
    IronBuy,
    ResNeedPopupBuy,
    Equipfinishnow
};
