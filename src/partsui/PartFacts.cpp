/*
 * Works out a kind's top level from the tables and a skill's charges from the time left.
 */
#include "partsui/PartFacts.h"

#include "engine/basics/Numbers.h"
#include "net/WWWServer.h"

Shared<GeneralLUTParts> PartFacts::TopLevel(int kind_parts) {
    const Ref<WWWServer> tables = WWWServer::instance();
    Shared<GeneralLUTParts> top = tables->GetGeneralParts(kind_parts, 1);
    // Ends at the first level without a row, so levels must follow each other without gaps.
    for (int level = 2; const auto row = tables->GetGeneralParts(kind_parts, level); ++level) top = row;
    return top;
}

int PartFacts::SkillCharges(int most, int secondsEach, int64_t secondsLeft) {
    if (secondsLeft <= 0 || secondsEach <= 0) return most;
    // With 3 charges of 60 seconds and 100 seconds left, 80 have passed, which makes 1 charge.
    const int64_t elapsed = int64_t{most} * secondsEach - secondsLeft;
    return std::max(0, ToInt(static_cast<float>(elapsed) / static_cast<float>(secondsEach)));
}
