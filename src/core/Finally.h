// What has to happen after a handler of somebody else's, also when that fails.
#pragma once

template <class Step>
struct Finally {
    Step step;
    ~Finally() { step(); }
};
