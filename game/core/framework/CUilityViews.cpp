// What CUility does with files, cameras and pictures.
#include "engine/base/Files.h"
#include "engine/base/Log.h"
#include "engine/device/Device.h"
#include "engine/device/Preferences.h"
#include "engine/draw/Camera.h"
#include "engine/scene/Scene.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Image.h"
#include "game/core/framework/AboveCore.h"
#include "game/core/framework/CGameRoot.h"
#include "game/core/framework/CUility.h"
#include "game/core/records/RecordCodec.h"
#include "game/core/resources/FileHelper.h"
#include "game/core/resources/ResMgr.h"

std::string CUility::GetMD5(std::string_view bytes) { return RecordCodec::GetMD5(bytes); }
std::string CUility::GetFileMD5(const std::string& path) {
    const std::optional<std::string> bytes = ReadFile(path);
    if (!bytes) Log::Error("{0} cannot be read", path);
    // An unreadable file is hashed as no bytes, so its result is the same as that of an empty
    // file.
    return GetMD5(bytes.value_or(""));
}

// No camera, or one whose node is inactive, sees nothing.
bool CUility::IsInView(const Camera* camera, Vec3 place) {
    return camera && camera->GetNode().IsActive() && camera->IsInView(place);
}
// The place plays no part: the answer is the same for all places, and is true whether the battle
// is the open page or an overlay.
bool CUility::IsBattleView(Vec3) { return CGameRoot::SystemIsOn(SystemEnum::Battle); }
Vec3 CUility::UICam2World(const Rect&, Vec2 screen) { return Canvas::ToWorld(screen); }

// The local pointer keeps the sprite alive while it is taken off the image, so the image no longer
// refers to it when ResMgr gets it back. An image without a sprite gives nothing back.
void CUility::UnloadUITextrue(Image& image, bool immediately) {
    const std::shared_ptr<Sprite> before = image.GetSprite();
    image.SetSprite(nullptr);
    if (before) ResMgr::Unload(before, immediately);
}
void CUility::UnloadUITextrue(RawImage& image, bool immediately) {
    const std::shared_ptr<Texture> before = image.GetTexture();
    image.SetTexture(nullptr);
    if (before) ResMgr::Unload(before, immediately);
}
// The old picture goes even if no new one follows: an empty bundle or asset name leaves the image
// blank, which callers can use to clear it.
void CUility::LoadUITextrue(Image& image, std::string_view bundle, std::string_view asset) {
    UnloadUITextrue(image);
    if (!bundle.empty() && !asset.empty()) image.SetSprite(ResMgr::LoadAsset<Sprite>(bundle, asset));
}
void CUility::LoadUITextrue(RawImage& image, std::string_view bundle, std::string_view asset) {
    UnloadUITextrue(image);
    if (!bundle.empty() && !asset.empty()) image.SetTexture(ResMgr::LoadAsset<Texture>(bundle, asset));
}

// Switching off sets the default colour, not the one from before, so a tint set elsewhere is lost.
void CUility::TurnUI2Black(Ref<Graphic> graphic, bool on) {
    if (graphic) graphic->SetColor(on ? Color{0.3f, 0.3f, 0.3f, 1} : Color{});
}
void CUility::TurnUI2Gray(Ref<Graphic> graphic, bool on) {
    if (graphic) graphic->SetColor(on ? Color{0, 0, 0, 1} : Color{});  // black on a picture is drawn in grey tones
}

std::string CUility::GetApplicationVersion() { return Device::GetVersion(); }
void CUility::ClearGameDataAndQuit() {
    // Saving ends before the wipe, since a save written afterwards would leave data behind again.
    // Quitting comes last, once both folders have been dealt with.
    AboveCore::Get().EndSaving();
    Preferences::Wipe();
    // The cache holds copies, from which the next start would bring them back.
    FileHelper::DeleteFolder(AssetPath::gameDBPath());
    FileHelper::DeleteFolder(AssetPath::gameDBPathCache());
    FrameLoop::Quit();
}
