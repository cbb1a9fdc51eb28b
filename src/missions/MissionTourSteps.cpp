// Steps for a tour that follows the story. A goal is named by the end of its text key: ZETA for STRKEY#GOAL#ZETA.
//
//     listen          taps through talks, calls and celebrations, and where the hand points, until all is quiet
//     home            goes back to the home view, and listens
//     follow ZETA     taps the goal's card in the drawer, which leads to where it can be reached
//     reached ZETA    fails while a mission still asks for that goal
//     claim           goes home and takes all rewards that wait in the drawer; fails if no goal is left there
#include "engine/app/Tour.h"
#include "game/GameManager.h"
#include "game/GameTourStep.h"
#include "missions/BlackBoxManager.h"
#include "net/WWWServer.h"
#include "popups/PopupManager.h"
#include "popups/drawer/ModalPopScrollView.h"

namespace {

constexpr int kQuietLooks = 5, kMostLooks = 400, kMostStepsBack = 8;

// What is only told or shown, and the step that gets past it. Questions and complaints are left for the tour to answer.
// The back key does not work during the tutorial.
constexpr const char* kTapAnywhere = "touch 640 100";
constexpr std::pair<const char*, const char*> kInterruptions[] = {
    {"DialogPop", kTapAnywhere},
    {"LogbookNoticePop", kTapAnywhere},
    {"btnEffect", "tap btnEffect"},
    {"LevelupEff", kTapAnywhere},
    {"ItemRwdEff", kTapAnywhere},
    {"ItemCraftEff", kTapAnywhere},
    {"TierUpDownEffect", "back"},
    {"PhonePop", "back"},
    {"Pop_Blackmarket_Package", "tap Pop_Blackmarket_Package//btnExit"},
    {"AttackedAlarmPop", "back"},
    {"TypoPop", "sleep 0.5"}};

void ListenUntilQuiet(const std::string&) {
    for (int quiet = 0, looks = 0; quiet < kQuietLooks; ++looks) {
        Tour::Step("sleep 0.3");
        const auto shown = std::ranges::find_if(kInterruptions, [](const auto& one) { return Tour::Shows(one.first); });
        const bool interrupted = shown != std::end(kInterruptions);
        if (interrupted) Tour::Step(shown->second);
        const bool busy = Tour::Shows("objCantTouchImage") || PopupManager::instance()->IsShowEffectLoading() ||
                          PopupManager::HoldsScreen();
        quiet = interrupted || busy ? 0 : quiet + 1;
        if (looks > kMostLooks) throw std::runtime_error("the screen does not come free");
    }
}

void WalkHome(const std::string&) {
    Tour::Step("listen");
    for (int steps = 0; !GameManager::instance()->IsMain(); ++steps) {
        if (steps == kMostStepsBack) throw std::runtime_error("the back key does not lead home");
        Tour::Step("back");
        Tour::Step("listen");
    }
}

std::string KeyOfGoal(const std::string& goal) { return "STRKEY#GOAL#" + goal; }

ModalPopScrollView& NoticeDrawer() { return *GameManager::instance()->modalPopScrollView; }

void SlideDrawer(bool open) {
    if (NoticeDrawer().IsOpenModalPopObject() == open) return;
    Tour::Step("tap " + NoticeDrawer().object->name + "//btnArrow");
    Tour::Step("sleep 0.5");
}

struct RunningGoal {
    const LUTBlackBoxGoal* row = nullptr;
    int have = 0;
};

// The first goal of that name which is still to be reached.
RunningGoal FindGoal(const std::string& goal) {
    for (const Shared<BlackBox>& mission : BlackBoxManager::instance()->arrBlackBox)
        for (const Shared<BlackBoxGoal>& progress : mission->arr_black_box_goal) {
            const LUTBlackBoxGoal& row = *WWWServer::instance()->dicLUTBlackBoxGoal.At(progress->id_lut_black_box_goal);
            if (mission->is_complete == 0 && row.goal_txt == KeyOfGoal(goal) && progress->have_value < row.need_value)
                return {&row, progress->have_value};
        }
    return {};
}

void FollowGoal(const std::string& goal) {
    const LUTBlackBoxGoal* row = FindGoal(goal).row;
    if (!row) throw std::runtime_error("no mission asks for " + goal);
    SlideDrawer(true);
    Tour::Step("choose " + BlackBoxManager::TextOf(*row, row->goal_txt));
    Tour::Step("listen");
}

void CheckGoalReached(const std::string& goal) {
    if (const auto [row, have] = FindGoal(goal); row)
        throw std::runtime_error(Concat(goal, " stands at ", have, " of ", row->need_value));
}

// The drawer is closed afterwards, so that the whole ship can be reached.
void ClaimRewards(const std::string&) {
    Tour::Step("home");
    for (int left = NoticeDrawer().listComQuestModal.Count(); left > 0; --left) {
        SlideDrawer(true);
        Tour::Step("tap objReward");
        Tour::Step("wait ItemRwdEff");
        Tour::Step("listen");
    }
    if (NoticeDrawer().listQuestModal.empty()) throw std::runtime_error("no mission tells what to do next");
    SlideDrawer(false);
}

const bool kListenIsKnown = (Tour::Add("listen", ListenUntilQuiet), true);
const bool kHomeIsKnown = AddGameTourStep("home", WalkHome);
const bool kFollowIsKnown = AddGameTourStep("follow", FollowGoal);
const bool kReachedIsKnown = AddGameTourStep("reached", CheckGoalReached);
const bool kClaimIsKnown = AddGameTourStep("claim", ClaimRewards);

}  // namespace
