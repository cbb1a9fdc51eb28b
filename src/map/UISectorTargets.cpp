// What detail mode shows of each kind of target, and which buttons it offers.
#include "battle/parts/PartsController.h"
#include "core/PublicVar.h"
#include "core/Utills.h"
#include "core/player/PublicFunc.h"
#include "core/widgets/TextGrid.h"
#include "engine/widgets/Widgets.h"
#include "game/GameManager.h"
#include "game/home/UIMainSideBtn.h"
#include "game/home/UIPopTitlePanel.h"
#include "map/ObjectNames.h"
#include "map/SectorManager.h"
#include "map/SubUISectorSideInfoLeft.h"
#include "map/SubUISectorSideInfoRight.h"
#include "map/UISector.h"
#include "map/UISectorIcon.h"
#include "missions/EventManager.h"
#include "net/WWWServer.h"
#include "popups/PopupManager.h"
#include "resources/ResManager.h"
#include "shared/CraftFields.h"
#include "shared/replies/PlayerReplies.h"
#include "shared/replies/SectorReplies.h"
#include "ship/PartsManager.h"

namespace {

// The same image beside the button shows either the food icon or the shield, so OfferAttack and
// OfferNotice each set its size again; otherwise the food icon would keep the shield's 98 after a
// protected target.
constexpr Vec2 kCostIconSize{30}, kShieldIconSize{98};

// Ships of the story that are only looked at. Some of them fly off afterwards.
constexpr std::array<int, 5> kPeacefulShips = {10'003, 10'005, 10'006, NAMED_archives, NAMED_robot};
// ShowNPC marks the icon of these ships for hiding once it has reported them, provided the icon is
// still in use.
constexpr std::array<int, 3> kShyShips = {10'003, 10'005, NAMED_robot};

// Amber spends, teal only leads on.
void SetButtonTone(Button& button, const char* tone, const char* ink) {
    // A tone names two sprites: "amber" leads to "bigkey-amber" for the idle button and
    // "bigkey-amber-down" for the pressed one, so a new tone needs both.
    button.object->Get<Image>()->sprite = Sprites::Find(Concat("bigkey-", tone));
    button.pressed = Sprites::Find(Concat("bigkey-", tone, "-down"));
    // The parsed colour is used without a check, so ink must be a text that Colour::Parse can
    // read, such as "#2B1503".
    button.label->colour = *Colour::Parse(ink);
}

template <class Flags>
bool IsAmong(const Flags& flags, int pvp_flag) {
    return std::ranges::find(flags, pvp_flag) != flags.end();
}

// Callers that have no sub type or no named id to report pass 0 in its place.
void ReportTarget(int object_type, int sub_type, int id_named) {
    EventManager::instance()->CClickSectorObjcet(object_type, sub_type, id_named);
}

// The story hears of a legend twice: as a legend, and as a player.
void ReportPlayerTarget(int object_type) {
    // The selection may be empty; then only the plain report goes out. Every legend is reported
    // under the last flag of the range, whatever its own rank, so the story need not know which
    // legend it was.
    const Shared<SectorObject>& target = SectorManager::instance()->selectSectorObj;
    if (target && kLegendFlags.Has(target->pvp_flag)) ReportTarget(object_type, 0, kLegendFlags.last);
    ReportTarget(object_type, 0, 0);
}

// Makes one group per kind that is present. Counts of 5, 0 and 2 give two groups, because a kind
// without craft is left out, and a missing record gives an empty list.
List<Shared<ItctYou>> InterceptorGroups(const Shared<NewItctYou>& craft) {
    List<Shared<ItctYou>> groups;
    if (!craft) return groups;
    for (const int kind : kBuiltCraft)
        if (const int count = CraftCountOf(*craft, kind); count >= 1)
            groups.push_back(Make<ItctYou>(ItctYou{kind, count, CraftLevelOf(*craft, kind)}));
    return groups;
}

// A template, because the replies are separate types that merely share these field names. Without
// rewards the food and iron of the target keep their defaults.
template <class Output>
TargetInfo InfoOfShip(EBattleType type, const Output& reply) {
    TargetInfo target;
    target.type = type;
    target.level = reply.object_level;
    target.name = ShownName(reply.object_name);
    target.parts = reply.arr_parts;
    if (reply.rewards) {
        target.food = reply.rewards->add_food_num;
        target.iron = reply.rewards->add_iron_num;
    }
    return target;
}

// Adds to InfoOfShip what only player-like targets have: the grade and badge that follow from the
// tier, the medals to win or lose, and the bonus part of the rewards.
template <class Output>
TargetInfo InfoOfPlayer(EBattleType type, const Output& reply) {
    TargetInfo target = InfoOfShip(type, reply);
    PublicFunc::instance()->GetGradeAndGradeLv(reply.you_tier, target.grade, target.badge);
    target.victoryPoints = reply.win_get_medal;
    target.defeatPoints = reply.lose_get_medal;
    if (reply.rewards) {
        target.foodBonus = reply.rewards->add_bonus_food_num;
        target.ironBonus = reply.rewards->add_bonus_iron_num;
    }
    return target;
}

// Used both when a colony is opened and when its guard changes later, so it must need nothing but
// the reply that ShowColony has saved.
TargetInfo InfoOfColony(const ReqColonyOutput& colony) {
    TargetInfo target;
    target.type = EBattleType::eCln;
    PublicFunc::instance()->GetGradeAndGradeLv(colony.you_tier, target.grade, target.badge);
    target.level = colony.colony_level;
    target.name = ShownName(colony.colony_name);
    // An owner id below 1 means that nobody holds the colony, and then its name stands alone.
    // Otherwise the owner's text goes in front of it.
    if (colony.id_have_user >= 1)
        target.name = ColonyOwnerText(colony.id_have_user, colony.have_user_name) + target.name;
    target.stock = colony.strg_num;
    target.fillSeconds = ColonyFillSeconds(colony.strg_num, colony.pd_num, colony.pd_sec);
    target.parts = colony.arr_parts;
    target.interceptors = InterceptorGroups(colony.arr_colony_itct);
    return target;
}

}  // namespace

void UISector::ShowNPC(ReqNPCOutput& reply) {
    // This copy of the pointer keeps the object alive for the whole check. An object of the event
    // kind is neither reported nor hidden here, though its view opens like that of other ships.
    const Shared<SectorObject> ship = STM()->selectSectorObj;
    if (!ship || ship->object_type != OBJ_event) {
        ReportTarget(OBJ_npc, reply.npc_type, reply.pvp_flag);
        if (IsAmong(kShyShips, reply.pvp_flag) && selectSectorIcon && selectSectorIcon->bUsed) {
            bHideObject = true;
            objWillHide = selectSectorIcon;
        }
    }
    // The order matters: OpenTargetView resets the first button and clears the price, OfferAttack
    // then fills both in, and SetInfoAtkBtns decides last whether the buttons are seen at all. A
    // peaceful ship thus has an attack prepared, but no button to start it.
    OpenTargetView(reply.arr_parts, 0);
    ChangeShipName(reply.object_name);
    OfferAttack(reply.need_food);
    SetInfoAtkBtns(!IsAmong(kPeacefulShips, reply.pvp_flag), false);
    TargetInfo target = InfoOfShip(EBattleType::eNpc, reply);
    // An NPC has no tier, so the grade field carries its type instead.
    target.grade = reply.npc_type;
    target.interceptors = reply.arr_itct;
    FinishTargetView(target);
}

// Takes the same steps as ShowNPC, but reports without exception and leaves the grade at its
// default. The guardian of the archives can be looked at, but gets no attack buttons.
void UISector::ShowMonster(ReqMonsterOutput& reply) {
    ReportTarget(OBJ_monster, reply.sub_type, reply.pvp_flag);
    OpenTargetView(reply.arr_parts, 0);
    ChangeShipName(reply.object_name);
    OfferAttack(reply.need_food);
    SetInfoAtkBtns(reply.pvp_flag != NAMED_archives_guardian, false);
    TargetInfo target = InfoOfShip(EBattleType::eMon, reply);
    target.interceptors = reply.arr_itct;
    FinishTargetView(target);
}

void UISector::ShowPvp(ReqPvPOutput& reply) {
    ReportPlayerTarget(OBJ_player);
    OpenTargetView(reply.arr_parts, reply.is_influencer);
    // The substitute is a text key, so it has to be set before ChangeShipName, which turns keys
    // into words and may still prefer the name from the map.
    if (IsNameless(reply.object_name)) reply.object_name = "STRKEY#VAGABOND";
    ChangeShipName(reply.object_name);
    SetInfoAtkBtns(true, false);
    // A shield with any time left replaces the price with the notice. At 0 or below it has run
    // out, and the attack is offered.
    if (reply.GetShieldTime() <= 0) OfferAttack(reply.need_food);
    else OfferNotice(&UISector::NowShieldObjectNotice);
    TargetInfo target = InfoOfPlayer(EBattleType::ePvp, reply);
    target.interceptors = InterceptorGroups(reply.arr_itct);
    FinishTargetView(target);
    // A guild id below 1 means no guild, and the title needs no more work. The guild title comes
    // after FinishTargetView and reads the level and name from the finished target.
    if (reply.id_guild < 1) return;
    UIPopTitlePanel& title = *GM()->uiPoptitle;
    title.SetTitle("", reply.guild_name, reply.guild_emblem, reply.emblem_color);
    title.txtName->text = Format("Lv.{0} {1}", target.level, target.name);  // It is escaped, but keeps its colour.
}

void UISector::ShowPvpDummy(ReqPvPDummyOutput& reply) {
    ReportPlayerTarget(OBJ_dummy);
    OpenTargetView(reply.arr_parts, 0);
    int rank = 0;
    // The name may hold one of these keys among other text, so each is searched for. The
    // replacement must be done before InfoOfPlayer reads the name from the reply. The rank handed
    // to LegendName is not read afterwards.
    for (const char* legend : {"STRKEY#DESTROYER", "STRKEY#BLOODSHIP", "STRKEY#PAINSHIP"})
        if (reply.object_name.find(legend) != Text::npos) reply.object_name = LegendName(reply.object_name, rank);
    SetInfoAtkBtns(true, false);
    OfferAttack(reply.need_food);
    TargetInfo target = InfoOfPlayer(EBattleType::ePvpDummy, reply);
    target.interceptors = reply.arr_itct;
    FinishTargetView(target);
}

void UISector::ShowColony(ReqColonyOutput& reply) {
    const bool mine = reply.id_have_user == WWWS()->id_user;
    ReportTarget(OBJ_colony, reply.colony_type, 0);
    // The last two arguments open the view as a colony and tell the picture routine whether it
    // belongs to the player.
    OpenTargetView(reply.arr_parts, 0, true, mine);
    ChangeShipName(reply.colony_name);
    // The view keeps its own copy, because ShowColonyGuard later changes the guard in it and draws
    // the totals again. It is made after ChangeShipName, so it already holds the name as shown.
    STM()->selectColony = Make<ReqColonyOutput>(reply);
    SetInfoAtkBtns(true, false);

    const bool owned = reply.id_have_user >= 1, hasCraft = PM()->GetAllItctPopulation() > 0;
    // The first case that fits decides. The player's own colony leads to its management, even
    // under a shield. A shielded one explains itself, and a free one needs craft, since someone
    // has to stay there. What remains shows its price, but if the player has no craft, the button
    // of a colony held by another gets the craft notice too.
    if (mine) {
        Utills::AddButtonEvent(btnShort1, [this] { GM()->uiMainSideBtn->OnColony(); });
        txtShortBtn1->text = Localized("STRKEY#TITLE#COLONYMANAGEMENT");
        SetButtonTone(*btnShort1, "teal", "#04222C");
        btnWithdraw->object->SetActive(true);
        // The id is copied into the handler, because the reply is only a reference and may be gone
        // when the button is tapped.
        Utills::AddButtonEvent(btnWithdraw, [this, id = reply.id_colony] { OnWithdrawColony(id); });
    } else if (reply.GetShieldTime() > 0) {
        OfferNotice(&UISector::NowShieldObjectNotice);
    } else if (!owned && !hasCraft) {
        OfferNotice(&UISector::NeedMyItctNotice);
    } else {
        OfferAttack(reply.need_food);
        if (!hasCraft) Utills::AddButtonEvent(btnShort1, [this] { NeedMyItctNotice(); });
    }

    FinishTargetView(InfoOfColony(reply));
}

// UIColonyPanel calls this once the server has accepted new craft for a colony. It redraws the
// totals in place, without a new request.
void UISector::ShowColonyGuard(int id_colony, const NewItctYou& guard) {
    const Shared<SectorObject>& target = STM()->selectSectorObj;
    // The player may have closed the view or chosen something else since the request. Both the
    // selected object and the saved reply must still be this colony, or its guard would appear on
    // another target.
    if (!bDetailMode || !target || target->object_type != OBJ_colony || !STM()->selectColony) return;
    ReqColonyOutput& colony = *STM()->selectColony;
    if (target->id_object != id_colony || colony.id_colony != id_colony) return;
    colony.arr_colony_itct = Make<NewItctYou>(guard);
    // SetSideInfoLeftValue cancels the target when no icon is selected, so the selection is set
    // again first.
    selectSectorIcon = STM()->selectSectorRect;
    SetSideInfoLeftValue(InfoOfColony(colony));
}

// Of all named objects only the prison can be attacked, and that costs nothing.
void UISector::ShowEtcObject(const SectorObject& obj) {
    // Decides three things at once: the long button, the attack form of detail mode, and with them
    // whether OnEtcObject can be reached.
    const bool attackable = obj.pvp_flag == NAMED_prison;
    ReportTarget(0, 0, obj.pvp_flag);
    GM()->uiPoptitle->SetTitle(ShownName(obj.object_name));
    txtMenuTitle->text = Format("Lv {0}. {1}", obj.object_level, ShownName(obj.object_name));
    PM()->tempShipName = obj.object_name;
    // A named object comes with no list of parts, so a single part of level 1, its kind derived
    // from the flag, serves both as the picture and as the target.
    const auto body = Make<Parts>();
    body->kind_parts = PartKindOfNamed(obj.pvp_flag);
    body->level = 1;
    PM()->SetTarget({body});
    StartRoutine(&UISector::CoCreate2DShipAndResizeSideRect, List<Shared<Parts>>{body}, false, 0, 0);

    SetInfoAtkBtns(false, attackable);
    // Clears the price of the target looked at before, so that no food is asked for here.
    needBattleFood = 0;
    resTextList.Init();
    Utills::AddButtonEvent(btnLong, [this, id = obj.pvp_flag] { OnEtcObject(id); });
    ShowDetailMode(attackable, false);
    // ShowDetailMode comes first and the side panels are switched off after it, as there are no
    // totals to fill them with.
    subUILeft->object->SetActive(false);
    subUIRight->object->SetActive(false);
    DelayTouchTime();
}

// Builds the target from the player's own state instead of a server reply, so it does not go
// through OpenTargetView and FinishTargetView, and PM()->SetTarget is left out.
void UISector::ShowMyShip() {
    TargetInfo target;
    target.type = EBattleType::eMyShip;
    PublicFunc::instance()->GetGradeAndGradeLv(WWWS()->my_tier, target.grade, target.badge);
    target.level = GM()->GetCCLevel();
    target.name = Localized("STRKEY#SECTOR#NAME#MYSHIP");
    for (PartsController& part : PM()->myShip->AllParts()) target.parts.push_back(part.dataParts);
    // No hangar record means no interceptors. The hangar gives only the counts here; the level of
    // each kind comes from MyCraftLevel.
    if (const Shared<StrgItct>& hangar = PM()->strgItct)
        for (const int kind : kBuiltCraft)
            if (const int count = CraftCountOf(*hangar, kind); count >= 1)
                target.interceptors.push_back(Make<ItctYou>(ItctYou{kind, count, MyCraftLevel(kind)}));
    ShowDetailMode(false, false);
    StartRoutine(&UISector::CoCreate2DShipAndResizeSideRect, target.parts, true, WWWS()->nx_basic->id_painting,
                 WWWS()->nx_basic->is_influencer);
    textGrid->ExecuteGrid();
    SetSideInfoLeftValue(target);
    PM()->arrBattleEnemyTempParts = target.parts;  // Nobody attacks it, but tooltips ask for its equipment here.
    DelayTouchTime();
}

// The first button starts out as an attack without a price.
void UISector::OpenTargetView(const List<Shared<Parts>>& parts, int is_influencer, bool colony, bool mine) {
    // The first step of every view that may offer an attack. It undoes what the last target left
    // behind: the scroll position, the tone and text of the button, and the list of prices.
    ShowDetailMode(true, colony);
    rectShipContents->at = Vec2(0);
    // Restarted rather than started, because the picture of the target before may still be in the
    // making when the next one is tapped.
    RestartRoutine(&UISector::CoCreate2DShipAndResizeSideRect, parts, mine, PM()->enemy_id_painting, is_influencer);
    btnShort1->interactable = true;
    SetButtonTone(*btnShort1, "amber", "#2B1503");
    txtShortBtn1->text = Localized("STRKEY#ATTACK");
    txtShortBtn2->text = Localized("STRKEY#BOTTOMINFO#INFO");
    resTextList.Init();
    // The price area stays hidden until OfferAttack or OfferNotice switches it on. For the
    // player's own colony neither does, so it shows no price.
    textGrid->object->SetActive(false);
}

// Must follow OpenTargetView, which empties the price list and hides the grid that this fills and
// shows.
void UISector::OfferAttack(int need_food) {
    needBattleFood = need_food;
    Utills::AddButtonEvent(btnShort1, [this] { OnAttack(); });
    textGrid->object->SetActive(true);
    imgShortBtnIcon1->object->rect->size = kCostIconSize;
    txtShortBtn1Value->object->SetActive(true);
    resTextList.Add(imgShortBtnIcon1, txtShortBtn1Value, EResType::food, needBattleFood);
}

// A shield in place of the price; the button only says why there is no attack.
void UISector::OfferNotice(void (UISector::*notice)()) {
    // The method pointer is copied into the handler, so one function serves both the shield notice
    // and the notice about missing craft.
    Utills::AddButtonEvent(btnShort1, [this, notice] { (this->*notice)(); });
    textGrid->object->SetActive(true);
    txtShortBtn1Value->text = "";
    imgShortBtnIcon1->object->SetActive(true);
    imgShortBtnIcon1->object->rect->size = kShieldIconSize;
    imgShortBtnIcon1->sprite = RESM()->GetSprite("btn_parts_Construction_06");
}

// The last step of every view opened with OpenTargetView. The grid is laid out only now, when it
// is settled whether a price, a shield or nothing stands in it.
void UISector::FinishTargetView(const TargetInfo& target) {
    textGrid->ExecuteGrid();
    // The totals leave out parts that are worn down. They come first, because SetTarget makes all parts whole.
    SetSideInfoLeftValue(target);
    PM()->SetTarget(target.parts);
    DelayTouchTime();
}

// Changes the reply's own text, so whatever is built from the reply afterwards gets the new name.
// A name on the map wins over the one in the reply, and a text key from either source is
// translated.
void UISector::ChangeShipName(Text& name) {
    if (!selectSectorIcon) return CancelTarget();
    const Shared<SectorObject>& obj = STM()->selectSectorObj;
    if (obj && !obj->object_name.empty()) name = obj->object_name;
    if (name.find("STRKEY") != name.npos) name = Localized(name);
}

// The two short buttons and the line between them go together; the long button is set apart from
// them, so both can be off, as for an object that is only looked at.
void UISector::SetInfoAtkBtns(bool shortButtons, bool longButton) {
    btnShort1->object->SetActive(shortButtons);
    btnShort2->object->SetActive(shortButtons);
    imgDivide->object->SetActive(shortButtons);
    btnLong->object->SetActive(longButton);
}

void UISector::DelayTouchTime() { targetComes.reset(); }

void UISector::NowShieldObjectNotice() { POPM()->OpenNoticePopup(Localized("STRKEY#PROTECTED#SHIELD"), false); }

void UISector::NeedMyItctNotice() { POPM()->OpenNoticePopup(Localized("STRKEY#NOEXIST#ITCT"), false); }
