/*
 * Runs the testers' panel, whose buttons and sliders are bound only for a super user. Quests go
 * round in a circle: RequestQuests fetches them, SetQuestinfo fills the dropdown and remembers the
 * running one, ChangeQuest or ChangeProgress sends a change, and the answer to that fetches them
 * again. The buff sliders write straight into members of PartsManager. Story scenes are chains of
 * callbacks, each step begun by the one before.
 */
#include "tools/SuperUserManager.h"

#include <span>

#include "core/IfAlive.h"
#include "core/PublicVar.h"
#include "core/Utills.h"
#include "core/player/PublicFunc.h"
#include "engine/basics/ReadNumber.h"
#include "game/GameManager.h"
#include "game/Revenge.h"
#include "map/UISector.h"
#include "missions/ClientEventManager.h"
#include "net/WWWServer.h"
#include "popups/PopupManager.h"
#include "resources/ResManager.h"
#include "shared/replies/PlayerReplies.h"
#include "ship/PartsManager.h"
#include "social/guild/GuildManager.h"
#include "tools/CheatSliderInput.h"

template struct Registered<SuperUserManager>;

namespace {

constexpr int kEquipMenuTalk = 126, kTalkBeforeUniverse = 56, kTalkAfterUniverse = 58;
constexpr int kBlackMarketArrives = 1, kUniverseOpens = 9;  // client events
constexpr const char* kCloseEverything = "모든 팝업 및 화면을 종료 후 테스트 부탁드립니다.";
// Accepts any arguments, so it fits callbacks of different shapes.
constexpr auto kIgnoreAnswer = [](auto&&...) {};

// Ties a row of the panel to the member of PartsManager that it edits. The percentage is only
// shown at the start and not written to the member.
struct BuffRow {
    size_t row;
    float PartsManager::*value;
    int percentAtStart = 0;
};
// The numbers are places in the panel's list of rows, so that list needs at least 8 entries. Row 3
// is left out, as it holds the scale, which is set for the enemy alone.
constexpr BuffRow kMyBuffRows[] = {{0, &PartsManager::fMyRaidBuffHP},     {1, &PartsManager::fMyRaidBuffSP},
                                   {2, &PartsManager::fMyRaidBuffDPS},    {4, &PartsManager::fMyRaidRegiPhysical},
                                   {5, &PartsManager::fMyRaidRegiEnergy}, {7, &PartsManager::fMyRaidRegiSingle},
                                   {6, &PartsManager::fMyRaidRegiMulti}};
// The scale starts at 100 per cent, a factor of 1, while the other rows start at 0.
constexpr BuffRow kEnemyBuffRows[] = {{0, &PartsManager::fEmRaidBuffHP},       {1, &PartsManager::fEmRaidBuffSP},
                                      {2, &PartsManager::fEmRaidBuffDPS},      {3, &PartsManager::fEnemyShipScale, 100},
                                      {4, &PartsManager::fEmRaidRegiPhysical}, {5, &PartsManager::fEmRaidRegiEnergy},
                                      {7, &PartsManager::fEmRaidRegiSingle},   {6, &PartsManager::fEmRaidRegiMulti}};

void BindBuffRows(const List<Ref<CheatSliderInput>>& rows, std::span<const BuffRow> buffs,
                  Shared<ShipData> PartsManager::*side) {
    for (const BuffRow& buff : buffs) {
        // Captures by copy, since the callback lives on in the row after this loop has ended.
        const auto write = [buff, side](float value) {
            PartsManager& ships = *PartsManager::instance();
            ships.*buff.value = value;
            // The value is stored even when that side has no ship. InitRegi comes after the write,
            // so that it can work with the new value.
            if (const Shared<ShipData>& ship = ships.*side) ship->InitRegi();
        };
        rows.at(buff.row)->SetItem(write, buff.percentAtStart);
    }
}

void ToggleShown(Object& object) { object.SetActive(!object.Active()); }

void ToggleBuffBox(Object& box, const List<Ref<CheatSliderInput>>& rows, std::span<const BuffRow> buffs) {
    ToggleShown(box);
    // Refills the rows from the stored values at each toggle, also when the box closes; a stored
    // 0.25 shows as 25.
    for (const BuffRow& buff : buffs) rows.at(buff.row)->SetValue(*PartsManager::instance().*buff.value);
}

// Returns nothing for text that can't be read, so that callers can tell a typed 0 from a mistake.
std::optional<int> TypedWholeNumber(std::string_view text) {
    int number = 0;
    if (!ReadNumber(text, number)) return {};
    return number;
}

void WarnTester(const std::string& text) { PopupManager::instance()->OpenNoticePopup(text, false); }

// A dialogue that the tables lack is skipped.
void PlayTestDialogue(int pack, const DialogPopupDel& closed) {
    // For a pack that isn't found, `closed` is called at once, so a chain such as
    // PlayUniverseScene still goes on.
    const auto* lines = WWWServer::instance()->dicLUTDialog.Find(pack);
    if (lines) PopupManager::instance()->OpenDialogPopup(0, 1, *lines, closed, true);
    else closed(0, 1);
}

// The panel stays on the screen during a battle, whose buttons a scene or an advert would cover for good.
Handler OutsideBattle(Action play) {
    // Asks about the battle at each press, not when the button is bound.
    return [play] {
        if (!PublicFunc::instance()->IsBattleIng()) return play();
        PopupManager::instance()->OpenNoticePopup(kCloseEverything, false, {}, true);  // Others wait for its end.
    };
}

void PlayEquipMenuScene() {
    const Ref<GameManager> game = GameManager::instance();
    if (!game->IsMain()) return WarnTester(kCloseEverything);
    PlayTestDialogue(kEquipMenuTalk, IfAlive(game.Get(), &GameManager::SetShowEquipMenuButton));
}

// It ends by showing the home screen's buttons, whatever panel is open.
void PlayMarketScene() {
    if (!GameManager::instance()->IsMain()) return WarnTester(kCloseEverything);
    ClientEventManager::instance()->StartClientEvent(0, kBlackMarketArrives, kIgnoreAnswer);
}

void PlayUniverseScene() {
    const Ref<GameManager> game = GameManager::instance();
    if (!game->IsOpen(game->uiSector)) return WarnTester("섹터에서 테스트 부탁드립니다.");
    // Dialogue, client event and second dialogue are nested, so each waits for the callback of the
    // one before.
    PlayTestDialogue(kTalkBeforeUniverse, [](int, int) {
        ClientEventManager::instance()->StartClientEvent(0, kUniverseOpens, [](int) {
            PlayTestDialogue(kTalkAfterUniverse, kIgnoreAnswer);
            // The event has just opened its touch guide, which takes all touches until it is followed.
            PopupManager::instance()->DialogPopupLastDepthSetting();
        });
    });
}

}  // namespace

void SuperUserManager::OnStart() {
    dropdown->onChange = [this](int index) { OnValueChanged(index); };
    // SetQuestinfo shows the present progress in this label, which leaves the input itself empty
    // until the tester types.
    txtinputfieldplacehold = inputfield->placeholder;
    btnCheat->object->SetActive(PublicVar::bSuperUser);
    btnShowQuest->object->SetActive(false);
    btnFunc1->object->SetActive(false);
    objbox->SetActive(false);
    // The lines above run for everybody, because the panel's entry buttons must be hidden from
    // other players too.
    if (!PublicVar::bSuperUser) return;
    BindButtons();
    BindBuffRows(mebuff, kMyBuffRows, &PartsManager::myShip);
    BindBuffRows(embuff, kEnemyBuffRows, &PartsManager::enemyShip);
}

void SuperUserManager::BindButtons() {
    Utills::AddButtonEvent(btnCheat, [this] { ToggleEntryButtons(); });
    // Asks for the quests at each press, also at the one that closes the box.
    Utills::AddButtonEvent(btnShowQuest, [this] {
        ToggleShown(*objbox);
        RequestQuests();
    });
    Utills::AddButtonEvent(btnForcedBattle, [this] { ForceBattle(); });
    Utills::AddButtonEvent(btnLogOut, [] { WWWServer::instance()->LogOut(); });
    Utills::AddButtonEvent(btnFunc1, OutsideBattle([] { GameManager::instance()->OpenHasteAd(true); }));
    Utills::AddButtonEvent(btnFunc2, OutsideBattle(PlayEquipMenuScene));
    Utills::AddButtonEvent(btnFunc3, OutsideBattle(PlayUniverseScene));
    Utills::AddButtonEvent(btnFunc4, [] { GameManager::instance()->OpenNickName(); });
    Utills::AddButtonEvent(btnFunc5, OutsideBattle(PlayMarketScene));
    Utills::AddButtonEvent(btnFunc8, [this] { id_guild = 0; });
    Utills::AddButtonEvent(btnFunc9, [] { GuildManager::instance()->DissolutionGuild(kIgnoreAnswer); });
    Utills::AddButtonEvent(btnFunc10, [] { GuildManager::instance()->RecommandGuild(kIgnoreAnswer); });
    Utills::AddButtonEvent(btnFunc11,
                           [this] { GuildManager::instance()->FindGuild(inputGuildName->text, kIgnoreAnswer); });
    Utills::AddButtonEvent(btnFunc12, [] {});  // a spare button
    Utills::AddButtonEvent(btnFunc13, [this] { ToggleBuffBox(*objBuffMe, mebuff, kMyBuffRows); });
    Utills::AddButtonEvent(btnFunc14, [this] { ToggleBuffBox(*objBuffEm, embuff, kEnemyBuffRows); });
}

void SuperUserManager::ToggleEntryButtons() {
    ToggleShown(*btnShowQuest->object);
    ToggleShown(*btnFunc1->object);
    // Without its button the box could not be closed, so it goes away together with it.
    if (!btnShowQuest->object->Active()) objbox->SetActive(false);
}

void SuperUserManager::RequestQuests() {
    WWWServer::instance()->GetSupportWQ(IfAlive(this, &SuperUserManager::SetQuestinfo));
}

// Runs after each change as well as at the first request, so it clears the old options and names
// before it fills them.
void SuperUserManager::SetQuestinfo(GetSupportOutput& reply) {
    dropdown->Clear();
    questNames.clear();
    inputfield->Set("");
    nowQuestid = kNoQuest;
    for (const Shared<WorldQuestEntry>& quest : reply.arrWQ) {
        // Empty entries get no option, so an option's index may differ from the quest's place in
        // the reply. QuestOfOption therefore reads the id from the option's text.
        if (!quest) continue;
        questNames[quest->id] = quest->name.starts_with("STRKEY#") ? Localized(quest->name) : quest->name;
        dropdown->Add(Concat(quest->id, ":", questNames[quest->id]));
    }
    for (int index = 0; reply.wq_id > 0 && index < dropdown->options.Count(); ++index)
        if (QuestOfOption(index) == reply.wq_id) dropdown->Choose(index);

    // Two zeros mean that no quest is running. nowQuestid then stays at kNoQuest, and picking a
    // quest counts as a change.
    if (reply.have_value != 0 || reply.need_value != 0) {
        nowQuestid = reply.wq_id;
        // Uses find so that a running quest missing from the list is shown by its number and adds
        // no empty name.
        const auto name = questNames.find(nowQuestid);
        nowQuest->text = Concat("진행중인 퀘스트 : <color=red>",
                                name != questNames.end() ? name->second : Concat(nowQuestid), "</color>");
        txtinputfieldplacehold->text = Concat(reply.have_value);
        nowQuestMaxCount->text = Concat("/ ", reply.need_value);
        Utills::AddButtonEvent(btnChangeProgress, [this] { ChangeProgress(); });
    } else {
        nowQuest->text = "진행중인 퀘스트가 없습니다.";
    }
    Utills::AddButtonEvent(btnChangeQuest, [this] { ChangeQuest(); });
}

int SuperUserManager::QuestOfOption(int index) const {
    const std::string& option = dropdown->options.at(static_cast<size_t>(index));
    // `12:Name` gives 12; an option that doesn't begin with a number gives 0.
    return TypedWholeNumber(option.substr(0, option.find(':'))).value_or(0);
}

// Picking the quest that already runs turns the button off, as ChangeQuest would send nothing for
// it.
void SuperUserManager::OnValueChanged(int index) { btnChangeQuest->interactable = QuestOfOption(index) != nowQuestid; }

void SuperUserManager::ChangeProgress() {
    // An empty field is the normal state and shows the progress as placeholder, so it brings no
    // warning.
    if (inputfield->text.empty()) return;
    if (const std::optional<int> progress = TypedWholeNumber(inputfield->text)) SendQuest(nowQuestid, *progress);
    else WarnTester("숫자만 입력해주세요.");
}

void SuperUserManager::ChangeQuest() {
    if (dropdown->options.empty()) return;
    // A newly chosen quest starts with a progress of 0.
    if (const int quest = QuestOfOption(GetValue()); quest != nowQuestid) SendQuest(quest, 0);
}

// The game hears of its quests when it logs in.
void SuperUserManager::SendQuest(int quest, int progress) {
    // The new request waits for the server's answer, so that the panel shows the state after the
    // change.
    WWWServer::instance()->SetSupportWQ(quest, progress, IfAlive(this, [this] {
                                            RequestQuests();
                                            WWWServer::instance()->ReLogin();
                                        }));
}

void SuperUserManager::ForceBattle() {
    const std::optional<int> user = TypedWholeNumber(inputUserId->text);
    if (!user) return PopupManager::instance()->OpenNoticePopup("유효하지않는 유저 아이디 입니다.", false, {}, true);
    // The id is checked first, so a wrong one is reported even during a battle, while a good one
    // is then ignored without a message.
    if (PublicFunc::instance()->IsBattleIng()) return;  // The panel stays on the screen during a battle.
    // Both fields are set before the request, so they are in place when the reply reaches
    // TakeRevengeOn.
    PublicFunc::instance()->revenge_id = 0;
    PublicFunc::instance()->revenge_user = *user;
    // The reply comes after this method has returned, so the lambda keeps its own copy of the id.
    WWWServer::instance()->ReqPvPRevenge(*user, IfAlive(this, [user = *user](ReqPvPOutput& target) {
        TakeRevengeOn(target, user, "공격가능한 파츠가 없습니다.");
    }));
}
