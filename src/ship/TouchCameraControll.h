// Moves and zooms the main camera with the fingers: one pans, and the view glides on for a moment; two zoom around the
// point between them. The sky behind turns and zooms along a little.
#pragma once

#include "engine/objects/Component.h"

class ShipData;
class SkyBoxMovement;

class TouchCameraControll : public Component {
public:
    static constexpr float gridsize = 32;  // pixels of a cell on the screen of 1280 x 720, at normal zoom

    // Panning
    float m_moveSensitivityx = 1, m_moveSensitivityy = 1;
    bool invertmovex = false, invertmovey = false;
    float inertiaduration = 1;           // seconds of gliding
    float minimumscrollvelocity = 100;   // cells a second; slower swipes stop at once
    inline static float windowMaxX = 0;  // how far to the right the camera may go

    // Zooming: half the height that the camera sees, in cells, and the same against the normal one
    float m_orthozoomspeed = 0.05f;  // cells for each pixel that the fingers part
    float normalzoomOrtherSize = 11.25f, minzoomOrtherSize = 5, maxzoomOrtherSize = 50;
    float minZoomRate = 0.5f, maxZoomRate = 2;
    float cameraScale = 1;       // 2: everything twice as large
    bool bZoom = false;          // two fingers are, or were, down
    void SetMinMaxOrtherSize();  // after a change of the rates

    // The nominal map around the ship
    float minmapwidth = 100;
    void SetMapSize(const ShipData& ship);
    void SetMapSize(float sizex, float sizey);
    float GetMapWidth() const { return mapwidth; }
    float GetMapDiagonal() const { return mapdiagonal; }

    // The sky
    OptionalRef<SkyBoxMovement> skyBox;
    float backgroundMoveRate = 0.05f;  // degrees for each cell
    float backgroundZoomRate = 0.1f;
    void ZoomSkyBox(float value);
    void RotateMoveSkyBox();

    // The camera comes in from afar and settles between a colony and its attackers.
    void SetColonyBattleMove(float cameraWaitTime);
    Routine ColonyBattleStart(float cameraWaitTime);

    void OnCreate() override;
    void OnFrame() override;
    void OnFixedStep() override;
    FIELDS(m_moveSensitivityx, m_moveSensitivityy, invertmovex, invertmovey, inertiaduration, minimumscrollvelocity,
           m_orthozoomspeed, minZoomRate, maxZoomRate, minmapwidth, skyBox, backgroundMoveRate, backgroundZoomRate)

    // Nothing calls these at present.
    float GetNormalCameraSize() const { return normalzoomOrtherSize; }
    float GetMapHeight() const { return mapheight; }

protected:
    // One frame of the fingers.
    void MoveByTouch();
    void IgnoreTouch();
    Vec2 m_vpremouse{0};
    float fCameraMoveRate = 2;

private:
    struct Limits {
        float left = 0, right = 0, bottom = 0, top = 0;
    };
    Limits FindLimits(float size, float aspect) const;
    void CheckMapSize();
    void TakeOver();  // the game no longer moves the camera by itself
    void Glide();
    void Pinch();
    void Pan();
    void MoveCamera();

    float mapwidth = 50, mapheight = 50, mapdiagonal = 0;
    float lastMinZoomRate = 0, lastMaxZoomRate = 0, lastMinOrtherSize = 0, lastMaxOrtherSize = 0, lastminmapwidth = 0;
    bool zoomsOut = false;  // whether the last pinch made the view wider
    float scrollvelocity = 0, timetouchphaseended = 0, m_mousedeltatime = 0;
    Vec2 scrolldirection{0};
    Vec2 mapMove{0}, scroll{0};  // gathered since the last step; the last movement
};
