// The engine catches what handlers and routines throw, and goes on. A test fails all the same, unless it expected that.
#pragma once

// The running test makes exactly so many handlers throw, on purpose.
void ExpectExceptions(int count);
// The running test makes handlers throw at random.
void AllowExceptions();
