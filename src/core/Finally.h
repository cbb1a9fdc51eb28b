// Does something when its scope ends, also when that fails.
#pragma once

template <class Step>
struct Finally {
    Step step;
    ~Finally() { step(); }
};
