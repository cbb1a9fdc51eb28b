/*
 * Turns a refusal by the server into words for the player and a next step. EcodeMsg gets the
 * request's group, the detailed reason and the server's message; without a reason it tells only
 * what failed, and otherwise it looks the reason up in kReasons, fills a Refusal and hands it to
 * the function in that row. A retry marks a request that can't go on without its answer, so such a
 * refusal is neither dropped during the tutorial nor left to a step that leads nowhere. The steps
 * differ in whether they show text, offer a purchase, log in again or quit.
 */
#include "net/EcodeManager.h"

#include "boot/settings/UIOption.h"
#include "core/PublicVar.h"
#include "core/RTLOG.h"
#include "core/player/PublicFunc.h"
#include "engine/app/Device.h"
#include "engine/storage/Preferences.h"
#include "game/GameManager.h"
#include "market/UIBlackMarketPanel.h"
#include "missions/BlackBoxManager.h"
#include "net/WWWServer.h"
#include "popups/PopupManager.h"
#include "resources/ResManager.h"
#include "shared/PlainText.h"
#include "shared/Refusals.h"
#include "shared/Settings.h"

template struct Registered<EcodeManager>;

namespace {

// What a next step gets to work with. It lives only as long as the call of EcodeMsg, while popups
// are answered later, so the steps copy into their callbacks the parts that they need then.
struct Refusal {
    std::string msg, marketUrl;
    Shared<SocialAccount> other;  // the game account that owns the sign-in account already
    Retry retry;
};

// EcodeMsg isn't told how much is lacking, so the offer is asked for with this instead of a real
// amount.
constexpr int kAnyAmount = 999999;

// Some reasons have words of their own; the others are told by their number.
std::string TextOfReason(int detail) {
    // A key that comes back unchanged has no text. Reason 85, for example, looks for
    // STRKEY#SERVERERR85 and, failing that, shows the general words followed by 85.
    const std::string key = Concat("STRKEY#SERVERERR", detail), text = Localized(key);
    return text == key ? Concat(Localized("STRKEY#SERVERERR"), " ", detail) : text;
}

void Quit() { Device::Get().Quit(); }

// Only pages of the web: the address comes from outside.
bool OpenPage(const std::string& address) {
    // True only if the address has one of the two beginnings and the device did open it. Callers
    // rely on false, which an empty address gives too, to choose another page or a popup.
    return (address.starts_with("http://") || address.starts_with("https://")) && Device::Get().OpenAddress(address);
}

// Refusals may come before the game scene exists, so its manager is asked for only after the check
// that there is one.
bool NoPanelOpen() { return GameManager::IsCreate() && GameManager::instance()->m_uistack.empty(); }

// Next steps

void StaySilent(const Refusal&) {}  // these reasons need no word
// The retry runs when the popup is answered; for a request without one, the action may be empty.
void ShowText(const Refusal& refusal) { PopupManager::instance()->OpenBasePopup(refusal.msg, refusal.retry.again); }
// Takes no retry along. EcodeMsg therefore uses ShowText in its place for a request that has one.
void ShowNotice(const Refusal& refusal) { PopupManager::instance()->OpenNoticePopup(refusal.msg, false); }
void ShowAndQuit(const Refusal& refusal) { PopupManager::instance()->OpenBasePopup(refusal.msg, Quit); }

// Whoever has logged out chooses herself how to come back.
void LogInAgain(const Refusal&) {
    if (!PublicFunc::instance()->GetLogOutState()) WWWServer::instance()->ReLogin();
}

// The shop is offered only when no panel is open; over an open one the player just reads the
// reason.
void OfferResources(const Refusal& refusal) {
    if (!NoPanelOpen()) return ShowText(refusal);
    const auto toShop = [] {
        // Checked again, since the game may have been left between the question and its answer.
        if (GameManager::IsCreate()) GameManager::instance()->OpenBlackMarket(EBlackMenu::eBlack, EBlackTap::eRes);
    };
    PopupManager::instance()->OpenBaseSelectPopup(Localized("STRKEY#NOENOUGH#RES#GOTO#RESSHOP"), toShop, {});
}

void OfferUranium(const Refusal&) { PublicFunc::instance()->AskToBuyUranium(); }

// The question about the ship's work needs the game without an open panel; elsewhere a notice has
// to do.
void AskConstructionShip(const Refusal& refusal) {
    if (NoPanelOpen()) GameManager::instance()->AskConstructShipWorkDone();
    else ShowNotice(refusal);
}

void TellOfBlock(const Refusal& refusal) {
    // The localized text holds [mail] as a placeholder, which becomes a yellow link with the
    // address from the settings. It is replaced in a copy, as the refusal is constant.
    std::string text = refusal.msg;
    Replace(text, "[mail]", "<color=yellow><link=id_2>[" + Settings::Get().support_mail + "]</link></color>");
    PopupManager::instance()->OpenBasePopup(Localized("STRKEY#POPACCOUNTTITLE"), text, Quit);
}

// Whoever can't go on without an answer also reads it here, and asks again.
void TellOfMaintenance(const Refusal& refusal) {
    // A page that opens tells the player enough, so without a retry no popup follows. If there is
    // no address or it doesn't open, the popup below tells her, and its answer opens the social
    // page and quits, retry or not.
    if (OpenPage(refusal.marketUrl)) {
        if (refusal.retry) ShowText(refusal);
        return;
    }
    PopupManager::instance()->OpenBasePopup(refusal.msg, [] {
        OpenPage(Settings::Get().social_page);
        Quit();
    });
}

// The answer opens the server's address, or the store page of the settings if that fails, and then
// repeats the request if it came with a retry. Both are copied, since the refusal is gone by the
// time of the answer.
void ShowAndUpdate(const Refusal& refusal) {
    PopupManager::instance()->OpenBasePopup(refusal.msg, [market = refusal.marketUrl, again = refusal.retry.again] {
        if (!OpenPage(market)) OpenPage(Settings::Get().StorePage());
        if (again) again();
    });
}

// The player may go on as the other game account, or take the sign-in account over from it.
void AskWhichAccount(const Refusal& refusal) {
    // The sign-in that was refused is read from the preferences now and copied into the actions
    // below, which run only after the player has answered.
    const int type = Preferences::GetInt("TEMP_SOCIALADDTYPE");
    const std::string id = Preferences::GetText("TEMP_SOCIALADDID");
    // Without an account from the server, the popup shows the empty defaults instead of failing.
    const SocialAccount other = refusal.other ? *refusal.other : SocialAccount{};
    // The account page shows its name, which this device may not know yet.
    if (type == static_cast<int>(ELoginType::facebook)) PublicFunc::instance()->SetFaceBookID(id);

    // Ends the sign-in at the provider, so that it doesn't linger when the player declines. Types
    // other than these two need nothing here.
    const Action signOut = [type] {
        if (type == static_cast<int>(ELoginType::facebook)) PublicFunc::instance()->LogOutFaceBook();
        if (type == static_cast<int>(ELoginType::google)) PublicFunc::instance()->LogOutGoogle();
    };
    const Action change = [type, id] { WWWServer::instance()->ReLogin(type, id); };
    // The login type and id are saved only in the callback, after the server has answered. Saved
    // earlier, they would name a sign-in that the game account may not have got.
    const Action takeOver = [type, id, owner = other.id_user] {
        const Ref<WWWServer> server = WWWServer::instance();
        server->DoSocialIDAdd(server->tempsocialtype, server->tempsocialid, owner, [type, id](BaseOutput&) {
            PublicFunc::instance()->SetLoginType(type);
            PublicFunc::instance()->SetLoginID(id);
            // The answer may come when the options no longer exist, so both are checked before the
            // buttons are refreshed.
            if (GameManager::IsCreate() && GameManager::instance()->uiOption)
                GameManager::instance()->uiOption->LoginBtnsSetting();
            BlackBoxManager::instance()->ConnectSocial();
        });
    };
    // Makes the second of two questions: the first popup offers a choice, and this one asks for
    // confirmation before the action runs. Question 0 belongs to going on as the other account,
    // question 1 to taking the sign-in over. Its other two answers sign out.
    const auto ask = [signOut](int question, const Action& ok) {
        return [=] { PopupManager::instance()->OpenAccountConnectSelect(question, ok, signOut, signOut); };
    };
    PopupManager::instance()->OpenAccountConnect(other.cc_level, other.name, ask(0, change), ask(1, takeOver), signOut);
}

// clang-format off
// What failed, as the rest of a text key: the request's group.
constexpr std::pair<int, const char*> kGroups[] = {
    {4, "LANGUAGE#CHANGE#FAILED"}, {5, "FLAG#CHANGE#FAILED"}, {6, "EXPAND#INVENTORY"}, {7, "RECEIVE#EVENT#REWARDS"},
    {8, "QUEST#RELATED#ERROR"}, {9, "RUMOR"}, {11, "BUILD#PARTS"}, {12, "CANCEL#PARTS#CONSTRUCTION"},
    {13, "IMMEDIATELY#CONSTRUCTION"}, {14, "COMPLETE#PARTS#CONSTRUCTION#OR#UPGRADE"}, {21, "START#PARTS#UPGRADE"},
    {22, "CANCEL#PARTS#UPGRADE"}, {23, "UPGRADE#IMMEDIATELY"}, {31, "START#PARTS#REPAIR"},
    {32, "CANCEL#PARTS#REPAIR"}, {33, "COMPLETE#PARTS#REPAIR#IMMEDIATELY"}, {34, "COMPLETE#PARTS#REPAIR"},
    {35, "REPAIR#OF#ALL#PARTS#FAILED"}, {41, "LEAVE#THE#WAREHOUSE"}, {42, "FIND#IN#THE#WAREHOUSE"},
    {43, "SELL#PARTS#IN#WAREHOUSE"}, {51, "SAVE#THE#FORMATION"}, {52, "FORMATION#EXPANSION"},
    {53, "FORMATION#CHANGE"}, {54, "LOAD#FORMATION"}, {55, "CHANGE#PARTS#POSITION"}, {56, "CONVERT#FORMATION"},
    {61, "EQUIPMENT#INSTALLATION"}, {62, "MAINTENANCE#CHANGE"}, {63, "EQUIPMENT#REMOVAL"},
    {64, "REMOVAL#OF#THE#ENTIRE#EQUIPMENT"}, {65, "EQUIPMENT#PRODUCTION"}, {66, "EQUIPMENT#COMBINATION"},
    {67, "EQUIPMENT#SLOT"}, {71, "REFRESH#COLLECTOR#SHOP"}, {72, "PURCHASE#COLLECTOR#SHOP#PRODUCT"},
    {81, "REFRESH#SPECIAL#SHOP"}, {82, "PURCHASE#THE#SPECIAL#SHOP#PRODUCT"}, {91, "FAILLOGIN"}, {92, "EMAIL"},
    {93, "BATTLELOG"}, {94, "BLACKBOX"}, {95, "PAINTING"}, {96, "THE#COLONY"}, {97, "THE#USER#NAME#CHANGE"},
    {98, "ACCOUNT"}, {99, "SKILL"}, {100, "INTERCEPTOR"}, {101, "RELATED#TO#THE#PHENOMENON"},
    {102, "COMBINATION#OF#ITEMS"}, {103, "PURCHASE"}, {104, "PURCHASE"}, {105, "DRAWING#THE#BLUEPRINT"},
    {106, "THE#SECTOR"}, {107, "THE#SUPPORT#SHIP"}, {108, "THE#BLACK#MARKET"}, {109, "SELLING#THE#ITEM"},
    {110, "ADVERTISING"}, {111, "THE#EVENT"}, {112, "THE#BLUEPRINT#COMBINATION"}, {113, "DRAWING"},
};
// clang-format on

// Why it failed. A reason without a text shows the server's own words.
struct Reason {
    // The search stops at the first match, so a second row with the same number would never be
    // reached.
    int detail;
    // Must not be null, because EcodeMsg reads its first character; an empty text stands for none.
    const char* text;
    // Also tells LeadsOn which rows take the player further, as that compares these pointers.
    void (*next)(const Refusal&) = ShowText;
    bool duringTutorial = false;  // the others leave the tutorial alone
};
// clang-format off
constexpr Reason kReasons[] = {
    {1, "STRKEY#ERR#LOGIN#FAIL#NOUSER"}, {2, "STRKEY#ERR#SINGUP#FAIL#ALREADY"}, {3, "STRKEY#ERR#ALREADY#EXIST#NAME"},
    {4, "STRKEY#ERR#UPDATEAPPLICATION"}, {11, "STRKEY#ERR#UPGRADE"}, {12, "STRKEY#ERR#MAX#PARTS#LEVEL"},
    {13, "STRKEY#ERR#NOENOUGH#RES", OfferResources}, {14, "STRKEY#ERR#NOENOUGH#CCLEVEL"},
    {15, "STRKEY#ERR#PARTS#STATE"}, {16, "STRKEY#ERR#MAX#PARTS#POPULATION"}, {17, "", StaySilent},
    {18, "STRKEY#ERR#NOEXIST#BUILDINGPARTS"}, {19, "STRKEY#ERR#NOREPAIRING"}, {20, "STRKEY#ERR#NOEXIST#ITCTSTUDY"},
    {21, "STRKEY#ERR#ROBOT#BUSY", AskConstructionShip}, {22, "STRKEY#ERR#PARTS#DURABILITY#FULL"},
    {23, "", StaySilent}, {24, "", StaySilent}, {25, "STRKEY#ERR#ALREADY#REPAIRING"},
    {26, "STRKEY#ERR#NOPRODUCTION#ITCT"}, {27, "STRKEY#ERR#BUSY#ITCTPRODUCT"},
    {28, "STRKEY#ERR#RUNNING#ITCT#PRODUCT"}, {29, "STRKEY#ERR#CARGO#FULL"}, {30, "STRKEY#ERR#SAME#SECTOR"},
    {31, "STRKEY#ERR#ALREADY#UPGRADING#SUPPORTSHIP"}, {32, "STRKEY#ERR#MAXLEVEL#SUPPORTSHIP"},
    {33, "STRKEY#ERR#NICKNAME#EMPTY"}, {34, "STRKEY#ERR#ASSECE#USER"}, {35, "STRKEY#ERR#PROTECT#USER"},
    {36, "STRKEY#ERR#PROTECT#COLONY"}, {37, "STRKEY#ERR#NO#MYCOLONY"}, {38, "STRKEY#ERR#ENABLE#INTO#CARGO"},
    {39, "STRKEY#ERR#ENABLE#SELL#PARTS"}, {40, "STRKEY#ERR#RESFULL"}, {41, "STRKEY#ERR#NOEXIST#ITCT#PRODUCT"},
    {42, "STRKEY#ERR#BUSY#ITCT"}, {43, "", StaySilent}, {44, "STRKEY#ERR#ALEADY#RECEIVED#MAIL"},
    {45, "STRKEY#ERR#NOEXIST#SELL#ITEM"}, {46, "STRKEY#ERR#NOENOUGH#SELL#ITEM"},
    {47, "STRKEY#ERR#ALEADY#DO#COMMENT"}, {48, "STRKEY#ERR#NOEXIST#ITCT"}, {49, "STRKEY#ERR#ALEADY#RECEIVED#REWARD"},
    {50, "STRKEY#ERR#NOEXIST#QUEST#REWARD"}, {51, "STRKEY#ERR#BLACKMARKET#NOENOUGH#ITEM"},
    {52, "STRKEY#ERR#BLACKBOX#NOENOUGH", ShowNotice}, {53, "STRKEY#ERR#COLONY#DURING#BATTLE"},
    {54, "", OfferUranium}, {56, "STRKEY#ERR#LESSRES"}, {57, "STRKEY#ERR#ARRESTSINSUFFICIENT"},
    {58, "STRKEY#ERR#ALREADYGOTGOAL"}, {59, "STRKEY#ERR#LESSHEART"}, {60, "STRKEY#ERR#AFTERCOMELENQUEST"},
    {61, "STRKEY#ERR#ALEADY#COMPLETE"}, {62, "STRKEY#ERR#ALEADY#SKILL#CHARGE#COMPLETE"},
    {63, "STRKEY#ERR#NOT#SKILL#CHAGING"}, {64, "STRKEY#ERR#ALEADY#SKILL#CHARGE"},
    {65, "STRKEY#ERR#PARTS#UPGRADE#OR#SKILL#CHARGING"}, {66, "STRKEY#ERR#COLONIESCANTHAVEMORETHANFIVE"},
    {67, "STRKEY#ERR#CANONLYPURCHASEONCEPERACCOUNT"}, {68, "STRKEY#ERR#CANPURCHASENEXTMONTH"},
    {69, "STRKEY#ERR#ALREADYCONNECTACCOUNT"}, {70, "", AskWhichAccount}, {71, "STRKEY#ERR#ALREADYPLAYGAME"},
    {73, "STRKEY#ERR#ALREADYCONFIRM"}, {74, "STRKEY#ERR#CONTAINSWORDSCANTENTER"},
    {75, "STRKEY#ERR#RESPARTSMUSTBEPLACEDONSHIP"}, {76, "STRKEY#ERR#OVERNUMITCT"}, {77, "STRKEY#ERR#FAILREWARD"},
    {78, "STRKEY#ERR#FAILEXTENDINVENTORY"}, {84, "STRKEY#ERR#NOEXISTEQUIP"}, {86, "STRKYE#ERR#UNIQUEEQUIP"},
    {91, "", LogInAgain, true}, {95, "STRKEY#ERR#DONTSELLEQUIPPARTS"}, {105, "STRKEY#ERR#NOEXISTEVENT"},
    {319, "STRKEY#ERR#ALEADY#RECEIVED#REWARD", ShowNotice}, {1001, "", LogInAgain, true},
    {1002, "STRKEY#POPACCOUNTBLOCK", TellOfBlock, true},
    {1003, "STRKEY#ERR#SERVER#CHECKMENT", TellOfMaintenance, true},
    {1004, "STRKEY#ERR#LOGIN#FROM#ANOTHER#DEVICE", ShowAndQuit, true},
    {1005, "STRKEY#ERRNEEDUPDATE", ShowAndUpdate, true},
    {99999, "STRKEY#UNEXPECTED#ERROR#OCCURRED", ShowAndQuit},
    {123456, "STRKEY#ERR#SERVER#CHECKMENT", TellOfMaintenance},
};
// clang-format on
constexpr int kTextInMessage = 77777;  // the server's words are a text key

// Gives a reason for any number. One without a row, such as 55, gets the entry with no text, so
// the server's message or the bare number is shown by ShowText, and nothing at all during the
// tutorial unless there is a retry. The entry is static, so the reference stays valid.
const Reason& FindReason(int detail) {
    static constexpr Reason unknown{0, ""};
    const auto found = std::ranges::find(kReasons, detail, &Reason::detail);
    return found == std::end(kReasons) ? unknown : *found;
}

// Whether its next step takes a player on who can't play without the answer. Before the first login, a new one would
// only meet the same refusal.
bool LeadsOn(const Reason& reason) {
    // A filled skey is taken as the sign of an earlier login.
    if (reason.next == LogInAgain) return !WWWServer::instance()->skey.empty();
    // A new step that quits or repeats the request by itself has to be added here; otherwise
    // requests with a retry get ShowText in its place.
    constexpr std::array steps = {ShowAndQuit, TellOfBlock, TellOfMaintenance, ShowAndUpdate};
    return std::ranges::find(steps, reason.next) != steps.end();
}

}  // namespace

// The order of the checks matters. A refusal without a reason is shown first and so isn't silenced
// by the tutorial; then comes the offer of a package, then the silence of the tutorial, and only
// then the step of the row.
void EcodeManager::EcodeMsg(int ecode, int ecode_detail, const std::string& msg, const std::string& marketUrl,
                            Shared<SocialAccount> social, const Retry& retry) {
    // Only the group is known here. Group 31 gives the text of STRKEY#ERR#START#PARTS#REPAIR; a
    // group without a row shows the server's message, or the general error if that is empty.
    if (ecode_detail == 0) {
        const auto group = std::ranges::find(kGroups, ecode, &std::pair<int, const char*>::first);
        const std::string text = group != std::end(kGroups) ? Localized(Concat("STRKEY#ERR#", group->second))
                                 : msg.empty()              ? Localized("STRKEY#UNEXPECTED#ERROR#OCCURRED")
                                                            : msg;
        return PopupManager::instance()->OpenBasePopup(text, retry.again);
    }
    // Logged before the returns below, so that a refusal the player never sees leaves a trace.
    RTLOG::CLOGN("Ecodmanager [", ecode_detail, "] : ", msg);
    // OfferUranium stands last because it does more than test: it is asked only for these two
    // shortages and without a retry. When it has nothing to offer, the refusal takes the usual
    // way.
    if (!retry && (ecode_detail == Why::NoUranium || ecode_detail == Why::NoResources) &&
        PublicFunc::instance()->OfferUranium(kAnyAmount)) {
        // The package alone doesn't say why it is offered.
        const char* shortage = ecode_detail == Why::NoUranium ? "STRKEY#NEED#MORE#URANIUM" : "STRKEY#NEED#MORE#RES";
        return PopupManager::instance()->OpenNoticePopup(shortage, false);
    }

    const Reason& reason = FindReason(ecode_detail);
    // An index of -1 means that no tutorial runs. While one does, reason 13 is dropped without a
    // word, but 1004 still gets through, and so does any refusal with a retry.
    if (!retry && PublicVar::tutoIdx != -1 && !reason.duringTutorial) return;
    Refusal refusal{msg, marketUrl, std::move(social), retry};
    // The row's own text comes first. Without one, an empty message is replaced by words for the
    // number, a message under kTextInMessage is looked up as a key, and any other stays as the
    // server wrote it.
    if (*reason.text) refusal.msg = Localized(reason.text);
    else if (msg.empty()) refusal.msg = TextOfReason(ecode_detail);
    else if (ecode_detail == kTextInMessage) refusal.msg = Localized(msg);
    // Reason 17 usually stays silent, but with a retry that would leave the player waiting for
    // nothing. ShowText gives her words and a way to ask again.
    if (refusal.retry && !LeadsOn(reason)) ShowText(refusal);
    else reason.next(refusal);
}
