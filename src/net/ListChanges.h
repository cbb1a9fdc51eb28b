// A list that was asked for before a change had its answer is older than that change: it would put back what the player
// has bought, collected or begun meanwhile. So it is never shown, and asked for again once the change is over. This
// knows which lists show what a script changes.
#pragma once

#include <map>
#include <string>

// Lists and changes go by the names of their scripts. What appears in no list isn't counted.
class ListChanges {
public:
    void Begin(const std::string& change) { Count(change, 1); }
    void End(const std::string& change) { Count(change, -1); }
    bool AreUnderWay(const std::string& list) const { return Of(list).underWay > 0; }
    int Begun(const std::string& list) const { return Of(list).begun; }  // so far

private:
    struct Changes {
        int begun = 0, underWay = 0;
    };
    void Count(const std::string& change, int more);
    Changes Of(const std::string& list) const;

    std::map<std::string, Changes> changes;  // by list
};
