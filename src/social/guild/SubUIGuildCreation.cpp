/*
 * Runs one form that serves both to found a guild and to edit it. ResetCreation fills every widget
 * for one of the two modes. Editing goes straight to Send under the present name, while founding
 * passes through TextMeshUpdated, which checks the name here and with the server, and AskToFound,
 * which checks the uranium and asks for a confirmation. The three fields nameCheck, bOkGuildName
 * and tempGuildName carry the result of the name check from one step to the other.
 */
#include "social/guild/SubUIGuildCreation.h"

#include "core/Utills.h"
#include "core/player/PublicFunc.h"
#include "engine/basics/Letters.h"
#include "game/GameManager.h"
#include "net/WWWServer.h"
#include "popups/PopupManager.h"
#include "resources/ResManager.h"
#include "shared/PartKinds.h"
#include "shared/PlainText.h"
#include "shared/replies/PlayerReplies.h"
#include "social/PlayerText.h"
#include "social/guild/GuildManager.h"
#include "social/guild/SubUIGuildEmblemSelect.h"
#include "social/guild/UIGuild.h"

template struct Registered<SubUIGuildCreation>;

namespace {

constexpr size_t kShortestGuildName = 2, kLongestGuildName = 16;
constexpr int kLowestJoinLevel = 5;  // what the first entry of the drop-down stands for

// The key of what is wrong with a name; none for a good one.
const char* FaultOfGuildName(std::string name) {
    // The limits count letters as ToLetters splits them, not bytes, and both ends are allowed: 2
    // and 16 letters pass, 1 and 17 fail. A name of a fitting length that is all blank fails too.
    const size_t letters = ToLetters(name).size();
    if (letters < kShortestGuildName || letters > kLongestGuildName || IsBlank(name)) return "STRKEY#GUILD#ERRNAME";
    return ResManager::instance()->GetCheckFuckCharactor(name) ? "STRKEY#ERR#CONTAINSWORDSCANTENTER" : nullptr;
}

}  // namespace

SubUIGuildCreation::SubUIGuildCreation() = default;

void SubUIGuildCreation::ResetCreation(bool edit) {
    const GuildManager& guild = *GuildManager::instance();
    const NxBasic& player = *WWWServer::instance()->nx_basic;
    // When founding, or when myGuild is not there, a default NxGuildInfo supplies the remark,
    // level and way of joining.
    const NxGuildInfo before = edit && guild.myGuild ? *guild.myGuild : NxGuildInfo{};
    inputGuildName->object->SetActive(!edit);
    objUranium->SetActive(!edit);
    txtGuildName->object->SetActive(edit);
    txtConfirm->object->SetActive(edit);
    txtConfirm->text = Localized("STRKEY#JOIN#COMPLETEENTERNAME");
    txtGuildName->text = PlayerText(guild.guild_name);
    txtUranium->text = Utills::GetComma1000(player.creation_guild_uranium);
    bOkGuildName = edit;
    nameCheck = NameCheck::None;

    inputGuildName->onEnd = [this](const std::string& name) {
        if (Shown()) TextMeshUpdated(name);  // Leaving the page ends the typing too.
    };
    inputGuildName->Set("", false);
    inputGuildRemark->onChange = [this](const std::string& remark) { TextUpdate(remark); };
    inputGuildRemark->limit = player.max_guild_imit_remark;
    inputGuildRemark->Set(before.guild_remark, false);
    // The counter is filled by hand, because the Set above is told not to report a change.
    TextUpdate(inputGuildRemark->text);
    FillLevels();
    // Runs after FillLevels because it needs the number of entries. The index is the level minus
    // 5: level 12 gives 7, and level 0 gives -5, which is raised to 0. The upper limit is applied
    // first, so an empty list (limit -1) still ends at 0.
    dropLv->Choose(std::max(std::min(before.condition_level - kLowestJoinLevel, dropLv->options.Count() - 1), 0));
    selectNeed = before.accept_type;
    SetNeedState();
    SetEmblem(edit ? guild.guild_emblem : 1, edit ? guild.emblem_color : 1);

    Utills::AddButtonEvent(btnEdit, [this] { OnOpenEdit(selectEmblem, selectColor); });
    // There are only two states to step through, so both arrows do the same.
    for (const Ref<Button>& arrow : {btnNeedL, btnNeedR})
        Utills::AddButtonEvent(arrow, [this] {
            selectNeed = selectNeed == EGuildAcceptType::eAuto ? EGuildAcceptType::eJudge : EGuildAcceptType::eAuto;
            SetNeedState();
        });
    // The mode is fixed here for as long as this handler stands; changing from founding to editing
    // takes another ResetCreation.
    Utills::AddButtonEvent(btnCreate, [this, edit] {
        if (edit) Send(GuildManager::instance()->guild_name, true);
        else AskToFound();
    });
}

// Nobody below the level at which the guild mark can be built could ever join.
void SubUIGuildCreation::FillLevels() {
    const Ref<WWWServer> server = WWWServer::instance();
    const Shared<LUTGuildParts> mark = server->GetLUTGuildParts(GUILD_PARTS01, 1);
    dropLv->Clear();
    for (int level = mark ? mark->cc_level_limit : kLowestJoinLevel; level <= server->nx_basic->cc_max_level; ++level)
        dropLv->Add(Concat("Lv.", level));
}

void SubUIGuildCreation::SetNeedState() {
    txtNeed->text =
        Localized(selectNeed == EGuildAcceptType::eAuto ? "STRKEY#GUILD#ANYBODY" : "STRKEY#GUILD#NEEDJUDGE2");
}

void SubUIGuildCreation::SetEmblem(int emblem, int color) {
    selectEmblem = emblem;
    selectColor = color;
    GuildManager::instance()->GetGuildEmblem(imgGuildEmblem, emblem, color);
}

// This page is only hidden and not reset, so the name, the remark and a name check under way are
// still there when the callback shows it again.
void SubUIGuildCreation::OnOpenEdit(int emblem, int color) {
    object->SetActive(false);
    subuiemblem->object->SetActive(true);
    subuiemblem->ResetEiteEmblem(emblem, color, [this](int chosenEmblem, int chosenColor) {
        object->SetActive(true);
        subuiemblem->object->SetActive(false);
        SetEmblem(chosenEmblem, chosenColor);
    });
}

void SubUIGuildCreation::TextUpdate(const std::string& remark) {
    txtRemarkLimit->text = Format("({0}/{1})", static_cast<int>(ToLetters(remark).size()), inputGuildRemark->limit);
}

void SubUIGuildCreation::TextMeshUpdated(const std::string& name) {
    // The earlier verdict is withdrawn first. If the new name has a fault, the check ends here
    // with bOkGuildName false, and AskToFound will refuse to go on.
    bOkGuildName = false;
    nameCheck = NameCheck::None;
    if (const char* fault = FaultOfGuildName(name)) return PopupManager::instance()->OpenBasePopup(Localized(fault));
    nameCheck = NameCheck::Running;
    const auto answered = [this, name](bool free) {
        // ResetCreation empties the field, so an answer that was on its way at that time is
        // dropped here as well.
        if (name != inputGuildName->text) return;  // She has typed another one meanwhile.
        // Must be read before the next line overwrites nameCheck, or the tap that came during the
        // check would be forgotten.
        const bool found = nameCheck == NameCheck::RunningThenFound;
        nameCheck = free ? NameCheck::None : NameCheck::Taken;
        bOkGuildName = free;
        tempGuildName = free ? name : "";
        // The form stays free meanwhile. Whoever has gone on to the emblems, or away, hears of it when she founds.
        const GameManager& game = *GameManager::instance();
        // AskToFound serves both outcomes: it puts the founding question for a free name that she
        // has already tried to found with, and reports a taken one even without a tap.
        if ((found || !free) && Shown() && game.IsOnTop(game.uiGuild)) AskToFound();
    };
    const auto lost = [this, name](const DefaultMsg&) {
        // This also replaces RunningThenFound, so the waiting tap is given up; the next one starts
        // a new check.
        if (name == inputGuildName->text) nameCheck = NameCheck::Lost;
    };
    GuildManager::instance()->CheckGuildName(name, IfAlive(this, answered), IfAlive(this, lost));
}

void SubUIGuildCreation::AskToFound() {
    const Ref<PopupManager> popups = PopupManager::instance();
    // Has to come before the other tests. The new check sets Running, which the test further down
    // turns into RunningThenFound, so this same tap leads on to the founding once the server
    // answers.
    if (nameCheck == NameCheck::Lost) TextMeshUpdated(inputGuildName->text);
    if (nameCheck == NameCheck::Taken) return popups->OpenBasePopup(Localized("STRKEY#SERVERERR371"));
    if (nameCheck != NameCheck::None) {
        // The tap is only noted; the answer to the name check calls AskToFound again.
        nameCheck = NameCheck::RunningThenFound;
        return;
    }
    if (!bOkGuildName) return popups->OpenBasePopup(Localized("STRKEY#GUILD#ERRNAME"));
    const NxBasic& player = *WWWServer::instance()->nx_basic;
    // Having exactly the price is enough: at a price of 300, 300 passes and 299 does not. The
    // founding stops here in either case, and the plain message appears only if OfferUranium
    // returns false.
    if (player.uranium_num < player.creation_guild_uranium) {
        if (!PublicFunc::instance()->OfferUranium(player.creation_guild_uranium))
            popups->OpenBasePopup(Localized("STRKEY#ERR#NOENOUGH#URANIUM"));
        return;
    }
    const std::string name = Concat("<color=yellow>", PlayerText(tempGuildName), "</color>");
    popups->OpenBaseSelectPopup(Format(Localized("STRKEY#GUILD#QUESTIONCREATION"), name),
                                IfAlive(this, [this] { Send(tempGuildName, false); }), {}, EButtonTone::Spends);
}

// Everything but the name is read from the form at this moment. The drop-down's index becomes a
// level again by adding 5, the reverse of ResetCreation: index 7 is sent as 12. The callback uses
// only the managers and not this page, so it needs no IfAlive.
void SubUIGuildCreation::Send(const std::string& name, bool edit) {
    const auto stored = [](int) {
        GuildManager::instance()->SetPartsPaintGuildEmblem();
        GameManager::instance()->uiGuild->ResetUIGuild(EGuildUIPage::info);
    };
    GuildManager::instance()->CreateGuild(name, inputGuildRemark->text, selectEmblem, selectColor, selectNeed,
                                          dropLv->chosen + kLowestJoinLevel, edit, stored);
}
