#pragma once

#include <string>

// Has the device open a web page, or begin an e-mail. Where it can't, the player is told the address, to use it
// elsewhere.
void OpenLink(const std::string& address);
