#include "missions/EventManager.h"

#include "net/WWWServer.h"

template struct Registered<EventManager>;

void EventManager::MainCheckWithData(const List<Shared<NxEvent>>& events, bool) { SetEvents(events); }

void EventManager::SetEvents(const List<Shared<NxEvent>>& events) {
    arrEvent = events;
    for (const Shared<NxEvent>& event : arrEvent)
        if (const Shared<LUTEvent>* row = WWWServer::instance()->dicLUTEvent.Find(event->id_lut_event))
            event->lut = *row;
}

int EventManager::GetLutEventId(int id_event) {
    for (const Shared<NxEvent>& event : arrEvent)
        if (event->id_event == id_event) return event->id_lut_event;
    return 0;
}

bool EventManager::IsEventIngCheck(int id_lut_event) {
    int id_event = 0;
    return IsEventIngCheck(id_lut_event, id_event);
}

bool EventManager::IsEventIngCheck(int id_lut_event, int& id_event) {
    for (const Shared<NxEvent>& event : arrEvent)
        if (event->id_lut_event == id_lut_event) return id_event = event->id_event, true;
    return false;
}
