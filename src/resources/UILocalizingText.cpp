/*
 * Fills the labels whose words are put together from several keys, names or dates, and then has
 * the other panels of the game renew their own texts. IntLocalizing runs at the start and can be
 * called again at any time, since it only assigns anew. The season labels hang on SetSeason, which
 * it calls on the way.
 */
#include "resources/UILocalizingText.h"

#include "boot/settings/UIOption.h"
#include "game/GameManager.h"
#include "game/home/UIMainPanel.h"
#include "game/home/UIMainSideBtn.h"
#include "game/home/UIResouceInfoPanel.h"
#include "map/SectorManager.h"
#include "map/universe/UIUniverse.h"
#include "market/inventory/UIInventory.h"
#include "missions/events/UIKivPannel.h"
#include "net/WWWServer.h"
#include "partsui/crafting/SubUICraftEquipMix.h"
#include "popups/drawer/ModalPopScrollView.h"
#include "resources/ResManager.h"
#include "shared/replies/PlayerReplies.h"
#include "social/chat/ChatController.h"
#include "social/ranking/UIRanking.h"

template struct Registered<UILocalizingText>;

namespace {

// A label that is not set is passed over.
void Show(const OptionalRef<Label>& label, const std::string& text) {
    if (label) label->text = text;
}

struct Day {
    int year = 0, month = 0, day = 0;
};

// sscanf stops after the third number, so "2021-01-02 10:00" gives its day too. Fewer than three
// numbers, or an empty text, give nothing.
std::optional<Day> DayOf(const std::string& date) {
    Day day;
    if (std::sscanf(date.c_str(), "%d-%d-%d", &day.year, &day.month, &day.day) != 3) return {};
    return day;
}

// The holiday that the server announces, or the first one.
std::string HolidayPeriod() {
    Day from{2020, 12, 17};
    std::optional<Day> to = Day{2021, 1, 2};
    if (const auto& player = WWWServer::instance()->nx_basic)
        if (const auto start = DayOf(player->event_start_date)) {
            from = *start;
            // Replaced even when the end can't be read, so that an announced start never stands
            // beside the built-in end.
            to = DayOf(player->event_end_date);
        }
    // Without an end only the start is named: this key takes three numbers, the other one six.
    if (!to) return Format(Localized("STRKEY#EVENT#PERIOD5"), from.year, from.month, from.day);
    return Format(Localized("STRKEY#EVENT#PERIOD"), from.year, from.month, from.day, to->year, to->month, to->day);
}

}  // namespace

void UILocalizingText::IntLocalizing() {
    Show(txt_event_stayment2, Localized("STRKEY#EVENTSTAYMENT2") + "\n" + Localized("STRKEY#EVENTSTAYMENT3"));
    Show(txt_event_xmas_period, HolidayPeriod());
    Show(txt_guild_person_bottom_change,
         Format(Localized("STRKEY#GUILD#MANDATE"), Localized("STRKEY#GUILD#SECONDMASTER")));
    Show(txt_guild_person_bottom_changemaster,
         Format(Localized("STRKEY#GUILD#MANDATE"), Localized("STRKEY#GUILD#MASTER")));
    // Puts the season labels back to spring; whoever wants another season calls SetSeason after
    // this.
    SetSeason(1);
    // The labels above need no GameManager, so they are filled before this way out.
    if (!GameManager::IsCreate()) return;
    const GameManager& game = *GameManager::instance();
    if (game.uiResouce) game.uiResouce->InitLocal();
    if (game.uiOption) game.uiOption->InitLanguage();
    if (game.uiKiv) game.uiKiv->InitLocal();
    if (game.uiUniverse) game.uiUniverse->InitLocalSectorName();
    if (game.uiInventory) {
        game.uiInventory->InitLocalizing();
        game.uiInventory->subUICraftEquipMix->InitLocal();
    }
    if (game.uiRanking) game.uiRanking->InitLocal();
    if (game.uiMainSideBtn) game.uiMainSideBtn->chatController->InitLocal();
    if (game.sm) game.sm->InitBillboard();
    if (game.home && game.modalPopScrollView) game.modalPopScrollView->ResetModalPopScrollView();
    if (game.uiMain) game.uiMain->InitLocal();
}

void UILocalizingText::SetSeason(int season) {
    static constexpr std::array names = {"SPRING", "SUMMER", "FALL", "WINTER"};
    // One comparison refuses both sides: season 0 wraps to a huge index, and season 5 gives 4, the
    // size of the list.
    const size_t index = static_cast<size_t>(season - 1);
    if (index >= names.size()) return;
    Show(txt_event_1st_grand1, Localized(Concat("STRKEY#WELCOME#", names[index])));
    Show(txt_event_1st_grand2, Localized(Concat("STRKEY#WELCOME#", names[index])));
    Show(txt_event_menu2, Localized(Concat("STRKEY#EVENTNEWBIEMENU#", names[index])));
    Show(txt_event_menu3, Localized(Concat("STRKEY#EVENTSTAYMENU#", names[index])));
}
