/*
 * Lists the members and, in edit mode, lets those with a position tick some and act on them.
 * ResetPerson asks the server; the answer goes through SetEditMode and ShowMembers to
 * CreateScrollView, which draws GuildManager's list. The callbacks of the actions redraw from that
 * same list. The field bEditMode decides the kind of row, and listScroll holds the rows of the
 * last drawing, from which Ticked collects the users for each action.
 */
#include "social/guild/SubUIGuildPerson.h"

#include "core/Utills.h"
#include "game/GameManager.h"
#include "game/Visit.h"
#include "game/home/UIMainPanel.h"
#include "net/WWWServer.h"
#include "resources/ResManager.h"
#include "shared/replies/SocialReplies.h"
#include "ship/PartsManager.h"
#include "social/guild/GuildManager.h"
#include "social/guild/ScrollViewGuildUser.h"
#include "social/guild/UIGuild.h"

template struct Registered<SubUIGuildPerson>;

namespace {

bool IsNoSubMaster(const NxGuildUserInfo& member) {
    return member.id_guild_position != EGuildPosition::eGuildSubMaster;
}

// The sort key is the number of the position, with 0 and below moved to the end: 3, 0, 1 becomes
// 1, 3, 0.
int PlaceAmongMembers(const Shared<NxGuildUserInfo>& member) {
    const int position = static_cast<int>(member->id_guild_position);
    return position > 0 ? position : std::numeric_limits<int>::max();
}

}  // namespace

SubUIGuildPerson::SubUIGuildPerson() = default;

void SubUIGuildPerson::ResetPerson() {
    bEditMode = false;
    ShowTools();
    // Clears the rows of an earlier visit, so they can't be tapped while the new list loads.
    CreateScrollView({});
    scrollrect->SetPosition({0, 1});
    objLoading->SetActive(true);
    const auto came = [this](ReqMyGuildInfoOutput&) {
        objLoading->SetActive(false);
        // Passes the present mode through the check again, as her position may differ after the
        // reply, and draws the members.
        SetEditMode(bEditMode);
    };
    const auto failed = [this](const DefaultMsg&) {
        objLoading->SetActive(false);
        GameManager::instance()->uiGuild->OfferRetry(EGuildUIPage::person);
    };
    GuildManager::instance()->GetMyGuild(IfAlive(this, came), EGuildListType::eUser, IfAlive(this, failed));
    Utills::AddButtonEvent(btnOption, [this] { SetEditMode(true); });
    Utills::AddButtonEvent(btnCom, [this] { SetEditMode(false); });
    Utills::AddButtonEvent(btnSetSubMaster, [this] { ChangeSubMasters(); });
    Utills::AddButtonEvent(btnChangeMaster, [this] { HandOver(); });
    Utills::AddButtonEvent(btnKick, [this] { Expel(); });
}

void SubUIGuildPerson::SetEditMode(bool edit) {
    // An ordinary member never gets into edit mode; asking for it leaves it off.
    bEditMode = edit && GuildManager::instance()->id_guild_position != EGuildPosition::eGuildNomal;
    ShowTools();
    ShowMembers();
}

void SubUIGuildPerson::ShowTools() {
    const EGuildPosition position = GuildManager::instance()->id_guild_position;
    btnOption->object->SetActive(!bEditMode && position != EGuildPosition::eGuildNomal);
    btnCom->object->SetActive(bEditMode);
    objBttomMenu->SetActive(bEditMode);
    btnChangeMaster->object->SetActive(position == EGuildPosition::eGuildMaster);
}

void SubUIGuildPerson::ShowMembers() { CreateScrollView(GuildManager::instance()->GetGuildUser()); }

void SubUIGuildPerson::CreateScrollView(List<Shared<NxGuildUserInfo>> members) {
    // Members of equal position keep the order they came in. The list is a copy, so neither the
    // sorting nor the removal below touches the caller's.
    std::ranges::stable_sort(members, {}, PlaceAmongMembers);
    // Leaves out her own row, so that she can't tick herself for dismissal or expulsion.
    if (bEditMode)
        std::erase_if(members, [](const auto& member) { return member->id_user == WWWServer::instance()->id_user; });
    // Rows of the last drawing must go first, or Ticked would still count them.
    listScroll.clear();
    FillRows(scrollView, members, [this](ScrollViewGuildUser& row, const Shared<NxGuildUserInfo>& member) {
        listScroll.push_back(&row);
        if (bEditMode) row.SetUserInfoEditor(member, [this] { CheckBtn(); });
        else row.SetUserInfo(member, [this, member] { ShowShip(*member); });
    });
    EnableTools();
}

void SubUIGuildPerson::EnableTools() {
    const bool any = !Ticked().empty();
    for (const Ref<Button>& tool : {btnSetSubMaster, btnChangeMaster, btnKick}) tool->interactable = any;
}

// Without `fits` every ticked row counts.
List<int> SubUIGuildPerson::Ticked(const std::function<bool(const NxGuildUserInfo&)>& fits) const {
    List<int> users;
    for (const Ref<ScrollViewGuildUser>& row : listScroll)
        if (row->IsSelected() && (!fits || fits(*row->nxInfo))) users.push_back(row->nxInfo->id_user);
    return users;
}

// True if every ticked member is a sub-master, and also if nobody is ticked; callers have to test
// for that themselves.
bool SubUIGuildPerson::CheckDisMissalSubMaster() const { return Ticked(IsNoSubMaster).empty(); }

void SubUIGuildPerson::CheckBtn() {
    // The label has to name what ChangeSubMasters would do, so both ask the same method.
    const char* deed = CheckDisMissalSubMaster() ? "STRKEY#GUILD#DISMISSAL" : "STRKEY#GUILD#MANDATE";
    txtSubMaster->text = Format(Localized(deed), Localized("STRKEY#GUILD#SECONDMASTER"));
    EnableTools();
}

void SubUIGuildPerson::ChangeSubMasters() {
    const bool dismiss = CheckDisMissalSubMaster();
    // If a sub-master and an ordinary member are ticked together, this is an appointment and only
    // the ordinary one is sent. If all are sub-masters, all are dismissed.
    const List<int> users = dismiss ? Ticked() : Ticked(IsNoSubMaster);
    if (users.empty()) return;
    GuildManager::instance()->DoChangeGuildUserPosition(
        users, dismiss ? EGuildPosition::eGuildNomal : EGuildPosition::eGuildSubMaster,
        dismiss ? EMandateType::eDisMissal : EMandateType::eMandate, IfAlive(this, &SubUIGuildPerson::ShowMembers));
}

void SubUIGuildPerson::HandOver() {
    if (const List<int> users = Ticked(); !users.empty())
        GuildManager::instance()->DoChangeGuildUserPosition(users, EGuildPosition::eGuildMaster, EMandateType::eMandate,
                                                            IfAlive(this, [this] { SetEditMode(false); }));
}

void SubUIGuildPerson::Expel() {
    // Edit mode stays on, so she can go on with the remaining members.
    if (const List<int> users = Ticked(); !users.empty())
        GuildManager::instance()->DoDeleteGuildUser(users, IfAlive(this, &SubUIGuildPerson::ShowMembers));
}

void SubUIGuildPerson::ShowShip(const NxGuildUserInfo& captain) {
    if (GameManager::instance()->bChangeUIAnimation) return;
    // The name is copied, because `captain` is only a reference and may be gone when the answer
    // comes. A ship without parts is not visited.
    const auto show = [name = captain.name](BattleLogShipOutput& ship) {
        if (!ship.arrParts.empty()) VisitShip(&GameManager::ShowLeagueShipGuild, ship, name);
    };
    WWWServer::instance()->ReqBattleLogShip(captain.id_user, false, IfAlive(this, show));
}
