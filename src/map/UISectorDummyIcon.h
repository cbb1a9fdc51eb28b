// Scenery of the sector map: it drifts far behind the objects, has no name and can't be attacked.
#pragma once

#include "engine/widgets/Widgets.h"

class UISector;

enum class ESectorDummyKind {
    deco01,
    deco02,
    deco03,
    decorobot01,
    decorobot02,
    alienArtifact,
    adobject,
    xmasObj1,
    xmasObj2,
    xmasObj3,
    xmasObj4
};

class UISectorDummyIcon : public Component {
public:
    static constexpr bool kOnCanvas = true;
    Ref<Image> imgIcon;
    Ref<Button> btnObject;
    float angle = 0, speed = 0, startX = 0, startY = 0;
    float showTime = 0;  // Seconds that it has drifted.
    float addposx = 0, addposy = 0;
    float fMinSpeed = 1, fMaxSpeed = 5;
    ESectorDummyKind sectorkind = ESectorDummyKind::deco01;
    Ref<UISector> uiSector;

    // Gives it a picture, and a random place, speed and heading.
    void SettingDummyObject(ESectorDummyKind kind);
    void AddStartPos(float x, float y);
    void SectorIconTimerStartCoroutine();
    void OnClickObject();
    void OnEnable() override { SectorIconTimerStartCoroutine(); }
    FIELDS(imgIcon, btnObject, fMinSpeed, fMaxSpeed)

private:
    Routine CoDrift();
};
