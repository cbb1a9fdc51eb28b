// What is to be done, now or later.
#pragma once

#include <functional>

using Action = std::function<void()>;
