// What the player chooses shows before the server has answered. Its answers come in the order of the choices, and only
// refusals are told: then the last choice that was not refused holds.
#pragma once

#include <functional>
#include <list>
#include <memory>

template <class T>
class ChoicesAhead {
public:
    // Notes a choice. The result takes it back, and tells what holds then.
    std::function<T()> Note(const T& before, const T& chosen) {
        if (choices->empty() || choices->back() != before) choices = std::make_shared<std::list<T>>(1, before);
        choices->push_back(chosen);
        return [choices = choices, place = std::prev(choices->end())] {
            choices->erase(place);
            return choices->back();
        };
    }

private:
    std::shared_ptr<std::list<T>> choices = std::make_shared<std::list<T>>();
};
