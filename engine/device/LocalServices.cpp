// Stand-ins for services that only a phone has, and what their plain forms answer. How they behave is set in
// content/settings/services.txt.
#include <chrono>
#include <vector>

#include "engine/base/Clock.h"
#include "engine/base/Strings.h"
#include "engine/device/AgeGate.h"
#include "engine/device/Analytics.h"
#include "engine/device/RemoteConfiguration.h"
#include "engine/device/RewardedVideo.h"
#include "engine/device/Service.h"
#include "engine/scene/Scene.h"

void RewardedVideo::Start(std::function<void(bool, std::string)> told) {
    FrameLoop::Post([told] { told(false, "no videos here"); });
}
// The code stays 0 although the load failed, so a listener has to go by the kind of the news.
void RewardedVideo::Load(VideoSlot, std::function<void(const VideoNews&)> told) {
    FrameLoop::Post([told] { told({.kind = VideoNews::LoadFailed, .text = "no videos here"}); });
}
void RemoteConfiguration::SignIn(const std::string&, std::function<void(bool)> told) {
    FrameLoop::Post([told] { told(false); });
}
void RemoteConfiguration::Fetch(std::span<const std::string>, std::function<void(bool, Values)> told) {
    FrameLoop::Post([told] { told(false, {}); });
}

namespace {
// Nothing to look at: some seconds in which the game waits for its reward, as with a real one.
class LocalVideo : public RewardedVideo {
public:
    void Start(std::function<void(bool, std::string)> report) override {
        FrameLoop::Post([report] { report(true, ""); });
    }
    bool NeedsNetwork() const override { return false; }
    void Load(VideoSlot, std::function<void(const VideoNews&)> report) override {
        // Has to come first, since Drop raises `number`: news planned for the earlier video no
        // longer match it, while those planned below carry the new one.
        Drop();
        told = std::move(report);
        const int failure = Settings::Whole("video.loadError");
        Plan(Settings::Number("video.loadSeconds"),
             {.kind = failure ? VideoNews::LoadFailed : VideoNews::Loaded, .code = failure});
    }
    // Plans the whole course at once. With video.seconds = 10, Shown is due at 0 and Completed,
    // Verified and Closed at 10, told in the order planned. With video.skipped set, Skipped and
    // Closed are due at 5 and nothing is verified. After Drop, or with no Load before, `told` is
    // empty and nobody hears of it.
    void Show() override {
        const double length = Settings::Number("video.seconds");
        const int refusal = Settings::Whole("video.rewardError");
        Plan(0, {.kind = VideoNews::Shown});
        if (Settings::Flag("video.skipped")) {
            Plan(length / 2, {.kind = VideoNews::Skipped});
            return Plan(length / 2, {.kind = VideoNews::Closed});
        }
        Plan(length, {.kind = VideoNews::Completed});
        Plan(length, {.kind = VideoNews::Verified, .valid = refusal == 0, .code = refusal});
        Plan(length, {.kind = VideoNews::Closed});
    }
    void Drop() override {
        ++number;
        told = {};
    }

    // Takes all due news out of the list before it tells the first. A listener may call Load or
    // Show, which add to the same list, and that must not happen while erase_if walks through it.
    // What is added so waits for the next run.
    static void TellDue() {
        std::vector<Planned> due;
        std::erase_if(Waiting(), [&](Planned& one) {
            if (one.time > Clock::Unscaled()) return false;
            due.push_back(std::move(one));
            return true;
        });
        for (const Planned& one : due) Guard("video", one.tell);
    }

private:
    struct Planned {
        double time;
        std::function<void()> tell;
    };
    // One list for all objects of the class, because TellDue runs without one.
    static std::vector<Planned>& Waiting() {
        static std::vector<Planned> waiting;
        return waiting;
    }
    void Plan(double seconds, VideoNews news) {
        // Another video, or another service, may have taken this one's place by then.
        Waiting().push_back({Clock::Unscaled() + seconds, [video = std::weak_ptr(alive), news, asked = number] {
                                 // The weak pointer finds nothing once the LocalVideo is
                                 // destroyed, and the number differs after a later Load or Drop.
                                 // Either way the news is dropped.
                                 const auto self = video.lock();
                                 if (!self || (*self)->number != asked) return;
                                 // Called through a copy, since the listener may call Load or
                                 // Drop, which replace `told` while it runs.
                                 if (const auto heard = (*self)->told) heard(news);
                             }});
    }
    int number = 0;
    std::function<void(const VideoNews&)> told;
    std::shared_ptr<LocalVideo*> alive = std::make_shared<LocalVideo*>(this);
};

// Answers with the settings named "remote.KEY", each a kind and a value: "remote.DayAdCD = int 45". In a text {month}
// stands for the year and month of today and {next month} for those after, so that what is written once comes back
// every month.
class LocalRemote : public RemoteConfiguration {
public:
    bool Start() override { return true; }
    void SignIn(const std::string&, std::function<void(bool)> told) override {
        FrameLoop::Post([told] { told(true); });
    }
    void Fetch(std::span<const std::string> keys, std::function<void(bool, Values)> told) override {
        Values values;
        // Has is asked first because Settings::Text would report a missing name and store it as
        // empty. The keys are read before Fetch returns, so their span need not live until the
        // answer.
        for (const std::string& key : keys)
            if (Settings::Has("remote." + key)) values[key] = Read(Settings::Text("remote." + key));
        FrameLoop::Post([told, values] { told(true, values); });
    }

private:
    // The first word is the kind and the trimmed rest the value: "int 45" gives Int with "45".
    // With an unknown kind the whole text is kept as Text. Whether a value fits its kind is not
    // checked here.
    static RemoteValue Read(const std::string& text) {
        static const std::map<std::string_view, RemoteValue::Kind> kinds = {{"int", RemoteValue::Int},
                                                                            {"long", RemoteValue::Long},
                                                                            {"float", RemoteValue::Float},
                                                                            {"bool", RemoteValue::Bool},
                                                                            {"text", RemoteValue::Text}};
        const std::string_view word = Split(text, ' ')[0];
        const auto kind = kinds.find(word);
        if (kind == kinds.end()) {
            Log::Error("a remote value starts with int, long, float, bool or text: {0}", text);
            return {RemoteValue::Text, text};
        }
        const std::string_view value = Trim(std::string_view(text).substr(word.size()));
        const std::chrono::year_month month = ThisMonth();
        const std::string dated = Replace(value, "{month}", TextOf(month));
        // Year and month are added to as one value, so December 2025 is followed by January 2026.
        return {kind->second, Replace(dated, "{next month}", TextOf(month + std::chrono::months(1)))};
    }
    static std::chrono::year_month ThisMonth() {
        const double now = Clock::DeviceTime();
        // The offset is added before the time is cut to days, so the month is that of the local
        // calendar: at 23:30 UTC on 31 January an offset of 3600 seconds leads to 00:30 on 1
        // February.
        const std::chrono::sys_seconds local(std::chrono::seconds(std::int64_t(now) + Clock::UtcOffset(now)));
        const std::chrono::year_month_day today(std::chrono::floor<std::chrono::days>(local));
        return today.year() / today.month();
    }
    static std::string TextOf(std::chrono::year_month month) {
        return Format("{0}-{1}", int(month.year()), unsigned(month.month()));
    }
};

class LogAnalytics : public Analytics {
public:
    void Start(const std::string&, const std::string& channel) override {
        Log::Info("analytics: channel {0}", channel);
    }
    void Register(const std::string&, const std::string& player) override { Log::Info("analytics: new {0}", player); }
    void LogIn(const std::string&, const std::string& player) override { Log::Info("analytics: login {0}", player); }
    void CreateRole(const std::string& role) override { Log::Info("analytics: role {0}", role); }
    void Unlock(const std::string&, const std::string& achievement) override {
        Log::Info("analytics: achievement {0}", achievement);
    }
    void Send(const std::string& event, const Details& details) override {
        std::string line;
        for (const auto& [key, value] : details) line += " " + key + "=" + value;
        Log::Info("analytics: {0}{1}", event, line);
    }
};

class LocalAgeGate : public AgeGate {
public:
    void Prepare(const std::string&, std::function<void(int, std::string)> report) override {
        told = std::move(report);
    }
    void Start(const std::string&) override {
        // The listener is copied, so a later Prepare does not change who hears this answer.
        // Without a Prepare before it nobody is told. The code is read from the settings only when
        // the answer goes out.
        FrameLoop::Post([heard = told] {
            if (heard) heard(Settings::Whole("agegate.code"), "");
        });
    }
    int GetAge() override { return Settings::Whole("agegate.age"); }

private:
    std::function<void(int, std::string)> told;
};

// Registers the kinds while static objects are set up; one is built only when its setting, such as
// service.video = local, picks it. In the chain of && a kind whose name is already taken leaves
// out those after it.
[[maybe_unused]] const bool known = [] {
    FrameLoop::AddWork(FrameLoop::Stage::AfterFrame, &LocalVideo::TellDue);
    return Service<RewardedVideo>::Add<LocalVideo>("local") &&
           Service<RemoteConfiguration>::Add<LocalRemote>("local") && Service<Analytics>::Add<LogAnalytics>("log") &&
           Service<AgeGate>::Add<LocalAgeGate>("local");
}();
}  // namespace
