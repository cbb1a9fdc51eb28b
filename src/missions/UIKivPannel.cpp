#include "missions/UIKivPannel.h"

static const Registered<UIKivPannel> registered;

void UIKivPannel::AddMontlyAccCount() {}

void UIKivPannel::ReceivedEvent(int, const ReqEventOutput&) {}
