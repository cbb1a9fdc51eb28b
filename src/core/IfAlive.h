// Handlers that outlive their owner: of requests, popups and services. IfAlive(this, …) makes one that does nothing
// once the component or object is gone.
#pragma once

#include <functional>
#include <utility>

#include "engine/basics/Ref.h"

template <class Owner, class Call>
auto IfAlive(Owner* owner, Call call) {
    return [owner = Ref<Owner>(owner), call = std::move(call)](auto&&... arguments) {
        if (!owner) return;
        if constexpr (std::is_member_function_pointer_v<Call>)
            (owner.Get()->*call)(std::forward<decltype(arguments)>(arguments)...);
        else call(std::forward<decltype(arguments)>(arguments)...);
    };
}
