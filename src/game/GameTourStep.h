// A step for tours that needs the game screen. Elsewhere it fails, as any other step whose objects are not there.
#pragma once

#include <stdexcept>

#include "engine/app/Tour.h"
#include "game/GameManager.h"

inline bool AddGameTourStep(const std::string& name, std::function<void(const std::string& rest)> step) {
    Tour::Add(name, [name, step = std::move(step)](const std::string& rest) {
        if (!GameManager::IsCreate()) throw std::runtime_error(name + " needs the game screen");
        step(rest);
    });
    return true;
}
