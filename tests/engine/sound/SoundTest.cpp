/*
 * Plays generated tones through sources and checks how long, how loud and from which side they are
 * heard. A 440 Hz sine is written as an Ogg file and read back as bytes, from which the sounds are
 * decoded. With no device open, frames alone carry the time; while recording, frames hand over
 * samples; with an opened device, real time has to pass. Device, witness and clock scale are
 * shared, so they are put back before the next test.
 */
#include <gtest/gtest.h>
#include <sndfile.h>

#include <chrono>
#include <numbers>
#include <thread>

#include "engine/base/Files.h"
#include "engine/base/Log.h"
#include "engine/scene/Node.h"
#include "engine/scene/Scene.h"
#include "engine/sound/SoundDevice.h"
#include "engine/sound/SoundSource.h"

namespace {
std::string MakeFile(double seconds, int channels) {
    // Each call overwrites this one file, which works because the bytes are read back before
    // returning; two calls must not overlap.
    const std::string path = std::string(BUILD_FOLDER) + "/test-sound.ogg";
    SF_INFO info{};
    info.samplerate = 22050;
    info.channels = channels;
    info.format = SF_FORMAT_OGG | SF_FORMAT_VORBIS;
    SNDFILE* file = sf_open(path.c_str(), SFM_WRITE, &info);
    std::vector<float> samples(std::size_t(seconds * info.samplerate) * std::size_t(channels));
    // Integer division gives the samples of one frame the same moment: with two channels, samples
    // 6 and 7 both belong to frame 3.
    for (std::size_t i = 0; i < samples.size(); ++i)
        samples[i] =
            0.5f * float(std::sin(2 * std::numbers::pi * 440 * double(i / std::size_t(channels)) / info.samplerate));
    sf_write_float(file, samples.data(), sf_count_t(samples.size()));
    sf_close(file);
    return ReadFile(path).value_or("");
}

struct SoundTest : testing::Test {
    std::shared_ptr<Sound> shot = Sound::Read(MakeFile(0.5, 1), "shot"), music = Sound::Read(MakeFile(20, 2), "music");
    std::vector<float> volumes;
    SoundSource* source = Node::Create("speaker")->Add<SoundSource>();
    SoundTest() {
        setenv("ALSOFT_DRIVERS", "null", 1);  // a device that keeps time and stays silent
        // The witness holds this fixture's address, so the destructor takes it away before volumes
        // is gone.
        SoundDevice::SetWitness([this](const Sound&, float volume) { volumes.push_back(volume); });
    }
    ~SoundTest() override {
        SoundDevice::SetWitness({});
        FrameLoop::Clear();
    }
};
}  // namespace

TEST_F(SoundTest, ReadsWhatItGets) {
    ASSERT_TRUE(shot && music);
    EXPECT_NEAR(shot->GetLength(), 0.5, 0.01);
    EXPECT_EQ(music->GetChannels(), 2);
    SoundReader reader(shot);
    const std::vector<std::int16_t> samples = reader.Read(10);
    // Asking for 10 seconds yields just what there is: 0.5 seconds at 22050 a second are 11025
    // samples. The peak is half of 32768, with room for the loss in Vorbis.
    ASSERT_EQ(samples.size(), 11025u);
    EXPECT_NEAR(*std::max_element(samples.begin(), samples.end()), 16384, 1500);
    EXPECT_TRUE(reader.Read(1).empty());
    reader.Restart();
    EXPECT_EQ(reader.Read(0.1).size(), 2205u);
    Log::SetQuiet(true);
    EXPECT_FALSE(Sound::Read("no sound at all", "broken"));
    EXPECT_FALSE(Sound::Read(MakeFile(0.1, 6), "six channels"));
    Log::SetQuiet(false);
}

TEST_F(SoundTest, TakesItsTimeWithoutADevice) {
    source->SetClip(shot);
    source->SetVolume(0.25f);
    source->Play();
    // This uses up 0.3 of 0.5 seconds. The second spent paused must not count, so the next 0.3
    // pass the remaining 0.2 and the sound ends.
    FrameLoop::Run(0.3);
    EXPECT_TRUE(source->IsPlaying());
    source->SetPaused(true);
    EXPECT_FALSE(source->IsPlaying());
    FrameLoop::Run(1);
    source->SetPaused(false);
    EXPECT_TRUE(source->IsPlaying());
    FrameLoop::Run(0.3);
    EXPECT_FALSE(source->IsPlaying());

    source->SetLooping(true);
    source->Play();
    FrameLoop::Run(5);
    EXPECT_TRUE(source->IsPlaying());
    source->GetNode().Show(false);
    EXPECT_FALSE(source->IsPlaying());
    source->PlayOnce(shot);  // hidden: nothing
    source->GetNode().Show(true);
    source->PlayOnce(shot, 0.5f);
    // One entry for each start: two calls of Play at 0.25, then PlayOnce at 0.25 * 0.5. Neither
    // the end of the pause nor new rounds of the loop add one.
    EXPECT_EQ(volumes, (std::vector<float>{0.25f, 0.25f, 0.125f}));
}

TEST_F(SoundTest, HandlesEndWithTheirSound) {
    source->SetClip(shot);
    const SoundHandle first = source->Play();
    EXPECT_TRUE(first);
    const SoundHandle second = source->Play();
    EXPECT_FALSE(first);
    EXPECT_TRUE(second);
    source->GetNode().Destroy();
    EXPECT_FALSE(second);
}

TEST_F(SoundTest, FadesInRealTime) {
    source->SetVolume(1);
    source->Fade(0, 1);
    // With the scale at 0 scaled time stands still, yet the fade must lose 0.25 in a quarter of a
    // second.
    Clock::SetScale(0);
    FrameLoop::Run(0.25);
    EXPECT_NEAR(source->GetVolume(), 0.75f, 0.001f);
    FrameLoop::Run(0.25);
    EXPECT_NEAR(source->GetVolume(), 0.5f, 0.001f);
    FrameLoop::Run(2);
    EXPECT_EQ(source->GetVolume(), 0);
    Clock::SetScale(1);
}

TEST_F(SoundTest, APlacedSoundIsHeardFromItsSideAndLessFromAfar) {
    std::vector<float> heard;
    ASSERT_TRUE(SoundDevice::Record(
        [&](std::span<const float> samples) { heard.insert(heard.end(), samples.begin(), samples.end()); }));
    SoundDevice::SetEar(Vec3(0), {0, 0, 1}, {0, 1, 0}, 10);
    source->SetClip(shot);
    source->SetPlaced(true);
    // Left and right, as heights of the wave.
    const auto playAt = [&](Vec3 place) {
        FrameLoop::Run(0.6);  // the last one ends
        source->GetNode().SetPosition(place);
        source->Play();
        heard.clear();
        for (int i = 0; i < 12; ++i) FrameLoop::Run(1 / 60.0);
        EXPECT_EQ(heard.size() / 2, std::size_t(SoundDevice::recordedRate / 5));
        Vec2 peak{0};
        // The first half is skipped so that the start of the sound does not count. i stays the
        // index in the whole recording, so i % 2 names the ear wherever the loop begins.
        for (std::size_t i = heard.size() / 2; i < heard.size(); ++i)
            peak[i % 2] = std::max(peak[i % 2], std::abs(heard[i]));
        return peak;
    };
    const Vec2 ahead = playAt({0, 0, 5}), right = playAt({5, 0, 5}), left = playAt({-5, 0, 5}),
               far = playAt({0, 0, 20});
    // Both ears together hear the file nearly as loud as it is.
    EXPECT_NEAR(glm::length(ahead), 0.45, 0.05);
    EXPECT_NEAR(ahead.x, ahead.y, 0.01);
    EXPECT_GT(right.y, right.x * 1.5f);
    EXPECT_GT(left.x, left.y * 1.5f);
    EXPECT_NEAR(glm::length(far), glm::length(ahead) / 2, 0.02);
    SoundDevice::Close();
}

TEST_F(SoundTest, StartsWhereItIsToldAndKnowsWhereItIs) {
    double heard = 0;  // seconds
    // Counts a frame as sounding when one sample passes 0.1. A sixtieth of a second holds about 7
    // waves of 440 Hz, so a frame in mid-sound has peaks to find.
    const auto take = [&](std::span<const float> samples) {
        if (std::ranges::any_of(samples, [](float sample) { return std::abs(sample) > 0.1f; })) heard += 1 / 60.0;
    };
    const auto run = [](double seconds) {
        for (int i = 0; i < int(std::round(seconds * 60)); ++i) FrameLoop::Run(1 / 60.0);
    };
    for (const bool records : {true, false})
        for (const std::shared_ptr<Sound>& sound : {shot, music}) {  // whole in memory, and decoded while it plays
            if (records) ASSERT_TRUE(SoundDevice::Record(take));
            heard = 0;
            source->SetLooping(false);
            source->SetClip(sound);
            // For shot this starts at 0.2: after 0.2 seconds it stands at 0.4, and 0.4 more carry
            // it past the end at 0.5, where the time falls back to 0.
            source->Play(sound->GetLength() - 0.3);
            run(0.2);
            EXPECT_NEAR(source->GetTime(), sound->GetLength() - 0.1, 0.02);
            run(0.4);
            EXPECT_FALSE(source->IsPlaying());
            EXPECT_EQ(source->GetTime(), 0);
            if (records) EXPECT_NEAR(heard, 0.3, 0.05);

            source->SetLooping(true);
            source->Play(sound->GetLength() - 0.1);
            run(0.3);
            EXPECT_NEAR(source->GetTime(), 0.2, 0.02) << "in the second round";
            SoundDevice::Close();
        }
}

TEST_F(SoundTest, PlaysThroughTheLibrary) {
    ASSERT_TRUE(SoundDevice::Open());
    // The device keeps real time.
    const auto playsAfter = [this](double seconds) {
        for (double passed = 0; passed < seconds && source->IsPlaying(); passed += 0.01) {
            std::this_thread::sleep_for(std::chrono::milliseconds(10));
            FrameLoop::Run(0.01);
        }
        return source->IsPlaying();
    };
    // A busy machine can only make this longer.
    const auto measurePlay = [&] {
        const auto begin = std::chrono::steady_clock::now();
        source->Play();
        EXPECT_FALSE(playsAfter(5));
        return std::chrono::duration<double>(std::chrono::steady_clock::now() - begin).count();
    };
    source->SetClip(Sound::Read(MakeFile(0.2, 1), "short"));
    source->SetPlaced(true);
    EXPECT_GT(measurePlay(), 0.05);
    source->SetClip(Sound::Read(MakeFile(6.1, 2), "streamed"));
    // 6.1 seconds at pitch 16 last about 0.38. The looping check below waits 0.5, longer than one
    // round, so it passes only if the sound starts over.
    source->SetPitch(16);
    EXPECT_GT(measurePlay(), 0.1);
    source->SetLooping(true);
    source->Play();
    EXPECT_TRUE(playsAfter(0.5));
    SoundDevice::Close();
    EXPECT_FALSE(source->IsPlaying());
}
