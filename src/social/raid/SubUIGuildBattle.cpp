/*
 * Runs the raid page: it loads a wave, shows the boss, the waves and the ranking, and starts a
 * battle or collects a reward. Reset sends the request, and RecievedRaidInfo spreads the reply
 * over the left list, the middle, the ranking, the main button and the tickets. The chosen wave
 * and its boss are kept in GuildManager, where later requests find them. Init must have gathered
 * the cells for buffs and rewards before a reply is shown.
 */
#include "social/raid/SubUIGuildBattle.h"

#include "core/Utills.h"
#include "core/player/PublicFunc.h"
#include "engine/widgets/Layout.h"
#include "game/GameManager.h"
#include "game/home/UIPopTitlePanel.h"
#include "game/home/UIResouceInfoPanel.h"
#include "map/SectorManager.h"
#include "market/Shopping.h"
#include "market/inventory/ScrollViewInventoryItem.h"
#include "net/WWWServer.h"
#include "popups/PopupManager.h"
#include "popups/RewardList.h"
#include "resources/Pictures.h"
#include "resources/ResManager.h"
#include "shared/ObjectKinds.h"
#include "shared/SectorObject.h"
#include "shared/replies/PlayerReplies.h"
#include "social/PlayerText.h"
#include "social/guild/GuildManager.h"
#include "social/guild/UIGuild.h"
#include "social/raid/ScrollViewGuildBattleBuff.h"
#include "social/raid/ScrollViewGuildBattlePerson.h"
#include "social/raid/ScrollViewGuildBattleWave.h"
#include "social/raid/UIRaidSummarySituation.h"
#include "social/raid/UIWormhole.h"

template struct Registered<SubUIGuildBattle>;

namespace {

constexpr int kLockedWavesShown = 4;
constexpr int kSizePerWave = 5, kGiantEveryWaves = 10;  // percent, and the waves whose boss is once more as large
constexpr int kSecondsOfDay = 86'400;

constexpr int kMedalReward = 100'005;
// Rewards with these ids go into the player's stocks and not among her items. Food and iron each
// have two ids.
constexpr std::pair<int, EResType> kStockRewards[] = {
    {Goods::kFood, EResType::food},       {Goods::kIron, EResType::iron}, {Goods::kCore, EResType::core},
    {Goods::kUranium, EResType::uranium}, {100'006, EResType::food},      {100'007, EResType::iron}};

int BossSizeInPercent(int wave) {
    // Wave 7 gives 35 + 100 = 135 percent, wave 10 gives 50 + 200 = 250.
    return ToInt(static_cast<float>(wave) * kSizePerWave) + (wave % kGiantEveryWaves == 0 ? 200 : 100);
}

std::string StartsAnewIn(int64_t seconds) {
    return Format(Localized("STRKEY#GUILDRAID#WHENRESET"), Utills::GetTime(seconds));
}

// False when there is nothing to show. What else the reply lacks counts as empty.
bool CompleteRaidReply(ReqRaidOutput& op) {
    if (op.arr_waves.empty() || !op.arr_select_wave) return false;
    // Later steps read the members and the ticket without asking whether they are there, so empty
    // ones are put in.
    if (!op.members) op.members = Make<NxRaidMembers>();
    if (!op.arr_my_ticket) op.arr_my_ticket = Make<NxRaidTicket>();
    return true;
}

// The battle takes its enemy from the map, where no boss stands.
Shared<SectorObject> MapObjectOfBoss(const NxRaidInfo& info) {
    const auto boss = Make<SectorObject>();
    boss->object_type = OBJ_raid;
    boss->id_object = info.id_ai_user;
    boss->object_level = info.level;
    boss->object_name = info.name;
    boss->npc_type = info.npc_type;
    return boss;
}

}  // namespace

SubUIGuildBattle::SubUIGuildBattle() = default;

void SubUIGuildBattle::Init() {
    objLoading->SetActive(false);
    // These cells are reused for each wave. Hidden ones must be included, since SetContents hides
    // those it has no entry for.
    listBuff = object->GetAllInChildren<ScrollViewGuildBattleBuff>(Hidden::Include);
    listRwd = object->GetAllInChildren<ScrollViewInventoryItem>(Hidden::Include);
    Utills::AddButtonEvent(btnRef, [this] { Reset(GuildManager::instance()->SelectedWaveId()); });
}

void SubUIGuildBattle::ShowSections(bool shown) {
    for (const Ref<Object>& section : {objLeft, objName, objCenter, objRight}) section->SetActive(shown);
}

void SubUIGuildBattle::Reset(int id_wave) {
    // Below 1 no wave is chosen: the page starts empty, forgets the highest wave and scrolls its
    // list. Otherwise the old contents stay visible while the next wave loads.
    const bool anew = id_wave < 1;
    if (anew) {
        ShowSections(false);
        lastWave = 0;
    }
    objLoading->SetActive(!anew);
    btnFunc->interactable = false;  // A battle would be reported for the wave that is on its way.
    // Numbers the requests so that only the latest one counts. If request 8 is sent while 7 is
    // under way, the reply to 7 finds loads at 8 and is dropped.
    const int load = ++loads;
    const auto failed = [this, load](const DefaultMsg&) {
        if (load != loads) return;
        objLoading->SetActive(false);
        // SetBtnState shows imgCollect exactly when the button has nothing to do, so the image
        // tells whether the button was usable before this request.
        btnFunc->interactable = !imgCollect->object->Active();
        // Offered only while the sections are hidden; after a failed change of wave the earlier
        // one is still there to use.
        if (!objName->Active()) GameManager::instance()->uiGuild->OfferRetry(EGuildUIPage::battle);
    };
    const auto show = [this, anew, failed, load](ReqRaidOutput& op) {
        // An outdated reply may go to `failed` as well, which checks the number itself and then
        // does nothing.
        if (load != loads || !CompleteRaidReply(op)) return failed(op);
        objLoading->SetActive(false);
        // The wave that is chosen is always the one that is shown: a battle reports its result for it.
        const auto shown = std::ranges::find(op.arr_waves, op.arr_select_wave->id_wave, &NxRaidWave::id_wave);
        // If the reply's list lacks the selected wave, the last one is taken. This must happen
        // before RecievedRaidInfo appends the locked waves, or the last one would be locked.
        GuildManager::instance()->selectRaidWave = shown != op.arr_waves.end() ? *shown : op.arr_waves.back();
        RecievedRaidInfo(op, anew);
    };
    WWWServer::instance()->ReqRaid(id_wave, IfAlive(this, show), IfAlive(this, failed));
}

void SubUIGuildBattle::RecievedRaidInfo(ReqRaidOutput& op, bool forcedMove) {
    ShowSections(true);
    // Waves that fell since the home screen asked have their rewards, too.
    GuildManager::instance()->SetRaidReward(
        static_cast<int>(std::ranges::count(op.arr_waves, 1, &NxRaidWave::is_reward)));
    // Count() grows with each row added: after six waves the locked ones are numbered 7, 8, 9 and
    // 10.
    for (int i = 0; i < kLockedWavesShown; ++i)
        op.arr_waves.push_back(Make<NxRaidWave>(NxRaidWave{0, op.arr_waves.Count() + 1, ERaidBattleType::eLock}));
    // The boss's size is worked out here and added as one more buff, before SetContents fills the
    // buff cells.
    op.arr_select_wave->buff.push_back(
        Make<NxRaidBuff>(NxRaidBuff{NxRaidBuff::kSize, BossSizeInPercent(op.current_wave)}));
    // The left list comes before SetBtnState, which looks up the wave's row in listWave.
    CreateLeftList(op, forcedMove);
    SetContents(op.arr_select_wave);
    CreateRightList(*op.arr_select_wave);
    SetBtnState(op.arr_select_wave, op.arr_my_ticket);
    SetTicket(*op.arr_my_ticket);
}

void SubUIGuildBattle::CreateLeftList(const ReqRaidOutput& op, bool forcedMove) {
    // Looking at another wave can't lower this number; it only rises until Reset starts afresh.
    lastWave = std::max(lastWave, op.current_wave);
    txtWave->text = Format(Localized("STRKEY#GUILDRAID#WAVE"), lastWave);
    txtPerson->text = Concat(op.members->cnt, "/", op.members->cnt_max);
    txtResetTime->text = StartsAnewIn(WWWServer::instance()->nx_basic->GetRemineTime());
    listWave.clear();
    FillRows(objScrollBattleWave, op.arr_waves, [&](ScrollViewGuildBattleWave& cell, const Shared<NxRaidWave>& wave) {
        listWave.push_back(&cell);
        // The ticket is captured by itself because `op` is only a reference to the reply, while
        // the button is pressed later.
        cell.SetItem(
            wave, [this, wave] { Reset(wave->id_wave); },
            [this, wave, ticket = op.arr_my_ticket] { Collect(wave->id_wave, ticket); });
        // Comparing the pointers works because selectRaidWave was taken from this same list. The
        // chosen row can't be pressed again.
        if (wave == GuildManager::instance()->selectRaidWave) cell.SelectBtn();
        else cell.UnSelectBtn();
    });
    if (forcedMove) ScrollBattleWaveVerticalPosition();
}

// A list has no length while it is hidden.
void SubUIGuildBattle::ScrollBattleWaveVerticalPosition() {
    // Drops a wait that is still pending, so that repeated calls don't pile up. While the list is
    // hidden the method calls itself again one step later.
    CancelCalls();
    if (!scrollBattleWave->Shown())
        return CallLater(FixedStep::kLength, [this] { ScrollBattleWaveVerticalPosition(); });
    Layout::Rebuild(scrollBattleWave->object);
    scrollBattleWave->SetPosition({0, 0});
}

// Gives an empty reference when the wave has no row, which callers must check.
Ref<ScrollViewGuildBattleWave> SubUIGuildBattle::GetRaidWaveScrollView(int id_wave) const {
    for (const Ref<ScrollViewGuildBattleWave>& cell : listWave)
        if (cell->nx->id_wave == id_wave) return cell;
    return {};
}

void SubUIGuildBattle::SetContents(const Shared<NxRaidInfo>& info) {
    const Ref<GuildManager> guild = GuildManager::instance();
    const Ref<GameManager> game = GameManager::instance();
    // Stored before the early return, so that Collect finds the current boss even when the screen
    // is not open.
    guild->selectRaidInfo = info;
    if (!game->IsOpen(game->uiGuild)) return;  // The title strip belongs to another panel then.
    // A name without "STRKEY" is replaced by a general one, and a level below 1 becomes 1. Both
    // are written into the shared record, from which MapObjectOfBoss later copies them.
    if (info->name.find("STRKEY") == std::string::npos) info->name = Localized("STRKEY#SHIPCARGOBOX");
    info->level = std::max(info->level, 1);

    const Sprite* crewIcon = nullptr;
    // The call also fills crewIcon, so it must come before the two uses of the icon.
    txtRaidName->text = guild->GetSelectWavename(crewIcon, true);
    ShowPicture(*imgRaidEmblem, crewIcon);
    game->uiPoptitle->SetTitle(txtRaidName->text, crewIcon, nullptr);
    // Hit points are a percentage: 45 fills 0.45 of the bar and reads "45%". At 0 or below, the
    // bar gives way to the picture of the destroyed boss.
    imgHp->fill = Clamp01(static_cast<float>(info->hp) / 100);
    txtHp->text = Utills::GetComma1000(std::max(info->hp, 0)) + "%";
    imgHp->object->Parent()->SetActive(info->hp > 0);
    imgDestroyed->object->SetActive(info->hp < 1);
    txtRaidPoint->text = Utills::GetComma1000(info->raid_point);
    // Cells without an entry are hidden, and entries beyond the number of cells are not shown. The
    // rewards below work alike.
    for (int i = 0; i < listBuff.Count(); ++i) {
        listBuff[i]->object->SetActive(i < info->buff.Count());
        if (i < info->buff.Count()) listBuff[i]->SetItem(info->buff[i]->type, info->buff[i]->percent, {});
    }
    for (int i = 0; i < listRwd.Count(); ++i) {
        listRwd[i]->object->SetActive(i < info->reward.Count());
        if (i < info->reward.Count()) listRwd[i]->SetItem(info->reward[i]->id_item, info->reward[i]->num);
    }
}

void SubUIGuildBattle::CreateRightList(const NxRaidInfo& info) {
    txtNoUser->text = Localized("STRKEY#GUILDRAID#NOTRYUSER");
    txtNoUser->object->SetActive(info.ranks.empty());
    // Places follow the order of the ranks in the reply and count from 0; the row adds one.
    int place = 0;
    FillRows(objScrollBattlePerson, info.ranks, [&](ScrollViewGuildBattlePerson& cell, const Shared<NxRaidRank>& rank) {
        cell.SetItem(rank, place++, [this, rank] { OpenSummary(*rank); });
    });
    ScrollBattlePersonVerticalPosition();
}

void SubUIGuildBattle::OpenSummary(const NxRaidRank& member) {
    // Put together before the request and captured by value, so the reply doesn't depend on the
    // member's record still being there.
    const std::string title = Concat("Lv.", member.level, " ", CaptainText(member.name));
    const auto show = [this, title](ReqRaidMonsterBattleDetailOutput& reply) {
        List<std::string> battles;
        for (const auto& battle : reply.battle_data)
            if (!battle->battle_data.empty()) battles.push_back(battle->battle_data);
        if (battles.empty()) PopupManager::instance()->OpenNoticePopup(Localized("STRKEY#ERR#BATTLELOG"), false);
        else uiSituation->Init(battles, title);
    };
    WWWServer::instance()->ReqRaidMonsterBattleDetail(GuildManager::instance()->SelectedWaveId(), member.id_user,
                                                      IfAlive(this, show));
}

void SubUIGuildBattle::SetBtnState(const Shared<NxRaidInfo>& info, const Shared<NxRaidTicket>& ticket) {
    // The button fights while the wave is being fought, collects when a reward waits, and is
    // otherwise disabled, also when the wave has no row. If both hold, fighting comes first.
    const Ref<ScrollViewGuildBattleWave> cell = GetRaidWaveScrollView(info->id_wave);
    const bool fought = cell && cell->nx->status == ERaidBattleType::eBattling;
    btnFunc->interactable = fought || (cell && cell->nx->is_reward == 1);
    imgCollect->object->SetActive(!btnFunc->interactable);
    txtCollect->text = Localized(fought ? "STRKEY#GUILDRAID#TRY" : "STRKEY#WANTED#COLLECTREWARD");
    // The choice is fixed in the handler, so SetBtnState must run again when the wave's state
    // changes.
    Utills::AddButtonEvent(btnFunc, [this, fought, info, ticket] {
        if (fought) Challenge(info, ticket);
        else Collect(info->id_wave, ticket);
    });
}

// Asks for the boss again before the battle, since its hit points may have changed since the page
// was loaded. If it has already fallen, the player is told and the page reloads.
void SubUIGuildBattle::Challenge(const Shared<NxRaidInfo>& info, const Shared<NxRaidTicket>& ticket) {
    const auto open = [this, info, ticket](ReqRaidMonsterOutput& boss) {
        const Ref<GuildManager> guild = GuildManager::instance();
        const Ref<GameManager> game = GameManager::instance();
        guild->nPreHp = boss.hp;
        if (boss.hp < 1) {
            PopupManager::instance()->OpenNoticePopup(Localized("STRKEY#SERVERERR392"), false);
            return Reset(guild->SelectedWaveId());
        }
        game->OpenWormhole();
        if (!game->IsOnTop(game->uiWormhole)) return;  // Panels were still moving.
        SectorManager::instance()->selectSectorObj = MapObjectOfBoss(*info);
        // The wormhole gets a copy of the reply, which is only lent to this handler.
        game->uiWormhole->SetRaidInfo(info, Make<ReqRaidMonsterOutput>(boss), ticket, info->id_wave);
    };
    WWWServer::instance()->ReqRaidMonster(info->id_ai_user, info->id_wave, IfAlive(this, open));
}

void SubUIGuildBattle::Collect(int id_wave, const Shared<NxRaidTicket>& ticket) {
    const auto take = [this, id_wave, ticket](DoRaidMonsterGetRwdOutput& reply) {
        const Ref<GuildManager> guild = GuildManager::instance();
        // The row is looked up when the reply comes, as the list may have been rebuilt meanwhile.
        // Clearing is_reward in the record updates the row and the button without another request.
        if (const Ref<ScrollViewGuildBattleWave> cell = GetRaidWaveScrollView(id_wave)) {
            cell->nx->is_reward = 0;
            cell->SetRewardDisplay();
        }
        guild->GetRaidReward();
        GetRwdAndShowPop(reply.arr_reward);
        // The main button belongs to the wave on show, so collecting from another row leaves it
        // alone.
        if (guild->selectRaidInfo && guild->selectRaidInfo->id_wave == id_wave)
            SetBtnState(guild->selectRaidInfo, ticket);
    };
    WWWServer::instance()->DoRaidMonsterGetRwd(id_wave, IfAlive(this, take));
}

// Books each reward in one of three places: the stocks, the medals or the player's items. For
// stocks the popup shows the amount Shopping::Store returns, which need not be the reward's
// number, and entries of 0 are left out.
void SubUIGuildBattle::GetRwdAndShowPop(const List<Shared<NxRaidRwd>>& rewards) {
    const Ref<WWWServer> server = WWWServer::instance();
    List<Shared<MyItem>> shown;
    for (const Shared<NxRaidRwd>& reward : rewards) {
        const auto* stock = std::ranges::find(kStockRewards, reward->id_item, [](auto& row) { return row.first; });
        int64_t received = reward->num;
        if (stock != std::end(kStockRewards)) received = Shopping::Store(stock->second, reward->num);
        else if (reward->id_item == kMedalReward) server->my_medal += reward->num;
        else PublicFunc::instance()->AddMyItem(reward->id_item, reward->num, true);
        if (received > 0) shown.push_back(Rewarding::Entry(reward->id_item, received));
    }
    if (!shown.empty()) PopupManager::instance()->OpenItemRwdPopup(shown, {});
    if (GameManager::IsCreate()) GameManager::instance()->uiResouce->ShowResInfo();
}

void SubUIGuildBattle::SetTicket(const NxRaidTicket& ticket) {
    txtCount->text = Concat(ticket.tk, "/", ticket.tk_max);
    GuildManager::instance()->raidTicket = ticket.tk;
    SetResetTicket();
}

// Tickets come back at midnight, UTC.
void SubUIGuildBattle::SetResetTicket() {
    // At 18:00 UTC 64,800 seconds of the day have passed, which leaves 21,600, or six hours. At
    // midnight itself the full 86,400 are shown.
    txtResetTiket->text = StartsAnewIn(kSecondsOfDay - Utills::GetTimeStamp() % kSecondsOfDay);
}
