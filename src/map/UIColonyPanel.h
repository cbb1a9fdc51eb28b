// The player's colonies.
#pragma once

#include "game/PlainPanel.h"
#include "requests/SectorReplies.h"

class UIColonyPanel : public PlainPanel {
public:
    Shared<ColonyItct> colonyItct;
    List<Shared<MyColony>> colonies;
    UIColonyPanel() : PlainPanel(EUiAnimation::mycolony_show, EUiAnimation::mycolony_hide) {}
    void SetMyColony(const ReqMyColonyOutput& reply) { colonies = reply.arr_my_colony; }
};
