// The player's colonies.
#pragma once

#include "core/PlainPanel.h"
#include "shared/replies/SectorReplies.h"

class UIColonyPanel : public PlainPanel {
public:
    Shared<ColonyItct> colonyItct;
    List<Shared<MyColony>> colonies;
    UIColonyPanel() : PlainPanel(EUiAnimation::mycolony_show, EUiAnimation::mycolony_hide) {}
    // Replaces the whole list, so colonies that the reply leaves out are gone; colonyItct keeps
    // its value.
    void SetMyColony(const ReqMyColonyOutput& reply) { colonies = reply.arr_my_colony; }
};
