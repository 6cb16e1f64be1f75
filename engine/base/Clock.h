#pragma once
// All clocks of the program, in seconds. The frame loop moves them; a test moves them by hand.
#include <cstdint>
#include <functional>

class Clock {
public:
    static constexpr double fixedStep = 1.0 / 60.0;
    // Sums of frame lengths miss a whole second by less than this.
    static constexpr double tolerance = 1e-9;

    static double Game();           // scaled time since the start; stands still while the time scale is 0
    static double Unscaled();       // the same without the scale
    static double Real();           // real time since the start, read now; also counts while the device sleeps
    static double Delta();          // scaled length of this frame (of the fixed step, inside one)
    static double UnscaledDelta();  // its real length
    static std::int64_t FrameCount();

    static double GetScale();
    static void SetScale(double scale);

    // Wall time in seconds since 1970 (UTC) as the device tells it: not trusted for dates of the game.
    static double DeviceTime();
    // Local time minus UTC in seconds at the given device time.
    static int UtcOffset(double deviceTime);

    // Sources of real time and of wall time; a test hands in its own, null gives back the system's.
    static void SetSources(std::function<double()> real, std::function<double()> device,
                           std::function<int(double)> utcOffset);

    // For the frame loop only.
    static void BeginFrame(double unscaledDelta);
    static void BeginFixedStep();
    static void EndFixedStep();
    static void Reset();
};
