#pragma once
// The one battle camera, on the root object. Its rig follows the hero and turns to a wanted yaw and pitch; the camera
// glides to a spot behind the pivot and stays in front of what would hide him. A second camera takes the close-up of a
// boss. Angles are degrees.
#include <memory>
#include <optional>

#include "engine/draw/Camera.h"
#include "game/core/framework/Singleton.h"
#include "game/core/types/TableEnums.h"
#include "game/fight/display/SightLine.h"

class RoleBase;

class CameraMotion : public TUSingleton<CameraMotion> {
public:
    static void Describe(Class<CameraMotion>& c);
    static Camera* Main();  // null in a test without the rig

    void RotateCamFollow(float yaw, float pitch);
    void RotateCam(float dYaw, float dPitch, bool immediately);
    void CamScale(float closer);  // zooms, to between 2 and 10 units
    void LockCamera(bool locked);
    void SetCamView(E_RolePos anchor);  // parks it on an anchor of the hero; E_Follow brings it back
    void Shake(float reach);            // for a moment, by so many units
    void SetSkyBox(std::uint32_t id);
    // Off while a full page covers the map: neither it nor its bars are drawn.
    void ShowMap(bool on);

    void LockBossView(const RoleBase& boss);  // the rig goes to meet him meanwhile
    void UnlockBossView();
    const std::shared_ptr<RenderTarget>& GetBossPicture();  // what the close-up is drawn into; square

    Ref<Camera> cam, bossCam;
    Ref<Node> pivot, camCollider;  // the camera looks past the first, from the second
    bool CamAutoFollow = true;     // the walking hero may turn it; off while the player drags it
    bool FollowsHero() const;      // nor for a moment after the player has turned it with his fingers or the mouse
    bool enableCamCollision = true;
    std::string collisionLayer, moveLayer;  // names of the walls' and the ground's, read when it is created
    float rootFollowSpeed = 5, camFollowSpeed = 5, followRotateSpeed = 10;
    bool lockRotateX = false, lockRotateY = false;  // the yaw, the pitch
    bool lockScale = false, lockCam = false;
    std::uint32_t skyBoxId = 0;

    void Created() override;
    void Frame() override;

private:
    bool FindTarget();
    Quat WantedRotation() const;
    void OnChangeMap();
    void DetectCollider();
    void FitViewToScreen();
    void Tremble();
    void UpdateBossView();

    std::optional<Quat> beforeParking;  // the camera's rotation, while it is parked
    Ref<RoleBase> hero;
    SightLine sightLine;
    Ref<Node> bossCamTarget;
    Vec3 m_camEnler{0};  // the wanted pitch and yaw of the rig
    Vec3 mCamExpectPos{0};
    Vec3 shaken{0};  // what this frame has added to the camera's place
    double shakeEnd = 0, ownViewEnd = 0;
    float shakeReach = 0;
    float mCamDist = 0, bossHeight = 0, usualView = 0;
    float mBossCamScale = 0;  // half the side of the close-up, in heights of the boss
};
