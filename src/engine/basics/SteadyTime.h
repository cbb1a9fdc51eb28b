// Seconds since 1970, by the device's clock as it stood when the program began. From there they count on by themselves,
// also while the device sleeps: whoever sets that clock meanwhile, by hand or from the network, neither ends what runs
// nor loses what was made. Any thread may ask.
#pragma once

double SteadyTime();

// Lets time pass at once, for the game and for a server in the same program.
void PassTime(double seconds);
// For runs that nobody watches: time begins at the same date in every run, and from then on passes only with the
// game's frames (App::Frame) and by PassTime.
void HoldTime(bool held);
bool TimeIsHeld();
