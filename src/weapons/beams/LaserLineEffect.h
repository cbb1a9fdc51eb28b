// Draws the beam of a missile, on a child of its object. The beam swells when it starts; when it has ended and faded,
// it deactivates the missile, which is then back in its pool.
#pragma once

#include <memory>

#include "engine/basics/Colour.h"
#include "engine/objects/Component.h"

class AudioChannel;
class LineRenderer;
class Missile;
class ParticleSystem;
class Sprite;

class LaserLineEffect : public Component {
public:
    Ref<LineRenderer> lineRenderer;
    const Sprite* matDefaultLaser = nullptr;  // the line's own picture, unless the template names another
    const Sprite* matEquipLaser = nullptr;    // with equipment against shields
    bool bUserChangeColor = false;            // the beam runs through the three colours
    Colour startColor, middleColor, endColor;
    float fAnimationSpd = 0.1f;               // how far the picture runs along the beam in a step
    float startScale = 0.01f, fullWidth = 1;  // how wide it begins, and how wide it grows
    float laserScaleDownValue = 0.9f;         // a fading beam is multiplied by this twice a step
    bool steady = false;                      // neither its lines nor its end grow
    bool mirrorsEnds = false;                 // on an enemy's ship the lights at its ends are turned about
    // At the muzzle, at the far end and on what was hit. The first two sit in holders, which the beam moves.
    OptionalRef<ParticleSystem> particleFront, particleEnd, particleMiddle;
    OptionalRef<Object> middleTransform;  // stretched from end to end

    bool blaser = false;        // it is on
    float fLaserScale = 1;      // its present width
    float laserScaleVirus = 1;  // what a virus on the firing part leaves of that
    Vec3 startPos{0}, endPos{0};

    void StartLaser();
    void SetPosition(Vec3 startPos, Vec3 endPos);
    void HitObject();
    void EndLaser();
    // One step of narrowing while the firing part is stopped by a virus, or of recovering from that.
    void FollowVirus(float gameSpeed);
    void SetLaserColorEquipPower();
    void SetLaserColorDefault();
    // The scale of the firing part's ship.
    float GetAddScale() const;

    void OnCreate() override;
    void OnDisable() override;
    FIELDS(lineRenderer, matDefaultLaser, matEquipLaser, bUserChangeColor, startColor, middleColor, endColor,
           fAnimationSpd, startScale, fullWidth, laserScaleDownValue, steady, mirrorsEnds, particleFront, particleEnd,
           particleMiddle, middleTransform)

private:
    Ref<Missile> missile;
    std::shared_ptr<AudioChannel> sound;  // held as long as it burns
    bool bEuqipEffecting = false;
    float laserWidth = 1;
    float laserScaleUpValue = 1.2f;  // the factor of a step
    int yRotationStart = 0, yRotationEnd = 0;
    List<Ref<LineRenderer>> arrLine;  // all lines of the beam, which move and swell together
    List<float> arrLineX, arrLineY;   // the scales of their pictures as the template has them
    List<const Sprite*> ownPictures;
    Vec3 v3FrontStartSize{1};

    Routine CoBeam();
    void Swell();
    void DrawLines();
    void PlaceEffects();
    void SetFrontEndEffectScale();
    void ChangeColor(float time);
    void ShowPicture();
};
