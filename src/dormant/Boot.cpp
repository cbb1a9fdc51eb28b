// What src/boot offers by name, though nothing calls it at present.
#include "boot/FirstSceneManager.h"
#include "boot/OpeningManager.h"
#include "core/player/StoredKeys.h"
#include "engine/storage/Preferences.h"
#include "net/WWWServer.h"

void OpeningManager::CheckServerVersion() {
    // IfAlive ties the answer to this manager, which may be gone when the server replies.
    WWWServer::instance()->VersionAndLutCheck(IfAlive(this, &OpeningManager::VersionAndLutCheckEnd));
}

// Reports before the last one leave bLoadData as it is. Once count equals max the flag is set, and
// CheckNextScene goes on to InitStart.
void OpeningManager::VersionAndLutCheckEnd(int count, int max) {
    if (count == max) WWWServer::instance()->bLoadData = true;
    CheckNextScene();
}

void OpeningManager::CheckNextScene() {
    if (WWWServer::instance()->bLoadData) InitStart();
}

void FirstSceneManager::ZIzedVersion() {
    // Hidden objects are searched too, and a name that is not found is passed over.
    for (const char* name : {"DontDestroyObject", "Temp Instance of WWWServer"})
        if (const Ref<Object> holder = Object::FindAnywhere(name, Hidden::Include)) holder->DestroyNow();
    for (const char* mark : {StoredKeys::kReviewAsked, StoredKeys::kPvpIntroduced}) Preferences::SetInt(mark, 1);
    Preferences::Save();
}
