// The chat and the system messages. The other captains talk now and then, each in her own language, and answer when
// the player has spoken.
#include "engine/basics/Format.h"
#include "engine/basics/Letters.h"
#include "server/Accounts.h"
#include "server/Script.h"
#include "server/rules/Guilds.h"
#include "server/rules/Numbers.h"
#include "server/rules/Rivals.h"
#include "shared/Languages.h"
#include "shared/PlainText.h"

namespace {

// Keeps the chat channels and the latest piece of news in the shared Talk of Accounts, and makes
// the captains talk without a timer: lines arise only while a request is being handled. Both chat
// scripts go through ChannelAsked, which checks the channel, finds or creates it and lets Chatter
// add what has fallen due; NewLines then picks out what the game lacks. A message of the player
// leaves a name, a language and a short deadline in the channel, and the first request after that
// deadline brings the answer. News runs on its own clock and is also written into channel 0.
constexpr int kGuildChannel = 100, kSystemLine = 1;
constexpr size_t kLinesKept = 50, kLongestLine = 200;
// Used twice: as the number of remarks tried on a first visit, and as the number of latest lines
// in which Remark looks for a repetition.
constexpr int kLinesBeforeArrival = 7;
// All in seconds. The longest silence is also the gap between the remarks of a first visit, so the
// oldest of those seven is dated 6 * 150 = 900 seconds back.
constexpr int kShortestSilence = 40, kLongestSilence = 150, kSecondsToAnswer = 3, kSecondsBetweenNews = 240;

// The order in kTongues matters: TongueOf uses the position as a share, and the first entry stands
// in for a language that isn't listed. Only the answers go through Format; a "{0}" in a remark
// would be shown as it is.
struct Tongue {
    std::string_view code;                      // of its language
    std::vector<std::string> remarks, answers;  // "{0}" is who is answered
};

// clang-format off
const std::vector<Tongue> kTongues = {
    {"en", {"Anybody else stuck at command centre 9?", "Two lasers on one side, never again.", "Selling advice. First one is free.",
          "The Zeta patrols are in a mood today.", "Moved my shields to the front. Best day of my life 😎",
          "There is a monster in this sector that looks like my uncle.", "<size=90>does this\nmake me big?</size>"},
         {"Hello {0}!", "True, {0}.", "Somebody should write that down.", "Try a second aegis shield, {0}.", "Good luck out there."}},
    {"de", {"Mein Hangar ist voll und mein Lager leer.", "Wer kauft eigentlich immer alle Triebwerke?", "Noch ein Kampf, dann gehe ich schlafen."},
         {"Hallo {0}!", "Da hast du recht, {0}.", "Guten Flug!"}},
    {"fr", {"Quelqu'un a vu le Collectionneur ?", "Mes serres brûlent encore.", "Trois canons, zéro bouclier. J'assume."},
         {"Salut {0} !", "Bien dit, {0}.", "Bon vol !"}},
    {"pt", {"Alguém tem ferro sobrando?", "Perdi dez medalhas enquanto almoçava.", "Esse setor é calmo demais."},
         {"Oi, {0}!", "Verdade, {0}.", "Boa sorte por aí."}},
    {"ru", {"Кто опять разбил мою колонию?", "Щиты вперёд, склад назад. Проверено.", "Урана снова не хватает."},
         {"Привет, {0}!", "Согласен, {0}.", "Удачного полёта!"}},
    {"zh-cn", {"有人一起打突袭吗？", "我的机库又满了。", "刚抽到最后一张图纸！"}, {"你好，{0}！", "说得对，{0}。", "祝你好运！"}},
    {"ja", {"シールドは前に置くべきですね。", "また鉄が足りません。", "今日は海賊が多いなあ。"}, {"こんにちは、{0}さん！", "{0}さんの言う通り。", "よい旅を！"}},
    {"ko", {"같이 레이드 하실 분?", "수리가 아직도 안 끝났어요.", "드디어 골드 리그에 올라갔다!"}, {"안녕하세요, {0}님!", "맞아요, {0}님.", "행운을 빌어요!"}},
    {"th", {"มีใครเจอสัตว์ประหลาดในเซกเตอร์นี้บ้าง", "เหล็กหมดอีกแล้ว", "วันนี้ชนะติดกันสามครั้งเลย"}, {"สวัสดี {0}!", "จริงด้วย {0}", "ขอให้โชคดีนะ"}}};
// clang-format on

// Each captain keeps to one language; a third of them write English.
const Tongue& TongueOf(const Rival& rival) {
    // Nine tongues take the shares 0 to 8, and 9 to 12 fall back to the first. Id 17 gives share
    // 4, Russian; id 22 gives share 9, English. A tongue added at the end takes one share from
    // English.
    constexpr size_t kShares = 13;
    const size_t share = static_cast<size_t>(rival.id) % kShares;
    return kTongues[share < kTongues.size() ? share : 0];
}

// Who has a say in a channel: everybody, those in the sector, or the comrades.
std::vector<const Rival*> Speakers(const ChatChannel& channel, const Captain& listener) {
    std::vector<const Rival*> speakers;
    if (channel.sector == kGuildChannel) {
        // A member who isn't among the rivals has no voice here and is skipped, so the list may be
        // empty even in a guild that has members.
        for (const Comrade& comrade : listener.guild.members)
            if (const Rival* rival = Rivals::Find(comrade.id)) speakers.push_back(rival);
        return speakers;
    }
    for (const Rival& rival : Rivals::All())
        if (channel.sector == 0 || rival.sector == channel.sector) speakers.push_back(&rival);
    return speakers;
}

// The numbers come from one counter for all channels. Within a channel they have gaps but always
// rise, and NewLines relies on that when it stops at the first line already seen. One line is
// added per call, so dropping one from the front is enough to keep the limit.
void Say(ChatChannel& channel, NxChat line, int language) {
    line.id_chat = ++Accounts::Here().talk.lastLine;
    line.language_code = language;
    channel.lines.push_back(line);
    if (channel.lines.size() > kLinesKept) channel.lines.erase(channel.lines.begin());
}

// The tongue is passed in because it need not be the speaker's own: an answer comes in the
// language of whoever is answered. The time may lie in the past, as it does for the remarks of a
// first visit.
void Speak(ChatChannel& channel, const Rival& rival, const Tongue& tongue, const std::string& words, int64_t when) {
    const int language = Language::OfDevice(tongue.code).number;
    Say(channel, NxChat(0, 0, RankOf(rival.medals), rival.name, words, when, rival.id), language);
}

// Nobody repeats what can still be read.
void Remark(ChatChannel& channel, const Rival& rival, int64_t when) {
    const Tongue& tongue = TongueOf(rival);
    const std::string& words = Dice::Pick(tongue.remarks);
    // The smaller of the two counts keeps the start inside the list: with three lines in the
    // channel, all three are compared. If the chosen remark is among them, nothing is said this
    // time and no other is tried.
    const auto recent = channel.lines.end() - std::min(channel.lines.Count(), kLinesBeforeArrival);
    if (std::none_of(recent, channel.lines.end(), [&](const NxChat& line) { return line.msg == words; }))
        Speak(channel, rival, tongue, words, when);
}

void Chatter(ChatChannel& channel, const Captain& listener) {
    const int64_t now = Accounts::Here().now;
    if (now < channel.nextRemark) return;
    // 0 means that nobody has asked for this channel yet. It has to be read before the next line
    // overwrites it.
    const bool firstVisit = channel.nextRemark == 0;
    channel.nextRemark = now + Dice::Roll(kShortestSilence, kLongestSilence);
    const std::vector<const Rival*> speakers = Speakers(channel, listener);
    if (speakers.empty()) return;
    // Taking the name out gives one answer per question. If the player speaks twice before it
    // comes, only the later name and language count. With no speakers the function has already
    // returned, so the name waits for a later round.
    if (const std::string name = std::exchange(channel.toAnswer, {}); !name.empty()) {
        const auto hers = std::ranges::find(kTongues, Language::Of(channel.language).code, &Tongue::code);
        const Tongue& tongue = hers == kTongues.end() ? kTongues.front() : *hers;
        const Rival& somebody = *Dice::Pick(speakers);
        return Speak(channel, somebody, tongue, Format(Dice::Pick(tongue.answers), name), now);
    }
    // On a first visit this counts from 6 down to 0, so the oldest remark is added first and the
    // lines stay in order of time. Otherwise it runs once, with the present time.
    for (int ago = firstVisit ? kLinesBeforeArrival - 1 : 0; ago >= 0; --ago)
        Remark(channel, *Dice::Pick(speakers), now - ago * kLongestSilence);
}

ChatChannel& ChannelAt(int sector, int guild) {
    List<ChatChannel>& channels = Accounts::Here().talk.channels;
    for (ChatChannel& channel : channels)
        if (channel.sector == sector && channel.guild == guild) return channel;
    ChatChannel& channel = channels.emplace_back();
    channel.sector = sector;
    channel.guild = guild;
    return channel;
}

// The channel that was asked for, with what has been said since. A guild's is for its members alone.
ChatChannel& ChannelAsked(const Captain& listener, const Asked& asked) {
    const int sector = asked["id_sector"].AsInt();
    // The guild number counts only in the guild channel. Elsewhere it is set to 0, or a stray id
    // in the request would open a second channel for the same sector.
    const int guild = sector == kGuildChannel ? asked["id_guild"].AsInt() : 0;
    if (sector < 0 || sector > kGuildChannel) Refuse(0);
    // These checks must stay ahead of ChannelAt, which creates a channel for whatever numbers it
    // gets. Guild 0 is refused separately, because it would otherwise match a listener whose guild
    // id is 0.
    if (sector == kGuildChannel && (guild == 0 || listener.guild.id != guild)) Refuse(0);
    ChatChannel& channel = ChannelAt(sector, guild);
    // Runs before the reply is put together, so a remark that has just fallen due is already part
    // of it.
    Chatter(channel, listener);
    return channel;
}

// Only what the game has not seen yet, the newest first.
ChatOutput NewLines(const ChatChannel& channel, int seen) {
    ChatOutput reply;
    reply.id_chat_last = channel.lines.empty() ? 0 : channel.lines.back().id_chat;
    reply.arr_chat.MarkSent();
    for (auto line = channel.lines.rbegin(); line != channel.lines.rend() && line->id_chat > seen; ++line) {
        NxChat& told = *reply.arr_chat.emplace_back(Make<NxChat>(*line));
        // The game is told the age of a line in seconds, not its time. The stored line keeps the
        // time, since only the copy is changed.
        told.dt_input = std::max<int64_t>(0, Accounts::Here().now - line->dt_input);
        told.is_pre_data = 1;
    }
    return reply;
}

const Script scChat("sc_chat.php", [](Captain& captain, const Asked& asked) {
    return NewLines(ChannelAsked(captain, asked), asked["id_chat"].AsInt());
});

// Who is speaking is known by the session, whatever name the request brings.
const Script doChat("do_chat.php", [](Captain& captain, const Asked& asked) {
    // Cut while it is a row of letters and only then turned back into text, so that the cut can't
    // fall inside a letter of several bytes.
    const std::string words = ToText(ToLetters(asked["msg"].AsText()).substr(0, kLongestLine));
    if (IsBlank(words)) Refuse(0);
    const std::string name = NameOfComrade(captain, captain.id);
    const int language = asked["language_code"].AsInt();
    // Comes before the player's own line: a wrong channel is refused before anything is said, and
    // a remark that was due stands ahead of the message.
    ChatChannel& channel = ChannelAsked(captain, asked);
    Say(channel, NxChat(0, 0, RankOf(captain.medals), name, words, captain.now, captain.id), language);
    // Must follow ChannelAsked, whose Chatter would otherwise use up the name or set its own
    // silence over the deadline. Whoever speaks at 1000 finds the answer with the first request
    // from 1003 on.
    channel.toAnswer = name;
    channel.language = language;
    channel.nextRemark = captain.now + kSecondsToAnswer;
    return NewLines(channel, asked["id_chat"].AsInt());
});

// Somebody has found a blueprint. All hear of it, and it stands in their channel.
void AnnounceFind(Talk& talk, int64_t now) {
    std::vector<std::string> finds;
    for (const auto& [id, item] : Numbers().dicLUTItem)
        if (item->name.starts_with("STRKEY#ITEM#BP")) finds.push_back(item->name);
    const std::string& finder = Dice::Pick(Rivals::All()).name;
    // Only the latest news is kept, and the counter beside it tells a game whether it has heard
    // it. The text is a key followed by the finder's name and the item's own key, set apart by
    // "@".
    talk.news = Concat("STRKEY#SYSMSG01@", finder, "@", Dice::Pick(finds));
    ++talk.lastNews;
    Say(ChannelAt(0, 0), NxChat(0, kSystemLine, 0, "", talk.news, now, 0), 0);
}

const Script scSystemMsg(
    "sc_system_msg.php",
    [](Captain&, const Asked& asked) {
        Talk& talk = Accounts::Here().talk;
        const int64_t now = Accounts::Here().now;
        // When this is 0, the latest news is told only if this very request finds the clock run
        // out.
        const int seen = asked["id_system_msg"].AsInt();
        const bool due = now >= talk.nextNews;
        const Captain* listener = Accounts::Here().Latest();
        const bool inTutorial = listener && listener->tutorial != -1;  // News would lie over its dialogues.
        if (due && talk.nextNews != 0 && !inTutorial) AnnounceFind(talk, now);
        // Moves on even when nothing was announced. The first request of all therefore only starts
        // the clock, and news that falls due during the tutorial is dropped, not saved up.
        if (due) talk.nextNews = now + kSecondsBetweenNews;
        SystemMsgOutput reply;
        reply.id_system_msg_last = talk.lastNews;
        reply.arr_msg.MarkSent();
        // A game that has only just started is not told what happened before.
        if (talk.lastNews > seen && (due || seen > 0)) reply.arr_msg.push_back(talk.news);
        reply.server_time = static_cast<int>(now);
        return reply;
    },
    Script::For::Anybody);

}  // namespace
