/*
 * Throws the error for an empty reference, naming its type.
 */
#include "engine/Ref.h"

#include <string>

void MissingReference::Throw(std::string_view type) {
    throw MissingReference("nothing there: " + std::string(type));
}
