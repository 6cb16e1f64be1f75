#pragma once
// A video service whose news the test tells, in any order and at any time. It serves while the object lives.
#include <vector>

#include "engine/device/RewardedVideo.h"
#include "engine/device/Service.h"

class FakeVideo {
public:
    using Listener = std::function<void(const VideoNews&)>;
    FakeVideo() { Service<RewardedVideo>::Use(std::make_unique<Server>(*this)); }
    FakeVideo(const FakeVideo&) = delete;
    ~FakeVideo() { Service<RewardedVideo>::Use(nullptr); }

    // To whoever asked for the last video, even after he has dropped it.
    void Tell(const VideoNews& news) const { Listener(listeners.back())(news); }
    void Tell(VideoNews::Kind kind) const { Tell(VideoNews{.kind = kind, .valid = true}); }

    std::vector<VideoSlot> loads;
    std::vector<Listener> listeners;  // of each load
    int shows = 0;

private:
    struct Server : RewardedVideo {
        explicit Server(FakeVideo& fake) : fake(fake) {}
        void Load(VideoSlot slot, Listener told) override {
            fake.loads.push_back(slot);
            fake.listeners.push_back(told);
        }
        void Show() override { ++fake.shows; }
        FakeVideo& fake;
    };
};
