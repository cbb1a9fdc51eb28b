// What the game sent to a script. Each field that a script asks for and the game didn't send is an error in the log,
// which fails a tour and a test: its name is misspelt on one side, and what she did is gone at her next login.
#pragma once

#include "engine/storage/Json.h"

class Asked {
public:
    Asked(std::string script, const std::string& json)
        : fields(JsonValue::Parse(json)), question(script + json), script(std::move(script)) {}

    JsonValue operator[](const std::string& field) const;
    // For the few that the game leaves out.
    JsonValue IfSent(const std::string& field) const { return fields[field]; }
    int Missing() const { return missing; }  // fields so far

    const JsonValue fields;
    const std::string question;  // word for word, with the session's key

private:
    const std::string script;
    mutable int missing = 0;
};
