// Sun, planets and whatever else stands in the sky of the present sector, behind all ships. On screens of every shape
// it keeps its place between the buttons, however far the camera goes. It steps back on the map, and more in a battle.
#pragma once

#include "engine/objects/Component.h"

class SkyCamera;
class SpriteGroup;
struct SkyBody;

class SectorScenery : public Component {
public:
    Ref<SkyCamera> sky;
    float lift = 0;  // by which all in the lower half stands higher: in the opening, words lie where buttons usually do

    void OnLateFrame() override;
    FIELDS(sky, lift)

private:
    void ShowSector(int id_sector);
    void Dim();
    int sector = 0;
    float dimmed = 0;  // 1 in a battle, less on the map
    const std::vector<SkyBody>* bodies = nullptr;
    std::vector<Ref<Object>> pictures;
};
