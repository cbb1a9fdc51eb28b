// What a saved game holds may be older than this server's tables, damaged, or written by hand. It is made safe once,
// when it is read, so that no rule has to expect a layout, a colony or a part that can't be.
#pragma once

struct Accounts;

void MakeSound(Accounts& accounts);
