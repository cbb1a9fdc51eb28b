/*
 * Only registers the page's component, which has no behaviour of its own.
 */
#include "social/guild/SubUIGuildLobby.h"

template struct Registered<SubUIGuildLobby>;
