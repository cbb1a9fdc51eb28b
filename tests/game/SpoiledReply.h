// Replies that are broken in themselves: a few of their values are missing, absurd or of another kind, lists are empty,
// doubled or endless, or the text ends too early.
#pragma once

#include <array>
#include <cstring>
#include <random>
#include <string>
#include <vector>

#include "engine/basics/Format.h"

class SpoiledReply {
public:
    // One reply in thirty is first cut at a random length, from nothing to the whole text. Then
    // one to four values are spoilt in turn, each sought in the text that the previous one left.
    // The dice are only referred to, so they must outlive this object.
    SpoiledReply(std::string reply, std::mt19937& dice) : text(std::move(reply)), dice(dice) {
        if (Roll(30) == 0) text.resize(Roll(text.size() + 1));
        for (size_t count = 1 + Roll(4); count > 0; --count) SpoilAValue();
    }
    std::string text, changes;

private:
    struct Value {
        size_t begin = 0, end = 0;
    };
    std::mt19937& dice;

    size_t Roll(size_t sides) { return dice() % sides; }

    // All values of the text, nested ones too.
    std::vector<Value> Values() const {
        std::vector<Value> values;
        // Places of the brackets that are not closed yet. A closing one takes the latest, so inner
        // values are stored before outer ones, and a bracket that a cut left open yields no value.
        std::vector<size_t> open;
        for (size_t at = 0; at < text.size(); ++at) {
            const char letter = text[at];
            if (letter == '{' || letter == '[') {
                open.push_back(at);
            } else if (letter == '}' || letter == ']') {
                if (open.empty()) continue;
                values.push_back({open.back(), at + 1});
                open.pop_back();
            } else if (letter == '"') {
                const size_t begin = at++;
                while (at < text.size() && text[at] != '"') at += text[at] == '\\' ? 2 : 1;
                if (at + 1 < text.size() && text[at + 1] != ':') values.push_back({begin, at + 1});
            } else if (letter != ',' && letter != ':') {
                // The scan stops on the delimiter, and the step back lets the outer loop see it:
                // in {"a":12} the number is 5 to 7, and the brace at 7 still closes the object.
                const size_t begin = at;
                while (at < text.size() && !std::strchr(",]}", text[at])) ++at;
                values.push_back({begin, at--});
            }
        }
        return values;
    }

    void SpoilAValue() {
        static const char* const kOthers[] = {
            "null",  "-1",     "0",    "1",    "7",        "2147483647", "-2147483648", "9223372036854775807",
            "1e300", "0.5",    "true", "\"\"", "\"text\"", "\"_\"",      "\"@#_@\"",    "[]",
            "{}",    "[null]", "[{}]", "[[]]"};
        const std::vector<Value> values = Values();
        if (values.empty()) return;
        const Value value = values[Roll(values.size())];
        std::string part = text.substr(value.begin, value.end - value.begin);
        // Keys are not among the values, so a value that follows a comma is an entry of a list.
        const bool entry = value.begin > 0 && (text[value.begin - 1] == '[' || text[value.begin - 1] == ',');
        if (entry && Roll(3) == 0) {  // in a list
            const std::string once = part;
            for (size_t more = Roll(5) ? 1 : 1'000; more > 0; --more) part += ',' + once;
        } else if (part.find('_') != part.npos && part[0] == '"' && Roll(4) != 0) {  // a packed record
            const size_t at = part.find('_', Roll(part.size()));
            if (at != part.npos)
                part.replace(at, 1 + Roll(3), std::array{"_", "", "_-1_", "_99999999999_", "_x_"}[Roll(5)]);
            // The replacement may have eaten the closing quote: "5_7" can lose its last three
            // characters and become "5_x_ until this line closes it.
            if (part.size() < 2 || part.back() != '"') part += '"';
        } else {
            part = kOthers[Roll(std::size(kOthers))];
        }
        // Quotes the old text, so it must run before the replacement below.
        changes +=
            Concat(" ", text.substr(value.begin - std::min<size_t>(value.begin, 20), 60), " -> ", part.substr(0, 60));
        text.replace(value.begin, value.end - value.begin, part);
    }
};
