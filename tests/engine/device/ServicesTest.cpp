#include <gtest/gtest.h>

#include "engine/device/AgeGate.h"
#include "engine/device/RemoteConfiguration.h"
#include "engine/device/RewardedVideo.h"
#include "engine/device/Service.h"
#include "engine/scene/Scene.h"

namespace {
struct ServicesTest : testing::Test {
    std::string news;
    ~ServicesTest() override {
        // The callback given to Load refers to this fixture, so the service and the waiting frame
        // work are dropped before it goes.
        Service<RewardedVideo>::Use(nullptr);
        Settings::Reload();
        FrameLoop::Clear();
    }
    void Load() {
        Service<RewardedVideo>::Get().Load({.id = "1"}, [this](const VideoNews& one) {
            static const std::map<VideoNews::Kind, std::string> names = {
                {VideoNews::LoadFailed, "error"}, {VideoNews::Loaded, "loaded"},     {VideoNews::Shown, "shown"},
                {VideoNews::Skipped, "skipped"},  {VideoNews::Completed, "watched"}, {VideoNews::Verified, "reward"},
                {VideoNews::Closed, "closed"},
            };
            // A valid answer gets a plus, otherwise a code other than 0 is added: "reward+",
            // "reward7", or just "closed".
            news += names.at(one.kind) + (one.valid ? "+" : one.code ? ToText(one.code) : "") + " ";
            // Showing starts from within the news itself, so "shown" follows "loaded" without
            // another call from the test.
            if (one.kind == VideoNews::Loaded) Service<RewardedVideo>::Get().Show();
        });
    }
    std::string After(double seconds) {
        // Rounding may add a frame: ten times 0.1 sums to a little less than 1, so After(1) runs
        // 11.
        for (double passed = 0; passed < seconds; passed += 0.1) FrameLoop::Run(0.1);
        // Hands the words over and empties the list, so each call tells what is new since the
        // last.
        return std::exchange(news, "");
    }
};
}  // namespace

TEST_F(ServicesTest, LocalVideoRunsLikeARealOne) {
    Settings::Set("video.seconds", "3");
    Load();
    EXPECT_EQ(After(0.2), "");
    EXPECT_EQ(After(1), "loaded shown ");
    EXPECT_EQ(After(3), "watched reward+ closed ");

    Settings::Set("video.skipped", "yes");
    Load();
    EXPECT_EQ(After(5), "loaded shown skipped closed ");
    Settings::Set("video.skipped", "no");
    Settings::Set("video.rewardError", "7");
    Load();
    EXPECT_EQ(After(5), "loaded shown watched reward7 closed ");
    Settings::Set("video.loadError", "20005");
    Load();
    EXPECT_EQ(After(5), "error20005 ");

    Settings::Set("video.loadError", "0");
    Load();
    // Lets the video load and start, and throws those words away. After Drop, neither its end nor
    // its reward may be told.
    After(1);
    Service<RewardedVideo>::Get().Drop();
    EXPECT_EQ(After(5), "");
}

TEST_F(ServicesTest, WithoutAServiceTheAnswerIsNo) {
    Settings::Set("service.video", "");
    Service<RewardedVideo>::Use(nullptr);
    Load();
    // The failure has code 0, so no number follows the word.
    EXPECT_EQ(After(0.3), "error ");
}

TEST_F(ServicesTest, LocalRemoteTextsKnowTheMonth) {
    // 23:30 on 30 November 2025 in Greenwich, plus an offset of 3600 seconds, is 00:30 on 1
    // December here. So the month is 2025-12 and the next one 2026-1, in another year.
    Clock::SetSources(
        {}, [] { return 1764545400.0; }, [](double) { return 3600; });  // the last of November in Greenwich
    Settings::Set("remote.Fair", "text 25|{month}-1 00:01|{next month}-1");
    std::string fair;
    const std::string keys[] = {"Fair"};
    Service<RemoteConfiguration>::Get().Fetch(keys,
                                              [&](bool, RemoteConfiguration::Values got) { fair = got["Fair"].text; });
    FrameLoop::Run(0);
    Clock::SetSources({}, {}, {});
    EXPECT_EQ(fair, "25|2025-12-1 00:01|2026-1-1");
}

TEST_F(ServicesTest, LocalRemoteSettingsHaveKinds) {
    Settings::Set("remote.DayAdCD", "int 45");
    Settings::Set("remote.Notice", "text two words");
    RemoteConfiguration::Values values;
    // The key without a setting is left out of the answer, which makes two values for three keys.
    const std::string keys[] = {"DayAdCD", "Notice", "Unknown"};
    Service<RemoteConfiguration>::Get().Fetch(keys, [&](bool good, RemoteConfiguration::Values got) {
        EXPECT_TRUE(good);
        values = std::move(got);
    });
    EXPECT_TRUE(values.empty());  // answers come with a frame
    FrameLoop::Run(0);
    EXPECT_EQ(values.size(), 2u);
    EXPECT_EQ(values["DayAdCD"].kind, RemoteValue::Int);
    EXPECT_EQ(values["DayAdCD"].text, "45");
    EXPECT_EQ(values["Notice"].text, "two words");
}
