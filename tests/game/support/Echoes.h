#pragma once
// What the game lets the player hear, and what it reports to the analytics service. Both leave no other trace.
//
//     Echoes echoes;
//     Net().AddCoin(5);
//     EXPECT_EQ(echoes.TakeSounds(), Echoes::Sounds({11300108}));
#include <set>

#include "engine/device/Analytics.h"
#include "engine/device/Service.h"
#include "engine/scene/Node.h"
#include "game/core/resources/AudioMgr.h"
#include "game/core/tables/Resources.h"
#include "game/core/tables/TableResMgr.h"

class Echoes {
public:
    using Names = std::set<std::string>;
    using Reports = std::vector<std::string>;  // "event key=value key=value"

    Echoes() {
        if (!AudioMgr::Instance()) Node::Create("Audio")->Add<AudioMgr>();
        Service<Analytics>::Use(std::make_unique<Recorder>(reports));
        TakeSounds();
    }
    ~Echoes() { Service<Analytics>::Use(nullptr); }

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
    Reports TakeReports() { return std::exchange(reports, {}); }

private:
    struct Recorder : Analytics {
        explicit Recorder(Reports& reports) : reports(reports) {}
        void Send(const std::string& event, const Details& details) override {
            std::string& line = reports.emplace_back(event);
            for (const auto& [key, value] : details) line += " " + key + "=" + value;
        }
        void Unlock(const std::string&, const std::string& achievement) override { reports.push_back(achievement); }
        Reports& reports;
    };
    Reports reports;
};
