// The scenario: events that the server sends and that react to what the player does.
#pragma once

#include "core/MonoSingleton.h"

class EventManager : public MonoSingleton<EventManager> {
public:
    int GetLutEventId(int id_event);
};
