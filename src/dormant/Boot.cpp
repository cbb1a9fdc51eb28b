// What src/boot offers by name, though nothing calls it at present.
#include "boot/OpeningManager.h"
#include "net/WWWServer.h"

void OpeningManager::CheckServerVersion() {
    WWWServer::instance()->VersionAndLutCheck(IfAlive(this, &OpeningManager::VersionAndLutCheckEnd));
}

void OpeningManager::VersionAndLutCheckEnd(int count, int max) {
    if (count == max) WWWServer::instance()->bLoadData = true;
    CheckNextScene();
}

void OpeningManager::CheckNextScene() {
    if (WWWServer::instance()->bLoadData) InitStart();
}
