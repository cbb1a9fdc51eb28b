// What a saved game holds may be older than this server's tables, damaged, or written by hand. It is made safe once,
// when it is read, so that no rule has to expect a layout, a colony or a part that can't be.
#pragma once

struct Accounts;

// False when a captain has no ship to come back to; then an earlier state is better.
bool MakeSound(Accounts& accounts);
