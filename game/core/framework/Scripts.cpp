// What scripts see of the framework's tools.
//     local left = CUility.FormatTimeSecond(90)
#include "engine/scene/Describe.h"
#include "engine/ui/Image.h"
#include "game/core/framework/CUility.h"

DESCRIBED(CUility);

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
        .function("GetApplicationVersion", &GetApplicationVersion)
        .function(
            "TurnUI2Black", +[](Ref<Graphic> graphic, bool on) { TurnUI2Black(graphic, on); })
        .function(
            "TurnUI2Gray", +[](Ref<Graphic> graphic, bool on) { TurnUI2Gray(graphic, on); });
}
