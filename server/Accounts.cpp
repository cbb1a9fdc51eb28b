/*
 * Looks up players in one list and takes in new ones. A lookup walks the list from the front and
 * gives the first match, or null. Add equips a newcomer according to the advanced and tutorial
 * flags, so these have to be set before it runs. While a Use lives, Here gives its accounts to
 * code on the same thread.
 */
#include "server/Accounts.h"

#include "server/rules/Fleet.h"
#include "server/rules/Story.h"
#include "server/rules/Time.h"
#include "server/tables/StoryKinds.h"

namespace {

thread_local Accounts* present = nullptr;

template <class Wanted>
Captain* Find(List<Captain>& captains, const Wanted& wanted) {
    const auto found = std::find_if(captains.begin(), captains.end(), wanted);
    return found == captains.end() ? nullptr : &*found;
}

}  // namespace

// Needs a living Use on this thread; InUse tells whether there is one.
Accounts& Accounts::Here() { return *present; }
bool Accounts::InUse() { return present != nullptr; }
Accounts::Use::Use(Accounts& accounts) { present = &accounts; }
Accounts::Use::~Use() { present = nullptr; }

Captain* Accounts::BySession(const std::string& skey) {
    // An empty key finds nobody, even if a captain's own key is empty.
    return skey.empty() ? nullptr : Find(captains, [&](const Captain& captain) { return captain.skey == skey; });
}
Captain* Accounts::ByLogin(int provider, const std::string& id) {
    return Find(captains, [&](const Captain& captain) {
        const std::string* linked = captain.links.Find(std::to_string(provider));
        return linked && *linked == id;
    });
}
Captain* Accounts::ByDevice(const std::string& device) {
    return device.empty() ? nullptr : Find(captains, [&](const Captain& captain) { return captain.device == device; });
}
Captain* Accounts::ById(int id) {
    return Find(captains, [id](const Captain& captain) { return captain.id == id; });
}

Captain& Accounts::Add(const std::string& device) {
    Captain& captain = captains.emplace_back();
    captain.id = nextId++;
    captain.device = device;
    captain.since = captain.now = now;
    captain.layouts.push_back({true, {}});
    // 0 starts the tutorial and -1 means none. An advanced server has none, whatever its tutorial
    // flag says.
    captain.tutorial = tutorial && !advanced ? 0 : -1;
    if (advanced) fleet::BoardFlagship(captain);
    else fleet::BoardFirstShip(captain);

    Mail& welcome = SendMail(captain, "STRKEY#MAIL#WELCOME#TITLE", "STRKEY#MAIL#WELCOME#TEXT");
    welcome.food_num = welcome.iron_num = 1'000;
    welcome.is_permanent = captain.tutorial != -1;  // The tutorial can't go on without it.
    if (captain.tutorial == -1 && !advanced) captain.quests.push_back(story::kPrologueQuest);
    OpenQuests(captain);
    return captain;
}
