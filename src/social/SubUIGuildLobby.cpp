/*
 * Instantiates the registration template for SubUIGuildLobby and defines nothing else.
 */
#include "social/SubUIGuildLobby.h"

template struct Registered<SubUIGuildLobby>;
