#pragma once
// What the game lets the player hear, and what it reports to the analytics service. Both leave no other trace.
//
//     Echoes echoes;
//     Net().AddCoin(5);
//     EXPECT_EQ(echoes.TakeSounds(), Echoes::Sounds({11300108}));
#include <set>

#include "engine/scene/Node.h"
#include "game/core/resources/AudioMgr.h"
#include "game/core/tables/Resources.h"
#include "game/core/tables/TableResMgr.h"
#include "tests/game/support/FakeAnalytics.h"

class Echoes {
public:
    using Names = std::set<std::string>;
    using Reports = FakeAnalytics::Reports;

    Echoes() {
        if (!AudioMgr::Instance()) Node::Create("Audio")->Add<AudioMgr>();
        TakeSounds();
    }

    static Names Sounds(const std::vector<std::uint32_t>& ids) {
        Names names;
        for (std::uint32_t id : ids) names.insert(GetRecordById<ResGameResData>(id)->name);
        return names;
    }
    // The effects that are playing, which are stopped.
    Names TakeSounds() {
        Names names;
        for (SoundSource* source : AudioMgr::Instance()->GetNode().GetAllBelow<SoundSource>()) {
            if (!source->GetClip() || source->GetNode().GetName() == "Music") continue;
            names.insert(source->GetClip()->GetName());
            AudioMgr::StopLoopAudio(source->GetHandle());
        }
        return names;
    }
    // How many sources play this sound: a press must not sound twice.
    static int Count(std::uint32_t id) {
        const std::string& name = GetRecordById<ResGameResData>(id)->name;
        const auto plays = [&](SoundSource* source) {
            return source->GetClip() && source->GetClip()->GetName() == name;
        };
        return int(std::ranges::count_if(AudioMgr::Instance()->GetNode().GetAllBelow<SoundSource>(), plays));
    }
    Reports TakeReports() { return analytics.Take(); }

private:
    FakeAnalytics analytics;
};
