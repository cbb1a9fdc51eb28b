/*
 * Builds a list of buttons that open popups with made-up content or change the language. OnStart
 * hides the pattern row, then four groups of buttons are copied from it through Add. The handlers
 * run later, on a tap, and mostly go through PopupManager; some first put sample rows into the
 * tables of WWWServer, so that the ids they use have something behind them. OnFrame passes the
 * back key on, so the manager's closing order can be tried here too.
 */
#include "popups/PopupGallery.h"

#include "battle/parts/PartsController.h"
#include "core/player/PublicFunc.h"
#include "engine/drawing/Sprite.h"
#include "engine/templates/Templates.h"
#include "engine/widgets/Input.h"
#include "game/GameManager.h"
#include "missions/BlackBoxManager.h"
#include "net/WWWServer.h"
#include "popups/PopupManager.h"
#include "popups/RewardList.h"
#include "popups/drawer/ModalPopScrollView.h"
#include "popups/story/DialogLine.h"
#include "resources/ResManager.h"
#include "shared/PartKinds.h"
#include "shared/replies/PlayerReplies.h"

template struct Registered<PopupGallery>;

namespace {

constexpr const char* kLong = "STRKEY#GUESTLOGINNOTICE";  // the longest question there is

Shared<LUTDialog> Line(int npc, const std::string& text, int emotion = 0, int location = 0, int picture = 0) {
    const auto line = MakeDialogLine(0, npc, location, text);
    line->emotion = emotion;
    line->id_pic = picture;
    return line;
}

Shared<MyItem> Item(int id, int amount, int grade = 0) { return Rewarding::Entry(id, amount, grade); }

void NameItem(int id, const char* name) {
    auto& row = WWWServer::instance()->dicLUTItem[id];
    // A row that is there already keeps its own name. The reference puts a new one straight into
    // the table.
    if (row) return;
    row = Make<LUTItem>();
    row->id_lut_item = id;
    row->name = name;
}

// Makes a bare part on a new object at each call, with just the two records that are filled in
// here.
Ref<PartsController> Part(int kind, int level, const char* name) {
    const Ref<PartsController> part = Object::Make("Part")->Add<PartsController>();
    part->dataParts = Make<Parts>();
    part->dataParts->kind_parts = kind;
    part->dataParts->level = level;
    part->generalLutParts = Make<GeneralLUTParts>();
    part->generalLutParts->name = name;
    return part;
}

// One id serves the mission, its table row and its goal alike, so that the records find each
// other. Table rows that had this id before are replaced.
void AddMission(int id, bool complete, int have, int need, const char* title, const char* goal) {
    const Ref<WWWServer> server = WWWServer::instance();
    const auto row = server->dicLUTBlackBox[id] = Make<LUTBlackBox>();
    row->id_lut_black_box = id;
    row->title = title;
    const auto goalRow = server->dicLUTBlackBoxGoal[id] = Make<LUTBlackBoxGoal>();
    goalRow->id_lut_black_box_goal = goalRow->id_lut_black_box = id;
    goalRow->goal_txt = goal;
    goalRow->need_value = need;
    const auto mission = Make<BlackBox>();
    mission->id_black_box = mission->id_lut_black_box = id;
    mission->is_complete = complete;
    // What has been done belongs to the mission, what is needed to the table: 1 of 3 is split
    // between two records.
    const auto progress = Make<BlackBoxGoal>();
    progress->id_lut_black_box_goal = id;
    progress->have_value = have;
    mission->arr_black_box_goal.push_back(progress);
    BlackBoxManager::instance()->arrBlackBox.push_back(mission);
}

}  // namespace

void PopupGallery::OnStart() {
    row->SetActive(false);
    AddMessages();
    AddStory();
    AddCelebrations();
    AddLanguages();
}

void PopupGallery::OnFrame() {
    if (Input::BackPressed()) PopupManager::instance()->OnBackPopUp();
}

void PopupGallery::Add(const std::string& name, std::function<void()> open) {
    const Ref<Object> button = Instantiate(row, buttons);
    button->name = name;
    // The copy is as inactive as its pattern, hence Hidden::Include here and the switching on at
    // the end.
    button->GetInChildren<Label>(Hidden::Include)->text = name;
    button->Get<Button>()->AddHandler(std::move(open));
    button->SetActive(true);
}

void PopupGallery::AddMessages() {
    // The handlers outlive this function, so they capture copies of the Ref.
    const Ref<PopupManager> popups = PopupManager::instance();
    Add("message", [=] { popups->OpenBasePopup(Localized("STRKEY#BLACKBOXCOMQUEST")); });
    Add("message-long", [=] { popups->OpenBasePopup(Localized(kLong)); });
    Add("message-large", [=] {
        std::string text;
        // Twelve copies with eleven gaps: the first, at i = 0, gets no blank line before it.
        for (int i = 0; i < 12; ++i) text += Concat(i ? "\n\n" : "", Localized(kLong));
        popups->OpenBaseLargePopup(Localized("STRKEY#NOTICETITLE"), text);
    });
    Add("question", [=] { popups->OpenBaseSelectPopup(Localized("STRKEY#NOTICESHOWHASTEAD"), {}, {}); });
    Add("question-price", [=] {
        // The first answer costs 1150 uranium, the second has no price.
        popups->OpenBaseSelectResPopup(Localized("STRKEY#NOTICETITLE"), Localized(kLong), "", "", 1150, 0,
                                       EResType::uranium, EResType::none, {}, {}, {});
    });
    Add("farewell", [=] {
        ResManager::instance()->spEndPopUrl = Sprites::Find("loading-4");  // in place of one from the net
        popups->OpenUrlSelectPopup("", Localized("STRKEY#EXIT#GAME"), {}, {});
    });
    Add("name", [=] { popups->OpenInputPop([](const std::string&) {}); });
    // Notices get the bare key, which NoticePopup looks up itself; the messages above are given
    // the finished text.
    Add("notice-good", [=] { popups->OpenNoticePopup("STRKEY#BLACKBOXCOMQUEST", true); });
    Add("notice-bad", [=] { popups->OpenNoticePopup("STRKEY#CANNOT#ENTERBLACKMARKET", false); });
    Add("toasts", [=] {
        // Three at once, to see how they follow each other.
        for (const char* text :
             {"The servers rest at midnight.", "Queen Ubba has won the league.", "A new season has begun."})
            popups->OpenSystemMsgPopup(text);
    });
}

void PopupGallery::AddStory() {
    const Ref<PopupManager> popups = PopupManager::instance();
    // No real answer is awaited here, so a timer closes the sign.
    Add("waiting", [this, popups] {
        popups->OpenLoadingPopup(0);
        CallLater(3, [popups] { popups->CloseLoadingPopup(); });
    });
    Add("transition", [this, popups] {
        // The opening half is started from the callback of the closing half, so it can't begin
        // before the old screen is covered. The wait in between leaves time to see the picture.
        popups->OpenEffectLoadingPopup(true, true, 0, [this, popups] {
            CallLater(2, [popups] { popups->OpenEffectLoadingPopup(false, true, 0); });
        });
    });
    Add("dialogue", [=] {
        // The numbers after the text are emotion, location and picture; those left out are 0. The
        // last line sets all three.
        popups->OpenDialogPopup(1, 1,
                                {Line(1, "STRKEY#DIALOG#1#1", 1), Line(3, "STRKEY#DIALOG#1#2", 9, 2),
                                 Line(1000, "STRKEY#DIALOG#1#3", 2, 4, 7)},
                                {}, true);
    });
    Add("dialogue-long", [=] {
        // A key stands for one whole text, so the two are looked up first and joined afterwards.
        popups->OpenDialogPopup(1, 3, {Line(5, Concat(Localized(kLong), " ", Localized(kLong)), 6, 4), Line(0, kLong)},
                                {}, true);
    });
    Add("call", [=] { popups->OpenPhonePopup(2, 1, {Line(4, "STRKEY#DIALOG#1#1", 0, 3), Line(4, kLong, 0, 3)}, {}); });
    Add("chapter", [=] { popups->OpenTypoPopup(1, 1, Localized("STRKEY#CHAPTER#1"), {}); });
    Add("video", [=] { popups->OpenVideoPlayerPopup({}); });
    Add("drawer", [] {
        // Whether a mission is complete is set by hand, not worked out from 3 of 3.
        AddMission(200, true, 3, 3, "STRKEY#BLACKBOXTITLE4", "STRKEY#GOAL#SHIP");
        AddMission(201, false, 1, 3, "STRKEY#BLACKBOXTITLE2", "STRKEY#GOAL#FIGHT");
        AddMission(90, false, 12, 50, "STRKEY#BLACKBOXTITLE3", "STRKEY#GOAL#MONSTER");
        const auto notice = Make<ServerModal>();
        notice->modal_type = notice->npc_type_1 = 1;
        notice->npc_type_2 = 4;
        notice->title = "STRKEY#NOTICETITLE";
        // Two literals can't be joined with +, so the first is made a std::string.
        notice->msg = std::string("STRKEY#LEGENDMODALCONTENTS") + "#12#3";
        notice->dt_show_end = 7300;
        const Ref<ModalPopScrollView> drawer = Object::FindAnyOf<ModalPopScrollView>();
        drawer->SetModalPopScrollViewServerOnly({notice});
        drawer->SetModalPopScrollViewQuestOnly();
    });
}

void PopupGallery::AddCelebrations() {
    const Ref<PopupManager> popups = PopupManager::instance();
    Add("built", [=] { popups->OpenLevelUpPopup(Part(ATK_vulcan, 1, "STRKEY#PARTS#VULCAN"), {}); });
    // The same popup as for the new part above, here with level 9 instead of 1.
    Add("upgraded", [=] { popups->OpenLevelUpPopup(Part(ATK_large_vulcan, 9, "STRKEY#PARTS#LARGEVULCAN"), {}); });
    Add("rewards", [=] {
        // The first pair fixes the element type for the braces after it. The names go in before
        // the popup opens, since its entries carry just id, amount and grade.
        for (const auto& [id, name] : {std::pair{18, "STRKEY#BLACKBOXTITLE4"},
                                       {705, "STRKEY#BLACKBOXTITLE2"},
                                       {44, "STRKEY#BLACKBOXTITLE3"},
                                       {905, "STRKEY#NOTICETITLE"}})
            NameItem(id, name);
        popups->OpenItemRwdPopup({Item(Goods::kFood, 12000), Item(Goods::kUranium, 150), Item(18, 2), Item(705, 1),
                                  Item(44, 3), Item(905, 1, 3)},
                                 {});
    });
    Add("reward", [=] { popups->OpenItemRwdPopup({Item(Goods::kCore, 800)}, {}); });
    Add("league", [=] { popups->OpenTierUpDownPopup(8, {}); });
    Add("package", [=] { popups->OpenBMPopup({}, {}); });
}

void PopupGallery::AddLanguages() {
    // The handler copies the number of its own turn, so "lang-22" sets 22 after the loop has gone
    // on.
    for (const int language : {10, 15, 22, 30, 36})
        Add(Concat("lang-", language), [=] { PublicFunc::instance()->SetLanguage(language); });
}
