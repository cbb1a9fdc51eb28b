/*
 * Fills and animates one card of the notice drawer. The three fillers, for a server notice, a goal
 * and a reward, begin with ResetModal, so that a reused card carries nothing over, and bring
 * title, text and background together in SetModalPop. A notice also starts a routine that rewrites
 * its time each second. HideModal sends the card away through CoDeleteModal. The fields
 * serverModal and isLeaving outlast the routines, which lets OnEnable start them again after the
 * card was hidden.
 */
#include "popups/drawer/Modalpop.h"

#include "core/TimeTexts.h"
#include "core/Utills.h"
#include "engine/basics/Numbers.h"
#include "engine/basics/Split.h"
#include "game/GameManager.h"
#include "missions/BlackBoxManager.h"
#include "missions/CBMoveToPlace.h"
#include "net/WWWServer.h"
#include "resources/Pictures.h"
#include "resources/ResManager.h"
#include "shared/replies/PlayerReplies.h"

template struct Registered<Modalpop>;

static constexpr float kCardSlideSeconds = 0.3f, kCardShrinkSeconds = 0.2f;
static constexpr float kLine = 22;
static constexpr int kSectorMap = 5;  // where goals lead that have no card of their own
static constexpr int kMissionBackground = 1;

namespace {

// Two goals have no text.
std::string GoalText(const std::string& key, const LUTBlackBoxGoal& goal = {}) {
    const bool isSilent = key.ends_with("#BLACKBOXGOLETITLE76") || key.ends_with("#BLACKBOXGOLETITLE77");
    return isSilent ? "" : BlackBoxManager::TextOf(goal, key);
}

// Goals of the world quests, which all players share: coloured titles, and the time that is left.
bool IsWorldGoal(int id) { return id >= 84 && id <= 168; }
bool HasWorldTime(int id) { return id >= 84 && id <= 169; }

std::string Progress(const std::string& text, int have, int need) { return Format("{0} ({1}/{2})", text, have, need); }

// Returns a copy, and a default row for an unknown id, so callers can read its fields without a
// check.
template <class Row>
Row RowOf(const OrderedMap<int, Shared<Row>>& table, int id) {
    const auto* row = table.Find(id);
    return row ? **row : Row();
}

// Goals that follow each other stand on one card, done ones in grey.
std::string ChainedGoals(const std::string& ids) {
    std::string lines;
    int done = 0, count = 0;
    // Takes ids such as "95#96" and skips empty pieces. If only the first goal is done, the
    // heading ends in (1/2) and the first of the two lines below it is grey.
    for (const std::string& id : Split(ids, '#', Pieces::Filled)) {
        const LUTBlackBoxGoal goal = RowOf(WWWServer::instance()->dicLUTBlackBoxGoal, std::atoi(id.c_str()));
        const int have = BlackBoxManager::instance()->GetBlackBoxHaveValue(goal.id_lut_black_box_goal);
        const bool isDone = have >= goal.need_value;
        const std::string line = " - " + Progress(GoalText(goal.goal_txt, goal), have, goal.need_value);
        lines += "\n" + (isDone ? Concat("<color=#808080ff>", line, "</color>") : line);
        done += isDone;
        ++count;
    }
    return Progress(Localized("STRKEY#MODALCOMPLETECOUNT"), done, count) + lines;
}

}  // namespace

void Modalpop::SetModalPop(const std::string& title, const std::string& content, int id_bg) {
    text1->text = Localized(title);
    SetContentsText(content);
    const Sprite* background = PictureAt(spriteBgs, id_bg);
    // An id without a picture falls back to the first background, so spriteBgs must not be empty.
    imgBg->sprite = background ? background : spriteBgs[0];
    // Adds a handler to the button; ResetModal must have removed the old ones, or a reused card
    // would react more than once.
    Utills::AddButtonEvent(btnClick, [this] { ClickPop(); });
}

void Modalpop::ShowTime(const std::string& time) {
    txtTime->text = time;
    txtTime->object->SetActive(!time.empty());
}

void Modalpop::ShowNpcs(int first, int second) {
    objVsNpc->SetActive(first != 0 || second != 0);
    ShowPicture(*imgVsNpc1, first > 0 ? PictureAt(spriteNpcMark, first) : nullptr);
    ShowPicture(*imgVsNpc2, second > 0 ? PictureAt(spriteNpcMark, second) : nullptr);
}

// Sets the text and makes the label as high as it needs, by its line ends or by its wrapped
// height, whichever gives more lines. Three lines give 22 * 3 - 1 = 65.
void Modalpop::SetContentsText(const std::string& text) {
    text2->text = text;
    Rect& rect = *text2->object->rect;
    const int lines = static_cast<int>(std::count(text.begin(), text.end(), '\n')) + 1;
    const int wrapped = RoundToInt(text2->HeightAt(rect.Width()) / kLine);
    rect.size.y = kLine * static_cast<float>(std::max(lines, wrapped)) - 1;
}

void Modalpop::SetServerModalPop(Shared<ServerModal> modal) {
    // Has to come before the record is stored, because it clears serverModal.
    ResetModal();
    serverModal = modal;
    if (modal->modal_type != 1 && modal->modal_type != 2) return object->SetActive(false);  // it has nothing to say
    // A fight against a legend names two numbers behind its key.
    const std::vector<std::string> parts = Split(modal->msg, '#');
    // The message reads like "STRKEY#LEGENDMODALCONTENTS#7#2": the first two pieces are joined
    // again to the key, and the other two fill its placeholders. With fewer than four pieces it is
    // treated as a plain text.
    const bool isLegend = modal->msg.find("STRKEY#LEGENDMODALCONTENTS") != modal->msg.npos && parts.size() >= 4;
    SetModalPop(modal->title,
                isLegend ? Format(Localized(parts[0] + "#" + parts[1]), parts[2], parts[3]) : GoalText(modal->msg),
                modal->id_bg);
    imgIcon->sprite = isLegend ? spIconBattle : spIconQuest;
    ShowNpcs(modal->npc_type_1, modal->npc_type_2);
    ShowRemainingTime();
    UpdateTimeServerModalPop();
}

void Modalpop::UpdateTimeServerModalPop() { RestartRoutine(&Modalpop::UpdateTimeCor); }

// Its routines ended when a panel hid the drawer: the countdown and the removal go on from where they were.
void Modalpop::OnEnable() {
    if (serverModal) UpdateTimeServerModalPop();
    if (isLeaving) StartRoutine(&Modalpop::CoDeleteModal);
}

void Modalpop::ShowRemainingTime() { ShowTime(TimeLeftText(serverModal->GetModalRemainTime())); }

Routine Modalpop::UpdateTimeCor() {
    // Ends by itself once the card no longer holds a notice.
    while (serverModal) {
        ShowRemainingTime();
        co_await Seconds{1};
    }
}

// Shows one goal, or a whole chain of goals, with its progress. A row in dicLUTModal decides text,
// background and where a tap leads; without one the goal's own text is used and a tap leads to the
// sector map.
void Modalpop::SetQuestModalPop(Shared<QuestModal> modal) {
    ResetModal();
    questModal = modal;
    const Ref<WWWServer> tables = WWWServer::instance();
    const int id = modal->id_lut_modal;
    const LUTBlackBoxGoal goal = RowOf(tables->dicLUTBlackBoxGoal, id);
    std::string title, text = goal.goal_txt;
    int background = kMissionBackground;
    moveLocation = kSectorMap;
    if (const auto* card = tables->dicLUTModal.Find(id)) {
        const bool ownTitle = (*card)->title == "STRKEY#MODALTITLE103" || (*card)->title == "STRKEY#MODALTITLE95";
        // The mission's title is preferred. The card's own is used for the two titles named above,
        // and where the mission has none.
        if (!ownTitle) title = RowOf(tables->dicLUTBlackBox, goal.id_lut_black_box).title;
        if (title.empty()) title = (*card)->title;
        text = (*card)->msg;
        background = (*card)->id_bg;
        moveLocation = (*card)->move_location;
    } else {
        title = RowOf(tables->dicLUTBlackBox, modal->id_lut_black_box).title;
    }
    const int have = BlackBoxManager::instance()->GetBlackBoxHaveValue(id);
    // A text with a key, or an empty one, belongs to a single goal; anything else is read as a
    // list of goal ids.
    const bool isOneGoal = text.find("STRKEY") != text.npos || text.empty();
    SetModalPop(title, isOneGoal ? Progress(GoalText(text, goal), have, goal.need_value) : ChainedGoals(text),
                background);
    text1->colour = IsWorldGoal(id) ? colWorld : colQuest;
    // Written once per filling; the routine that counts down serves only server notices.
    if (HasWorldTime(id)) ShowTime(TimeLeftText(tables->GetWorldQuestTime()));
}

void Modalpop::SetCompleteQuestModal(const CompleteQuestModal& modal, std::function<void()> take) {
    ResetModal();
    objReward->SetActive(true);
    const Ref<WWWServer> tables = WWWServer::instance();
    const BlackBox& mission = *modal.blackbox;
    std::string goals;
    for (const auto& each : mission.arr_black_box_goal) {
        const int id = each->id_lut_black_box_goal;
        const LUTBlackBoxGoal goal = RowOf(tables->dicLUTBlackBoxGoal, id);
        const std::string text = GoalText(goal.goal_txt, goal);
        // Goals without a text leave no empty line.
        if (!text.empty()) goals += (goals.empty() ? "" : "\n") + text;
        // The last goal decides the title's colour.
        text1->colour = IsWorldGoal(id) ? colWorld : colQuest;
    }
    SetModalPop(RowOf(tables->dicLUTBlackBox, mission.id_lut_black_box).title, goals, kMissionBackground);
    // Joins the handler from SetModalPop, which does nothing here because ClickPop needs a
    // questModal.
    Utills::AddButtonEvent(btnClick, std::move(take));
}

// Reacts only on a goal's card that leads somewhere and is not sliding out, and only if no other
// move is under way.
void Modalpop::ClickPop() {
    if (bAnimation || !questModal || moveLocation == 0) return;
    const Ref<CBMoveToPlace> mover = GameManager::instance()->cbMoveToPlace;
    if (mover && !mover->bMovingUi) mover->MoveToQuestPlace(moveLocation, {}, questModal);
}

void Modalpop::ResetModal() {
    serverModal = nullptr;
    questModal = nullptr;
    moveLocation = 0;
    StopRoutine(&Modalpop::UpdateTimeCor);
    // The routines are stopped before ForcedOpenModal puts the card back, or a running removal
    // would go on moving it.
    StopRoutine(&Modalpop::CoDeleteModal);
    btnClick->RemoveHandlers();
    text1->text.clear();
    text1->colour = colQuest;
    SetContentsText("");
    ShowTime("");
    ShowNpcs(0, 0);
    objReward->SetActive(false);
    imgIcon->sprite = spIconQuest;
    ForcedOpenModal();
}

void Modalpop::ForcedOpenModal() {
    rectT->object->SetLocalScale(1);
    rectMove->at.x = 0;
    bAnimation = isLeaving = false;
}

void Modalpop::HideModal() {
    isLeaving = true;
    // A card that isn't shown has no slide to play and is put away at once.
    if (object->Shown()) StartRoutine(&Modalpop::CoDeleteModal);
    else EndDelete();
}

void Modalpop::EndDelete() {
    // Hidden first, so that its return to full size and place isn't seen.
    object->SetActive(false);
    ForcedOpenModal();
}

Routine Modalpop::CoDeleteModal() {
    co_await FixedStep{};
    bAnimation = true;
    // Starts from where the card is, so a removal resumed by OnEnable doesn't jump back.
    const float start = rectMove->at.x;
    for (float passed = FixedStep::kLength; passed <= kCardSlideSeconds; passed += FixedStep::kLength) {
        rectMove->at.x = Round(Lerp(start, goneX, passed / kCardSlideSeconds));
        co_await FixedStep{};
    }
    rectMove->at.x = Round(goneX);
    bAnimation = false;
    for (float passed = FixedStep::kLength; passed <= kCardShrinkSeconds; passed += FixedStep::kLength) {
        // Only the height shrinks: after 0.1 of the 0.2 seconds it is at half.
        rectT->object->SetLocalScale(Vec3(1, 1 - Clamp01(passed / kCardShrinkSeconds), 1));
        co_await FixedStep{};
    }
    EndDelete();
}
