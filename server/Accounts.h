// The players on this machine: as a rule one, more when somebody signs in with another account.
#pragma once

#include "server/Captain.h"
#include "server/Design.h"
#include "server/Talk.h"

// When the file with their state was damaged last, and whether nothing of it could be saved.
struct FileDamage {
    int64_t noticed = 0;
    bool allLost = false;
    FIELDS(noticed, allLost)
};

struct Accounts {
    List<Captain> captains;
    Talk talk;
    int nextId = 1001;
    int latest = 0;         // who logged in last
    int64_t now = 0;        // the server's clock at the last request
    int64_t deviceNow = 0;  // the device's clock at the last request
    int64_t putBack = 0;    // what that clock said before it was put back; 0 once it has passed that again
    FileDamage damage;
    List<Design> designs;  // of the ship editor, in the order in which they were saved
    int nextDesignId = kFirstNewDesignId;
    // Of the present server
    bool advanced = false, tutorial = false;
    bool ofOneGame = false;  // which brought it along

    Captain* BySession(const std::string& skey);
    Captain* ByLogin(int provider, const std::string& id);
    Captain* ByDevice(const std::string& device);
    Captain* ById(int id);
    Captain* Latest() { return ById(latest); }
    // Invites a new player on board. Captains found before are found anew.
    Captain& Add(const std::string& device);

    // The accounts, for the scripts that deal with more than one player.
    static Accounts& Here();
    static bool InUse();
    class Use {
    public:
        explicit Use(Accounts& accounts);
        ~Use();
    };
    FIELDS(captains, talk, nextId, designs, nextDesignId, latest, now, deviceNow, putBack, damage)
};
