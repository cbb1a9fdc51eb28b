#include "requests/FormationRequests.h"

#include "requests/FormationReplies.h"

void FormationRequests::ReqFormationNew(Reply<ReqFormationNewOutput> done, Refused refused) {
    Post("sc_formation_new.php", {}, done, refused);
}
