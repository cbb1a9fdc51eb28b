/*
 * Turns the name of a layer into its rank from back to front, and instantiates the registration of
 * the three components that draw or mask in the world.
 */
#include "engine/drawing/SpriteRenderer.h"

#include "engine/objects/Object.h"

template struct Registered<SpriteRenderer>;
template struct Registered<LineRenderer>;
template struct Registered<SpriteMask>;

int Layers::Order(const std::string& layer) {
    static const std::unordered_map<std::string, int> orders = [] {
        // The place in this list is the rank: "" is 0, BOTTOM_PART 1, EFFECT 13. A name put in
        // between moves all later ones up by one.
        constexpr const char* kBackToFront[] = {"",
                                                "BOTTOM_PART",
                                                "BOTTOM_PART_BROKEN",
                                                "BOTTOM_PART_LIVE",
                                                "MAIN_PART",
                                                "MAIN_PART_BROKEN",
                                                "MAIN_PART_LIVE",
                                                "TOP_PART",
                                                "TOP_PART_BROKEN",
                                                "TOP_PART_LIVE",
                                                "SELECT_PARTS_BOTTOM",
                                                "SELECT_PARTS_MAIN",
                                                "SELECT_PARTS_TOP",
                                                "EFFECT",
                                                "MiSSILE"};
        std::unordered_map<std::string, int> found;
        for (const char* name : kBackToFront) found.emplace(name, found.size());
        return found;
    }();
    // The match is exact, capitals included. Looking up with find adds nothing, so the table stays
    // as it was built on the first call.
    const auto found = orders.find(layer);
    return found == orders.end() ? 0 : found->second;
}
