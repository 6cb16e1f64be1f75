#pragma once
// Keeps the player's own times while he plays: refresh boxes, medicines, and what every new day resets.
#include <string>

#include "engine/base/Rec.h"
#include "engine/scene/Describe.h"
#include "game/core/framework/Singleton.h"
#include "game/core/types/DateTime.h"

struct SGEnrollRefreshOneCS;
struct SGMedicineOneCS;

class GameTimeGlobal : public TUSingleton<GameTimeGlobal> {
public:
    static void Describe(Class<GameTimeGlobal>& c) { c.base<Component>(); }

    // After login: rebuilds the timers from the player's records and tells the days that were missed.
    void InitData();

    void AddEnrollRefresh(const Rec<SGEnrollRefreshOneCS>& box);
    void AddMedicineRefresh(const Rec<SGMedicineOneCS>& medicine);
    void RemoveMedicineRefresh(std::uint32_t id);
    // Seconds; 0 when it is not tracked.
    float GetEnrollRefreshLeftTime(std::uint32_t type);
    float GetMedicineLeftTime(std::uint32_t id);
    std::string GetMedicineLeftTimeStr(std::uint32_t id);  // empty when it is not tracked
    static std::string FormatTime(float seconds);          // 01:02:05

    void ResetnewDay();

    void Frame() override;

private:
    // One running time. The line belongs to the player's records.
    template <class Line>
    struct Entry {
        Rec<Line> one;
        DateTime oneDT;
        double realTime;
        explicit Entry(const Rec<Line>& line);
        float GetDuration();
        float Left();
        bool IsDue();
    };
    void HandleNewDayOnline();

    std::vector<Entry<SGEnrollRefreshOneCS>> enrollModes;
    std::vector<Entry<SGMedicineOneCS>> medicineModes;
};
