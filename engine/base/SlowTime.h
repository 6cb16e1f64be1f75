#pragma once
// Slows the game's time until it ends, at the latest with its owner. Of several, the slowest counts
// (Clock::GetScale).

class SlowTime {
public:
    SlowTime();
    ~SlowTime();
    SlowTime(const SlowTime&) = delete;
    SlowTime& operator=(const SlowTime&) = delete;

    void Take(double scale) { held = scale; }  // 0 stops it
    void End() { held = 1; }

    static double GetSlowest();

private:
    double held = 1;
};
