// The engine catches what handlers and routines throw, and goes on. A test fails all the same, unless it expected that.
#pragma once

// The running test makes exactly so many handlers throw, on purpose.
void ExpectExceptions(int count);
// The running test makes handlers throw at random.
void AllowExceptions();

// Puts PublicVar and its like back to what a new process has. Done before every test; for tests that restart the game.
void ResetGameStatics();
