/*
 * Plays generated silence and checks what starts, at which volume, and when the bundles are given
 * back. A table made in the fixture leads from a sound's number to its bundle, a witness on the
 * sound device writes down the volume of each start, and Refs shows whether a bundle is still
 * held. Time passes only through Play, RunSeconds and RunFrame, so delays and endings need no real
 * waiting.
 */
#include "game/core/resources/AudioMgr.h"

#include "engine/sound/SoundDevice.h"
#include "game/core/tables/TableResMgr.h"
#include "game/core/widgets/UIEventListener.h"
#include "game/core/widgets/spare/UIPlaySound.h"
#include "schema/tables/resources.pb.h"
#include "tests/game/core/resources/BundleFolder.h"
#include "tests/game/support/FakeAboveCore.h"

namespace {
// Silence of so many seconds.
std::string MakeWav(double seconds) {
    // Takes the first bytes of the value as they lie in memory, which is the order WAV wants on a
    // little-endian machine: 1 in two bytes gives 01 00. The value has four bytes, so no more may
    // be asked for.
    auto number = [](std::uint32_t value, int bytes) {
        return std::string(reinterpret_cast<const char*>(&value), std::size_t(bytes));
    };
    // Two bytes for each sample: half a second is 4000 samples and 8000 bytes, a minute 960000
    // bytes.
    const std::uint32_t rate = 8000, size = std::uint32_t(seconds * rate) * 2;
    // The RIFF size leaves out its own first eight bytes, so it is the 44 bytes of header less 8,
    // plus the data. The numbers after "fmt " say PCM, one channel, the rate, bytes per second,
    // bytes per sample and bits per sample.
    return "RIFF" + number(36 + size, 4) + "WAVEfmt " + number(16, 4) + number(1, 2) + number(1, 2) + number(rate, 4) +
           number(rate * 2, 4) + number(2, 2) + number(16, 2) + "data" + number(size, 4) + std::string(size, '\0');
}

// Sounds 1 to 9 last half a second, music 10 and 11 a minute; each has its own bundle.
class AudioMgrTest : public BundleFolderTest {
protected:
    AudioMgrTest() {
        Res_Table::ResGameResList rows;
        std::string manifest;
        for (int id = 1; id <= 11; ++id) {
            std::string bundle = Format("audios/{0}", id);
            WriteBundle(bundle, {{"sound.wav", MakeWav(id < 10 ? 0.5 : 60)}});
            manifest += bundle + "\n";
            Res_Table::ResGameResInfo& row = *rows.add_list();
            row.set_id(std::uint32_t(id));
            row.set_path(bundle);
            row.set_name("sound");
        }
        WriteManifest(manifest);
        // The bytes are moved into the function itself, because the rows are gone when the
        // constructor ends and the table is read later. Other tables come out empty.
        TableResMgr::Instance()->SetSource([bytes = rows.SerializeAsString()](const std::string& asset) {
            return asset == "GameRes" ? bytes : std::string();
        });
        SoundDevice::SetWitness([this](const Sound&, float volume) { started.push_back(volume); });
        manager = Node::Create("Root")->Add<AudioMgr>();
    }
    ~AudioMgrTest() override {
        // The witness points to this fixture, so it must go before the fixture does.
        SoundDevice::SetWitness({});
        TableResMgr::Instance()->SetSource({});
    }
    int Refs(int id) { return BundleFolderTest::Refs(Format("audios/{0}", id)); }

    // A reference, so setting it in a test changes what the manager is told about the player's
    // choice.
    std::optional<SoundVolumes>& chosen = FakeCore().volumes;
    std::vector<float> started;  // volumes
    Ref<AudioMgr> manager;
};
}  // namespace

TEST_F(AudioMgrTest, FiveAtOnceThenTheOldestGives) {
    SoundHandle first = AudioMgr::PlaySound(1);
    for (std::uint32_t id = 2; id <= 6; ++id) AudioMgr::PlaySound(id);
    EXPECT_EQ(started.size(), 6u);
    // The sixth sound takes the place of the first, whose handle turns false and whose bundle is
    // released before its half second is over.
    EXPECT_FALSE(first);
    EXPECT_EQ(Refs(1), 0);
    EXPECT_EQ(Refs(2), 1);
    Play(1);
    for (int id = 1; id <= 6; ++id) EXPECT_EQ(Refs(id), 0) << id;
    // Neither number has a row in the table, so there is nothing to play and no handle.
    EXPECT_FALSE(AudioMgr::PlaySound(0));
    EXPECT_FALSE(AudioMgr::PlaySound(99));
}

TEST_F(AudioMgrTest, DelaysAndLoops) {
    AudioMgr::PlaySound(1, false, 0.5);
    Play(0.4);
    EXPECT_TRUE(started.empty());
    Play(0.2);
    EXPECT_EQ(started.size(), 1u);
    SoundHandle loop = AudioMgr::PlayLoopAudio(2);
    // Ten times the length of the sound, so only a loop can still be playing.
    Play(5);
    EXPECT_TRUE(loop);
    AudioMgr::StopLoopAudio(loop);
    EXPECT_FALSE(loop);
    EXPECT_EQ(Refs(2), 0);
}

TEST_F(AudioMgrTest, FollowsThePlayersVolumes) {
    AudioMgr::PlaySound(1);
    chosen = AudioMgr::Volumes{0, 0.5f};
    Play(0.1);
    // At volume 0 a sound is not started at all, so the witness sees nothing and the list below
    // has one sound and two pieces of music.
    EXPECT_FALSE(AudioMgr::PlaySound(1));
    AudioMgr::PlayBgAudio(10);
    AudioMgr::PlayBgAudio(11);
    EXPECT_EQ(started, (std::vector<float>{1, 0.5f, 0.5f}));
    EXPECT_EQ(Refs(10), 0);
    EXPECT_EQ(Refs(11), 1);
    SoundSource* music = manager->GetNode().Find("Music")->Get<SoundSource>();
    AudioMgr::TurnOnBgAudio(false);
    Play(0.5);
    // The music fades rather than stops: from 0.5 it is halfway down after half a second, and
    // silent after one and a half.
    EXPECT_NEAR(music->GetVolume(), 0.25, 0.05);
    Play(1);
    EXPECT_EQ(music->GetVolume(), 0);
    AudioMgr::StopBgAudio();
    EXPECT_EQ(Refs(11), 0);
}

TEST_F(AudioMgrTest, APieceOfMusicGoesOnWhereItWasStoppedUntilItIsRewound) {
    const SoundSource& music = *manager->GetNode().Find("Music")->Get<SoundSource>();
    AudioMgr::PlayBgAudio(10);
    Play(20);
    AudioMgr::PlayBgAudio(11);
    EXPECT_EQ(music.GetTime(), 0);
    Play(5);
    AudioMgr::StopBgAudio();
    // A second stop must not spoil the places that were kept.
    AudioMgr::StopBgAudio();
    AudioMgr::PlayBgAudio(10);
    // Piece 10 was left after 20 seconds, and the 5 seconds of piece 11 in between do not count
    // for it.
    EXPECT_NEAR(music.GetTime(), 20, 0.1);
    AudioMgr::RewindBgAudio(11);
    // Without the rewind it would go on at about 5 seconds.
    AudioMgr::PlayBgAudio(11);
    EXPECT_EQ(music.GetTime(), 0);
}

TEST_F(AudioMgrTest, ManyPaymentsInOneFrameAreHeardAsOne) {
    // The frame ends after 15 calls, so the two rounds fall into different frames and give one
    // start each.
    for (int frame = 0; frame < 2; ++frame, RunFrame())
        for (int payment = 0; payment < 15; ++payment) AudioMgr::PlaySoundOnce(1);
    EXPECT_EQ(started.size(), 2u);
}

TEST_F(AudioMgrTest, EffectsPlayTheirOwnSoundEachTimeTheyAreShown) {
    WriteBundle("fxs", {{"bang.xml", R"(<Node><AudioSetter clip="audios/1/sound" delay="0.2"/></Node>)"}});
    Ref<GopoolRes> bang = ResMgr::CreateGoRes("fxs", "bang");
    Play(0.1);
    EXPECT_TRUE(started.empty());
    Play(0.2);
    EXPECT_EQ(started.size(), 1u);
    ResMgr::UnloadCreate(bang);
    // Shown and taken back at once, before the delay of 0.2 is over, so its sound must not follow
    // later.
    bang = ResMgr::CreateGoRes("fxs", "bang");
    ResMgr::UnloadCreate(bang);
    Play(1);
    EXPECT_EQ(started.size(), 1u);
    ResMgr::CreateGoRes("fxs", "bang");
    Play(0.3);
    EXPECT_EQ(started.size(), 2u);
}

TEST_F(AudioMgrTest, ADelayedLoopCanBeStoppedOnceItPlays) {
    const SoundHandle loop = AudioMgr::PlaySound(1, true, 0.1);
    // The handle was given out before the sound began. It has to lead to the sound once that
    // plays, or the loop could not be stopped.
    RunSeconds(0.2);
    ASSERT_EQ(started.size(), 1u);
    AudioMgr::StopLoopAudio(loop);
    EXPECT_EQ(Refs(1), 0);
}

TEST_F(AudioMgrTest, AWidgetSoundsAfterItsClickAndOnlyWhileSoundsAreOn) {
    Node* button =
        Template::Read(R"(<Node><UIPlaySound audio_name="audios/1/sound" volume="0.5"/></Node>)", "button")->Make();
    UIEventListener* listener = UIEventListener::Get(button);
    // No volume is negative, so -1 marks the click in the same list and shows which came first.
    listener->onClick = [&] { started.push_back(-1); };
    for (const bool on : {true, false}) {
        AudioMgr::TurnOnAudio(on);
        listener->OnPointer({.kind = PointerEvent::Click});
    }
    // The first click gives the mark and then the sound at 0.5; the second, with sounds off, gives
    // only the mark.
    EXPECT_EQ(started, (std::vector<float>{-1, 0.5f, -1}));
}
