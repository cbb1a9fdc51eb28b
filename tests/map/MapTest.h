// The large ship on the map of its sector.
#pragma once

#include "map/SectorManager.h"
#include "map/UISector.h"
#include "map/universe/UIUniverse.h"
#include "shared/replies/PlayerReplies.h"
#include "shared/replies/SectorReplies.h"
#include "tests/support/Home.h"

class MapTest : public HomeTest {
protected:
    explicit MapTest(const GameServer::Options& options = {.advanced = true}) : HomeTest(options) {
        Preferences::SetInt(Concat("PRE_COLONY_FIRST_", www->id_user), 0);
    }

    void OpenMap() {
        Do({"tap m_btn_adventure"});
        Settle();
        map = game->uiSector;
        ASSERT_TRUE(game->IsOnTop(map));
    }
    // Taps the first object of a kind that the tour step "approach" knows.
    void Look(const std::string& kind) {
        Do({"approach " + kind, "touch 640 360"});
        Settle();
    }
    void FlyTo(int sector) {
        game->OpenUniverse();
        Settle();
        game->uiUniverse->selectSector = sector;
        game->uiUniverse->RealEntrance(false, false);
        Settle();
    }
    void Tap(const std::string& name) {
        Do({"tap " + name});
        Settle(20);
    }

    Ref<UISector> map;
};
