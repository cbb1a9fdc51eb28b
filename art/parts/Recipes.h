// Each source registers how its parts are drawn, by the names of their templates without the level:
//
//     const PartRecipes guns{{"parts_atk_vulcan", {VulcanMount, VulcanHead}}, …};
//
// A head is what turns towards the target: it is drawn where it stands on the part, in a picture of its own. So is an
// arm, which only lies above the body.
#pragma once

#include <map>

#include "parts/Fittings.h"

struct PartRecipe {
    Recipe body, head = {}, arm = {};
};

class PartRecipes {
public:
    PartRecipes(std::initializer_list<std::pair<const std::string, PartRecipe>> recipes) {
        All().insert(recipes.begin(), recipes.end());
    }
    static std::map<std::string, PartRecipe>& All() {
        static std::map<std::string, PartRecipe> all;
        return all;
    }
};

// Called once all recipes are known.
void RegisterParts();
