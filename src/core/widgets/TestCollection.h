// An entry of the collection book.
#pragma once

#include <string>

struct TestCollection {
    std::string title;
};
