// A line of the guild's feed.
#include "resources/ResManager.h"
#include "shared/replies/GuildReplies.h"
#include "social/PlayerText.h"
#include "social/chat/ScrollViewChat.h"

namespace {

// One row pairs a kind of entry with the key of its sentence, and FeedLine searches the rows by
// `type`.
struct FeedWording {
    EGuildHistory type;
    const char* key;
};

// WaveCleared and WaveCleared2 have no row because FeedLine words them before it looks here.
// Another kind without a row gives an empty line.
constexpr FeedWording kFeedWordings[] = {
    {EGuildHistory::Joined, "STRKEY#GUILD#LOGADD"},
    {EGuildHistory::Founded, "STRKEY#GUILD#LOGCREAT"},
    {EGuildHistory::Left, "STRKEY#GUILD#LOGAWITHDRAW"},
    {EGuildHistory::Expelled, "STRKEY#GUILD#LOGKICK"},
    {EGuildHistory::Appointed, "STRKEY#GUILD#LOGCHANGEPOSITION"},
    {EGuildHistory::Edited, "STRKEY#GUILD#LMODIFY"},
    {EGuildHistory::Dismissed, "STRKEY#GUILD#LOGCHANGEPOSITIONDISMISSAL"},
};

std::string InYellow(const std::string& text) { return Concat("<color=yellow>", text, "</color>"); }

// The value "1" is worded only for Appointed, while "2" is worded for whatever kind comes in. So
// Dismissed with "2" names the second master in yellow, and Dismissed with "1" gives an empty
// text.
std::string PositionInFeed(EGuildHistory type, const std::string& value) {
    if (value == "1" && type == EGuildHistory::Appointed) return InYellow(Localized("STRKEY#GUILD#MASTER"));
    return value == "2" ? InYellow(Localized("STRKEY#GUILD#SECONDMASTER")) : "";
}

std::string FeedLine(const NxGuildUserInfo& entry) {
    const auto type = static_cast<EGuildHistory>(entry.history_type);
    const std::string name = CaptainText(entry.name);
    if (type == EGuildHistory::WaveCleared || type == EGuildHistory::WaveCleared2)
        return Format(Localized("STRKEY#RAIDWAVECOMPLETE1"), name, Localized("STRKEY#GUILDRAID#GATE"),
                      PlayerText(entry.value));
    // std::ranges::find returns the end of the array when no row fits, so that must be tested
    // before `wording` is read.
    const FeedWording* wording = std::ranges::find(kFeedWordings, type, &FeedWording::type);
    if (wording == std::end(kFeedWordings)) return "";
    return Format(Localized(wording->key), InYellow(name), PositionInFeed(type, entry.value));
}

}  // namespace

void ScrollViewChat::SetChat(const NxGuildUserInfo& entry) {
    txtName->text = "";
    txtContents->text = FeedLine(entry);
    txtTime->text = PlayerText(entry.dt_history);
}
