/*
 * Answers scripts about the storage permission and the device's identifiers, and takes the phone's
 * permission reports. The permission is known in two separate ways: CheckHasExternalPermission
 * asks the device directly, while HasAllExternalPermission reads two flags that start false and
 * change only when a report arrives. Both reports must have granted before it answers true. On
 * start it also brings the device in line with the stored settings.
 */
#include "game/player/platform/DeviceBaseControl.h"

#include "engine/base/Log.h"
#include "engine/device/Device.h"
#include "engine/scene/Describe.h"
#include "game/player/platform/GameSettings.h"

DESCRIBED(DeviceBaseControl);
DESCRIBED(GetIdentertyControl);

namespace {
constexpr const char* storage = "storage";

// The comparison is exact, so an empty text or "False" with a capital also counts as granted. The
// first part of the log line tells the two reports apart.
bool Grants(const std::string& answer, const char* logged) {
    const bool granted = answer != "false";
    Log::Info("{0}{1}", logged, granted ? "True" : "False");
    return granted;
}
}  // namespace

void DeviceBaseControl::Describe(Class<DeviceBaseControl>& c) {
    c.base<Component>()
        .readOnly("DeviceUUID", [](DeviceBaseControl&) { return DeviceUUID(); })
        .readOnly("HasAllExternalPermission", &DeviceBaseControl::HasAllExternalPermission)
        .function("CheckHasExternalPermission", &CheckHasExternalPermission)
        .function("RequestStoragePermission", &RequestStoragePermission)
        .method("ReadExternalPermission", &DeviceBaseControl::ReadExternalPermission)
        .method("HasExternalPermission", &DeviceBaseControl::HasExternalPermission)
        .function("PrintLog", &PrintLog);
}

void DeviceBaseControl::Started() { GameSettings::ApplyToDevice(); }

std::string DeviceBaseControl::DeviceUUID() { return Device::GetId(); }
bool DeviceBaseControl::CheckHasExternalPermission() { return Device::HasPermission(storage); }

// Returns without a result. The two flags stay as they are until a report comes in through
// ReadExternalPermission or HasExternalPermission.
void DeviceBaseControl::RequestStoragePermission() {
    Log::Info("开始申请权限了");
    Device::AskPermission(storage);
}

void DeviceBaseControl::ReadExternalPermission(const std::string& answer) {
    android_read_permission = Grants(answer, "收到了底层消息6：");
}
void DeviceBaseControl::HasExternalPermission(const std::string& answer) {
    android_all_permission = Grants(answer, "收到了底层消息30：");
}
void DeviceBaseControl::PrintLog(const std::string& text) { Log::Info("{0}", text); }

void GetIdentertyControl::Describe(Class<GetIdentertyControl>& c) {
    c.base<Component>()
        .readOnly("IDFA", &GetIdentertyControl::IDFA)
        .readOnly("UUID", &GetIdentertyControl::UUID)
        .readOnly("Identerty", &GetIdentertyControl::Identerty);
}

std::string GetIdentertyControl::IDFA() const { return Device::GetIdentifier(); }
