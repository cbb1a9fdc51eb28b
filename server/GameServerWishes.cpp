// What tours, tests and developers can ask of the server by name.
#include <sstream>

#include "server/GameServer.h"
#include "server/rules/Attacks.h"
#include "server/rules/Items.h"
#include "server/rules/Ship.h"
#include "server/rules/Story.h"
#include "shared/PartKinds.h"

namespace {

// Holds only a reference, so the words must outlive it.
struct Wish {
    const std::multimap<std::string, std::string>& words;

    bool Has(const char* key) const { return words.contains(key); }
    std::string Word(const char* key) const { return Has(key) ? words.find(key)->second : std::string(); }
    // The fallback is for a missing word only. A word that is no number reads as 0: level=x gives
    // 0 even where 1 is the fallback.
    int Number(const char* key, int otherwise = 0) const { return Has(key) ? std::atoi(Word(key).c_str()) : otherwise; }
};

// Refuse ends the wish with a Refusal, which Control turns into false. The gifts call this before
// they change anything.
void CheckPartExists(int kind, int level) {
    if (!Numbers().GetGeneralParts(kind, level)) Refuse(0);
}

void GivePart(Captain& captain, const Wish& wish) {
    const int kind = wish.Number("kind"), level = wish.Number("level", 1);
    CheckPartExists(kind, level);
    OwnPart& part = AddPart(captain, kind, level, wish.Number("x"), wish.Number("y"));
    // x alone decides: with y but no x the part still goes into the hold.
    if (!wish.Has("x")) IntoHold(captain, part);
}

void GiveItem(Captain& captain, const Wish& wish) {
    const int kind = wish.Number("kind"), count = wish.Number("count", 1);
    if (!IsEquipment(kind)) return AddItem(captain, kind, count);
    // Each piece of equipment is an entry of its own, while other items are added by count and
    // have no use for a grade.
    for (int i = 0; i < count; ++i) captain.items.push_back(MakeEquipment(captain, kind, wish.Number("grade", 1)));
}

void SetLevel(Captain& captain, const Wish& wish) {
    const int kind = wish.Number("kind", Comandcenter), level = wish.Number("level");
    CheckPartExists(kind, level);
    // Reaches every part of the kind, those in the hold as well.
    for (OwnPart& part : captain.parts)
        if (part.kind == kind) part.level = level;
}

void Damage(Captain& captain, const Wish& wish) {
    int left = wish.Number("count", 1);
    // left counts down last in the condition, so only whole parts on the ship use it up: of parts
    // at 100, 60 and 100, count=2 hits the first and the third. The cap of 99 makes sure that a
    // part once hit is no longer whole, and that the next such wish finds others.
    for (OwnPart& part : captain.parts)
        if (!part.stored && !part.working && part.durability == 100 && left-- > 0)
            part.durability = std::clamp(wish.Number("durability"), 0, 99);
}

void SetMedals(Captain& captain, const Wish& wish) { captain.medals = wish.Number("count"); }

void LockMenu(Captain& captain, const Wish& wish) { std::erase(captain.menus, wish.Number("menu")); }

void SetSector(Captain& captain, const Wish& wish) { captain.sector = wish.Number("id"); }

void SetStocks(Captain& captain, const Wish& wish) {
    Stocks& stocks = captain.stocks;
    // An absent name leaves its stock alone, which iron=0 does not: it empties it.
    for (const auto& [name, stock] : {std::pair{"food", &stocks.food},
                                      {"iron", &stocks.iron},
                                      {"core", &stocks.core},
                                      {"uranium", &stocks.uranium}})
        if (wish.Has(name)) *stock = wish.Number(name);
}

void SetStory(Captain& captain, const Wish& wish) {
    if (wish.Has("mission")) AddMission(captain, wish.Number("mission"));
    if (!wish.Has("event")) return;
    if (!Numbers().dicLUTEvent.Contains(wish.Number("event"))) Refuse(0);
    captain.events.push_back({captain.NewId(), wish.Number("event")});
}

}  // namespace

bool GameServer::Control(const std::multimap<std::string, std::string>& words) {
    const Wish wish{words};
    const std::string script = wish.Word("script");
    // A gift runs inside Arrange, so the lock is held and it must work on the captain alone.
    const auto give = [&](void (*gift)(Captain&, const Wish&)) {
        Arrange([&](Captain& captain) { gift(captain, wish); });
    };
    // Refuse here is the server's own, which sets up a trouble; the gifts above call the free
    // function of that name, which ends the wish.
    const std::map<std::string, std::function<void()>> wishes = {
        {"refuse", [&] { Refuse(script, wish.Number("ecode"), wish.Number("detail")); }},
        {"stall", [&] { Stall(script, wish.Number("seconds")); }},
        {"garbage", [&] { AnswerGarbage(script); }},
        {"nothing", [&] { AnswerNothing(script); }},
        {"break", [&] { BreakOff(script); }},
        {"hangup", [&] { HangUp(script); }},
        {"status", [&] { AnswerStatus(script, wish.Number("status")); }},
        {"behave", [&] { Behave(script); }},
        {"pass", [&] { Pass(wish.Number("seconds")); }},
        {"part", [&] { give(GivePart); }},
        {"item", [&] { give(GiveItem); }},
        {"level", [&] { give(SetLevel); }},
        {"damage", [&] { give(Damage); }},
        {"medals", [&] { give(SetMedals); }},
        {"lock", [&] { give(LockMenu); }},
        {"attack", [&] { Arrange(Ambush); }},
        {"story", [&] { give(SetStory); }},
        {"sector", [&] { give(SetSector); }},
        {"stocks", [&] { give(SetStocks); }},
    };
    const auto found = wishes.find(wish.Word("do"));
    if (found == wishes.end()) return false;
    try {
        found->second();
    } catch (const Refusal&) {
        return false;
    }
    return true;
}

void GameServer::Obey(const std::string& wish) {
    std::multimap<std::string, std::string> words;
    std::istringstream text(wish);
    for (std::string word; text >> word;) {
        // A word without a sign becomes a key with an empty value. Only the first sign divides:
        // a=b=c gives a and b=c.
        const size_t sign = std::min(word.find('='), word.size());
        words.emplace(word.substr(0, sign), word.substr(std::min(sign + 1, word.size())));
    }
    if (!Control(words)) throw std::runtime_error("the server can't grant " + wish);
}
