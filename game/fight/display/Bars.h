#pragma once
// Bars on the screen that follow a node of the world: head bars, name plates, box plates and the hero's title.
//
//     bar = ObpoolMgr::Get<HeadBar2D>();
//     bar->Init(role);
//     bar->OnUpdate();   each frame: HP; the place follows by itself, after the camera has moved
//     bar->Clean();      gives all back; every Ref to it reads as empty
#include <string>

#include "engine/scene/Node.h"
#include "game/core/resources/ObpoolMgr.h"

class GopoolRes;
class Image;
class RoleBase;
class ScreenRoom;
class UIHeadBarView;

class BaseBar2D : public ObpoolBase {
public:
    virtual void InitName(Ref<Node> follow, const std::string& name);
    // Writes the bar's words now, and again when the language changes, until the bar is cleaned.
    void KeepInLanguage(std::function<void()> write);
    static void TakeRoomForPlates(ScreenRoom& room);  // for all names in sight
    virtual void OnUpdate() {}
    void Clean() { ReleasePool(); }
    void ClearPool() override;

protected:
    virtual const char* GetAsset() const = 0;
    Ref<GopoolRes> mRes;
};

// Plates that would cover each other stand one above the other, the oldest lowest.
class NameBar2D : public BaseBar2D {
public:
    void InitName(Ref<Node> follow, const std::string& name) override;
    void SetName(const std::string& name);

protected:
    const char* GetAsset() const override { return "UINameBar"; }
};

class BoxBar2D : public BaseBar2D {
public:
    void Refresh(const std::string& title, const std::string& content);

protected:
    const char* GetAsset() const override { return "UIBoxBar"; }
};

// It hangs over the hero, and fades while his target is seen behind it.
class TitleBar2D : public BaseBar2D {
public:
    void ChangeTitle(std::uint32_t id);  // 0 changes nothing
    void OnUpdate() override;

protected:
    const char* GetAsset() const override { return "UITitleBar"; }
};

// Name, HP, shield and buffs of a monster or pet. It listens to the role's buffs itself. In a crowd, where all that
// would cover the fight, an ordinary monster shows only a small bar, and only once it is hurt.
class HeadBar2D : public BaseBar2D {
public:
    using BaseBar2D::Init;
    void Init(RoleBase& role);
    void OnUpdate() override;
    void ClearPool() override;

    // Shares from 0 to 1. The second forms glide there.
    void SetBloodBarHP(float value, bool show);
    void SetBloodBarShield(float value, bool show);
    void SetBloodBarHP2(float value, bool show);
    void SetBloodBarShield2(float value, bool show);
    void UpdateBuff();

protected:
    const char* GetAsset() const override { return "UIHeadBar"; }

private:
    void GiveWay();
    bool IsInCrowd() const;
    void FitToCrowd();

    Ref<RoleBase> m_role;
    Ref<UIHeadBarView> Ctrl;
    Ref<Image> hpImage;
    bool isOrdinary = false, isBare = false;
};
