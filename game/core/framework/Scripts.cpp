// What scripts see of the framework's tools.
//     local left = CUility.FormatTimeSecond(90)
#include "engine/base/Strings.h"
#include "engine/draw/Flats.h"
#include "engine/net/OwnAddress.h"
#include "engine/scene/Describe.h"
#include "engine/ui/Image.h"
#include "game/core/framework/CUility.h"
#include "game/core/resources/ResMgr.h"
#include "game/core/types/ScriptDates.h"

DESCRIBED(CUility);

namespace {
// Clears the view before telling ResMgr, so the view no longer shows the sprite when it is given
// back. The shared pointer taken first keeps the sprite alive across SetSprite(nullptr). A view
// without a sprite causes no call to ResMgr.
void UnloadSprite(Ref<SpriteView> view, bool immediately) {
    const std::shared_ptr<Sprite> before = view->GetSprite();
    view->SetSprite(nullptr);
    if (before) ResMgr::Unload(before, immediately);
}

// A picture in the world, by its resource id or its path "bundle/name". An empty path leaves none.
void LoadSprite(Ref<SpriteView> view, std::string pathOrId) {
    // The old picture goes first and without haste, even when the new one turns out to be the same
    // or cannot be loaded.
    UnloadSprite(view, false);
    // Text that reads as a number is taken as a resource id, anything else as a path: "11500003"
    // loads by id, "icons/sword" by path.
    const auto id = ParseInt(pathOrId);
    view->SetSprite(id ? ResMgr::LoadAsset<Sprite>(std::uint32_t(*id))
                       : ResMgr::LoadAsset<Sprite>(std::string_view(pathOrId)));
}
}  // namespace

// The quoted names are what scripts call, so renaming one breaks scripts, while a C++ function may
// be renamed freely behind its name; GetAddressIP, for one, calls FindOwnAddress. Where template
// arguments are given, the result type comes first and the parameters follow, as in <std::string,
// int>; they pick one overload. The lambdas adapt signatures, and their leading plus turns them
// into plain function pointers. GetTrans and UICam2World dereference their first argument, so
// scripts must pass an object that exists.
void CUility::Describe(Class<CUility>& c) {
    c.function("Float0", &Float0)
        .function("Float1", &Float1)
        .function("Float2", &Float2)
        .function("FloatInt", &FloatInt)
        .function("ClampLong", &ClampLong)
        .function("ClampAngle", &ClampAngle)
        .function("ClampAngle360", &ClampAngle360)
        .function("GetCastDir", &GetCastDir)
        .function("GetAngel", &GetAngel)
        .function("FormatTime", &FormatTime)
        .function<std::string, int>("FormatTimeSecond", &FormatTimeSecond)
        .function("FormatMinuteTime", &FormatMinuteTime)
        .function("CheckSearchRex", &CheckSearchRex)
        .function("InputValidityCheck", &InputValidityCheck)
        .function("CheckVersionLower", &CheckVersionLower)
        .function("GetMD5", &GetMD5)
        .function("GetFileMD5", &GetFileMD5)
        .function("FloatToULong", &FloatToULong)
        .function("equalZero", &equalZero)
        .function("GetVectorLengthXZSample", &GetVectorLengthXZSample)
        .function("GetVectorSquareLengthXZ", &GetVectorSquareLengthXZ)
        .function("GetCastDirList", &GetCastDirList)
        .function("PerpendicularL", &PerpendicularL)
        .function("IsBattleView", &IsBattleView)
        .function("String2PbBytes", &String2PbBytes)
        .function("IsNewDay", &IsNewDay)
        .function("CheckDateTimeIsNil", &CheckDateTimeIsNil)
        .function("ToLower", &ToLower)
        .function("Combine", &Combine)
        .function("LoadSprite", &LoadSprite)
        .function("UnloadSprite", &UnloadSprite)
        .function<bool, float, float>("equal", &equal)
        .function<float, Vec3, Vec3>("GetVectorLengthXZ", &GetVectorLengthXZ)
        .function<bool, Vec3, Vec3, float, float, Vec3>("IsPointInMatrix", &IsPointInMatrix)
        .function(
            "GetTrans", +[](Ref<Node> root, std::string name) { return Ref<Node>(GetTrans(*root, name)); })
        .function(
            "UICam2World", +[](Ref<Rect> rect, Vec2 screen) { return UICam2World(*rect, screen); })
        .function("GetAddressIP", &FindOwnAddress)
        .function("GetApplicationVersion", &GetApplicationVersion)
        .function(
            "TurnUI2Black", +[](Ref<Graphic> graphic, bool on) { TurnUI2Black(graphic, on); })
        .function(
            "TurnUI2Gray", +[](Ref<Graphic> graphic, bool on) { TurnUI2Gray(graphic, on); });
}
