// One sector in the universe: its picture inside turning rings, and its name.
#pragma once

#include "engine/widgets/Widgets.h"

struct SectorMoveRes;

class UIUniverseSectorIcon : public Component {
public:
    static constexpr bool kOnCanvas = true;
    using SectorIconDel = std::function<void(int sectorId)>;

    int sectorId = 0;
    Ref<Label> txtSectorName;
    Ref<Image> imgNameBg, imgSeclet;
    Ref<Button> btnSector;
    Ref<Rect> rectScaleObject;            // It grows while the sector is selected.
    int sectorTagIdx = 0;                 // How many tags stand over it.
    Shared<SectorMoveRes> sectorMoveRes;  // What the flight here costs; none before the server has told.

    void SetButtonAction(SectorIconDel del);
    void ChangeSectorName();
    void SetSelect();
    void SetDeSelect();    // Shrinks, and keeps its mark.
    void SetNoneSelect();  // At once.
    void SetAlpha(float alpha, float seconds);

    void OnCreate() override;
    void OnFrame() override;
    FIELDS(sectorId, txtSectorName, imgNameBg, imgSeclet, btnSector, rectScaleObject)

private:
    struct Ring {
        Ref<Image> image;
        float degreesPerFrame;
    };
    List<Ring> listImgRotate;
    Routine CoScale(float factorPerStep, float goal);
};
