/*
 * Keeps the program's time in one shared state, which BeginFrame moves on and the getters read.
 * Game and unscaled time are sums of frame lengths, whereas Real and DeviceTime read a clock, or
 * the source set for it, at the moment of the call. A fixed step swaps only the delta and leaves
 * the sums alone. The state has no lock.
 */
#include "engine/base/Clock.h"

#include <algorithm>
#include <chrono>
#include <ctime>

#include "engine/base/SlowTime.h"

namespace {
// Goes on while the device sleeps, which the steady clock of the library does not.
double SinceBoot() {
    timespec time{};
    clock_gettime(CLOCK_BOOTTIME, &time);
    return double(time.tv_sec) + double(time.tv_nsec) * 1e-9;
}

struct ClockState {
    double game = 0, unscaled = 0, delta = 0, unscaledDelta = 0, scale = 1;
    double frameDelta = 0;  // kept while a fixed step runs
    std::int64_t frames = 0;
    std::function<double()> real, device;
    std::function<int(double)> utcOffset;
    double start = SinceBoot();
};
ClockState& State() {
    // Never deleted, so that destructors of static objects can still ask for the time.
    static ClockState* state = new ClockState;
    return *state;
}
}  // namespace

double Clock::Game() { return State().game; }
double Clock::Unscaled() { return State().unscaled; }
double Clock::Delta() { return State().delta; }
double Clock::UnscaledDelta() { return State().unscaledDelta; }
std::int64_t Clock::FrameCount() { return State().frames; }
// The slower of the two wins: a scale of 1 with a slowest of 0.3 gives 0.3.
double Clock::GetScale() { return std::min(State().scale, SlowTime::GetSlowest()); }
void Clock::SetScale(double scale) { State().scale = scale < 0 ? 0 : scale; }

double Clock::Real() {
    ClockState& state = State();
    if (state.real) return state.real();
    return SinceBoot() - state.start;
}

double Clock::DeviceTime() {
    ClockState& state = State();
    if (state.device) return state.device();
    return std::chrono::duration<double>(std::chrono::system_clock::now().time_since_epoch()).count();
}

int Clock::UtcOffset(double deviceTime) {
    ClockState& state = State();
    if (state.utcOffset) return state.utcOffset(deviceTime);
    auto seconds = std::time_t(deviceTime);
    std::tm local{};
    localtime_r(&seconds, &local);
    // Positive east of Greenwich, for example 3600 where local time is one hour ahead of UTC.
    return int(local.tm_gmtoff);
}

void Clock::SetSources(std::function<double()> real, std::function<double()> device,
                       std::function<int(double)> utcOffset) {
    State().real = std::move(real);
    State().device = std::move(device);
    State().utcOffset = std::move(utcOffset);
}

void Clock::BeginFrame(double unscaledDelta) {
    ClockState& state = State();
    state.unscaledDelta = unscaledDelta;
    // The scale is taken once per frame, so a later SetScale acts from the next one. A frame of
    // 0.02 at scale 0.5 adds 0.01 to the game time.
    state.delta = unscaledDelta * GetScale();
    state.unscaled += unscaledDelta;
    state.game += state.delta;
    ++state.frames;
}

void Clock::BeginFixedStep() {
    // A step must end before the next begins, or fixedStep would overwrite the saved frame length.
    State().frameDelta = State().delta;
    State().delta = fixedStep;
}

void Clock::EndFixedStep() { State().delta = State().frameDelta; }
// Also drops the sources that were set and lets Real count from now.
void Clock::Reset() { State() = ClockState(); }
