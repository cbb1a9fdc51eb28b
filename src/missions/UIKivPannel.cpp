/*
 * Registers the panel and gives two of its methods empty bodies, so calling them changes nothing.
 */
#include "missions/UIKivPannel.h"

template struct Registered<UIKivPannel>;

void UIKivPannel::AddMontlyAccCount() {}

void UIKivPannel::ReceivedEvent(int, const ReqEventOutput&) {}
