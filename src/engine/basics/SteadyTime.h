// Seconds since 1970, by the device's clock as it stood when the program began. From there they count on by themselves,
// also while the device sleeps: whoever sets that clock meanwhile, by hand or from the network, neither ends what runs
// nor loses what was made. Any thread may ask.
#pragma once

double SteadyTime();
