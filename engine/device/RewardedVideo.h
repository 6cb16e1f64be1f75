#pragma once
// Advertisements that pay out: load one, show it, learn whether the player earned the reward. All news arrive on the
// main thread.
#include <functional>
#include <string>

struct VideoSlot {
    std::string id, user, reward;
    int amount = 1;
};

struct VideoNews {
    enum Kind {
        LoadFailed,  // with code
        Loaded,
        Shown,
        Failed,
        Completed,
        Skipped,
        Verified,  // valid tells whether the reward was earned; a code when not
        Closed,    // always last
        // What the player did with the advertised application.
        DownloadIdle,
        DownloadActive,
        DownloadPaused,
        DownloadFailed,
        DownloadFinished,
        Installed,
    };
    Kind kind = LoadFailed;
    bool valid = false;
    int code = 0;
    std::string text = {};
};

class RewardedVideo {
public:
    static constexpr const char* name = "video";
    virtual ~RewardedVideo() = default;
    virtual void Start(std::function<void(bool good, std::string text)> told);
    virtual bool NeedsNetwork() const { return true; }
    // Ends the video before; `told` hears of this one until the next Load or Drop.
    virtual void Load(VideoSlot slot, std::function<void(const VideoNews&)> told);
    virtual void Show() {}  // the loaded one
    virtual void Drop() {}
};
