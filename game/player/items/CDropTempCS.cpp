#include "game/player/items/CDropTempCS.h"

#include <nlohmann/json.hpp>

#include "game/core/records/SGPrefs.h"
#include "game/core/rules/AppHelper.h"
#include "game/core/types/Counts.h"
#include "game/player/CNetSys.h"
#include "game/player/items/ItemBase.h"

CDropTempCS& CDropTempCS::Current() {
    std::optional<CDropTempCS>& bag = Net().dropTemp;
    if (!bag) bag = Get();
    return *bag;
}

CDropTempCS CDropTempCS::Get() {
    const std::string text = SGPrefs::GetString(AppHelper::DropPref, "");
    CDropTempCS bag;
    if (text.empty()) return bag;
    try {
        for (const auto& row : nlohmann::json::parse(text).value("list", nlohmann::json::array()))
            bag.list.Add({row.value("id", 0u), row.value("count", std::int64_t(0)), row.value("quality", 0u)});
    } catch (const nlohmann::json::exception& fault) {
        Log::Warning("the temporary bag cannot be read and begins empty: {0}", fault.what());
        bag.list.clear();
    }
    return bag;
}

// Written by hand, since every drop comes here.
void CDropTempCS::Save() const {
    std::string text = R"({"list":[)";
    for (const SGReward& row : list) {
        if (&row != list.data()) text += ',';
        text.append(R"({"id":)").append(std::to_string(row.id));
        text.append(R"(,"count":)").append(std::to_string(row.count));
        text.append(R"(,"quality":)").append(std::to_string(row.quality)).append("}");
    }
    SGPrefs::SetString(AppHelper::DropPref, text + "]}");
}

void CDropTempCS::Merge(const List<SGReward>& rewards) {
    for (const SGReward& reward : rewards) {
        if (reward.count <= 0) continue;
        const auto same = std::ranges::find_if(
            list, [&](const SGReward& row) { return row.id == reward.id && row.quality == reward.quality; });
        if (same == list.end())
            list.Add(reward);
        else
            AddUpTo(same->count, reward.count);
    }
    Save();
}

void CDropTempCS::TakeAll(bool show) {
    if (list.empty()) return;
    Preferences::Hold();  // for the set of the records, so that a kill leaves the loot in exactly one bag
    const List<SGReward> loot = list;
    Clean();
    Net().AddItemsReturn(loot, show);
}

void CDropTempCS::Clean() {
    list.clear();
    Save();
}
