// Labels of the game screen whose words are put together. All others name their text key in the layout and follow the
// language by themselves.
#pragma once

#include "engine/widgets/Widgets.h"

class UILocalizingText : public Component {
public:
    OptionalRef<Label> txt_event_stayment2, txt_event_xmas_period, txt_guild_person_bottom_change,
        txt_guild_person_bottom_changemaster;
    OptionalRef<Label> txt_event_1st_grand1, txt_event_1st_grand2, txt_event_menu2, txt_event_menu3;  // by season

    // Once when the screen starts, and after each change of the language.
    void IntLocalizing();
    void SetSeason(int season);  // 1 to 4 from spring on; others change nothing
    void OnStart() override { IntLocalizing(); }
    FIELDS(txt_event_stayment2, txt_event_xmas_period, txt_guild_person_bottom_change,
           txt_guild_person_bottom_changemaster, txt_event_1st_grand1, txt_event_1st_grand2, txt_event_menu2,
           txt_event_menu3)
};
