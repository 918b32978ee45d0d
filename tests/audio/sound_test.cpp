/*
 * Checks music, effects and voices from the name or id of a cue to the playback on the sound
 * device. The fixture publishes small cue sheets, loads those in the build and then preloads the
 * downloaded ones. Cues are looked up across these sheets, and stopping and volume work by type of
 * sound. Time passes only through the loop, so positions can be checked exactly.
 */
#include "audio/sound.h"

#include "assets/content_test.h"
#include "audio/bgm_helper.h"
#include "audio/se_helper.h"
#include "audio/sound_playing.h"
#include "audio/voice_helper.h"
#include "engine/errors.h"
#include "support/master.h"

namespace audio {
namespace {

using engine::PlaybackStatus;
using engine::TimeSpan;

struct SoundTest : assets::ContentTest {
  SoundTest() {
    // Lengths are in milliseconds and -1 means endless. "harbour" is in two sheets on purpose,
    // endless in the first and 10 ms long in the second, and 991200000 is no cue sheet at all.
    Offer(991100000, R"([{ "id": 104, "name": "harbour", "length": -1 }])", "share");
    Offer(991101000, R"([{ "id": 5, "name": "harbour", "length": 10 }])", "share");
    Offer(991200000, "waves", "share");
    Offer(992100000, R"([{ "id": 14, "name": "slash", "length": 1000 }])", "share");
    Offer(993100000, R"([{ "id": 1, "name": "V007_1005", "length": 1000 }])", "share");
    Publish(1);
    LoadList();
    sound.LoadInBuild();
    EXPECT_TRUE(Succeeds(sound.Preload()));
  }

  // Reads what the device really plays at, which differs from Sound::Volume while muted.
  static float Bus(const char* name) { return engine::SoundDevice::Current().BusVolume(name); }

  Sound& sound = Sound::Instance();
};

TEST_F(SoundTest, FirstSheetWithTheCuePlaysIt) {
  EXPECT_FALSE(sound.IsLoaded("991200000"));
  EXPECT_TRUE(assets::Storage::Instance().IsDownloaded(991200000));
  const auto harbour = sound.PlayBGM("harbour"), click = SeHelper::Ok();
  // After 50 ms the 10 ms cue of the second sheet would be over, so a cue that still plays comes
  // from the first.
  loop.Step(0.05);
  EXPECT_EQ(harbour.Status(), PlaybackStatus::Playing);

  sound.UnloadWithoutInBuild();
  // The downloaded sheet takes its playback with it, while the click comes from a sheet in the
  // build and goes on.
  EXPECT_EQ(harbour.Status(), PlaybackStatus::Removed);
  EXPECT_EQ(click.Status(), PlaybackStatus::Playing);
}

TEST_F(SoundTest, SameMusicContinues) {
  const auto harbour = sound.PlayBGM("harbour"), town = sound.PlayBGM("bgm_twn_01");
  EXPECT_EQ(harbour.Status(), PlaybackStatus::Removed);
  // Asking for the music that already plays returns the same playback. After a stop there is none
  // to continue, so a new id is given.
  EXPECT_EQ(BgmHelper::PlayHometown().Id(), town.Id());
  BgmHelper::Stop();
  EXPECT_NE(BgmHelper::PlayHometown().Id(), town.Id());
}

TEST_F(SoundTest, UnknownCueIsLogged) {
  // Id 0 stands for no playback, so callers get a value to work with and not an exception.
  EXPECT_EQ(sound.PlaySE("se_ui_sys_02").Id(), 0u);
  EXPECT_TRUE(log.Contains("CueName not found. type:Se name:se_ui_sys_02."));
}

TEST_F(SoundTest, StopAppliesToAllSoundsOfAType) {
  const auto click = SeHelper::Ok(), slash = sound.PlaySE(14), music = BgmHelper::PlayGuild();
  EXPECT_EQ(click.Status(), PlaybackStatus::Playing);
  SeHelper::Stop();
  EXPECT_EQ(click.Status(), PlaybackStatus::Removed);
  EXPECT_EQ(slash.Status(), PlaybackStatus::Removed);
  EXPECT_EQ(music.Status(), PlaybackStatus::Playing);
}

TEST_F(SoundTest, SpeedAppliesToOnePlaybackOnly) {
  const auto fast = sound.SePlayer().PlayBySpeed("slash", 2), usual = sound.PlaySE("slash");
  loop.Step(0.2);
  // After 0.2 s the doubled speed has reached 400 ms and the other playback of the same cue 200
  // ms.
  EXPECT_EQ(fast.Time(), 400);
  EXPECT_EQ(usual.Time(), 200);
}

TEST_F(SoundTest, MuteKeepsTheVolumes) {
  EXPECT_FLOAT_EQ(Bus("Music"), 0.8f);
  sound.SetVolume(SoundType::Bgm, 0.55f);
  const auto mute = sound.Mute();
  // Muting silences the bus but not the stored volume, so the guard can restore 0.55 and not the
  // initial 0.8.
  EXPECT_FLOAT_EQ(sound.Volume(SoundType::Bgm), 0.55f);
  EXPECT_EQ(Bus("Music"), 0);
  mute.Dispose();
  EXPECT_FLOAT_EQ(Bus("Music"), 0.55f);
  EXPECT_FLOAT_EQ(Bus("Se"), 0.8f);
}

TEST_F(SoundTest, PlayingSoundIsObservedWhileItHasObservers) {
  std::vector<double> progress;
  auto playing = SoundPlaying::Play(SoundType::Se, "slash");
  const std::weak_ptr<SoundPlaying> watched = playing;
  subscriptions << playing->ObserveNormalizedPosition().Subscribe([&](auto at) { progress.push_back(at.Value()); });
  // From here on only the subscription keeps the object alive. Clearing it releases the last
  // owner, so the weak pointer expires.
  playing.reset();
  loop.Step(0.25);
  // The position at the time of subscribing comes at once, and after 250 of 1000 ms it is 0.25.
  EXPECT_THAT(progress, testing::ElementsAre(0, 0.25));
  subscriptions.Clear();
  EXPECT_TRUE(watched.expired());
}

TEST_F(SoundTest, EndIsEmittedToLateObservers) {
  const auto playing = SoundPlaying::Play(SoundType::Bgm, "harbour");
  EXPECT_TRUE(playing->Length().IsInfinite());
  playing->Stop();
  // The end has passed before anyone subscribes, so it must be repeated to the late observer
  // during Subscribe itself.
  loop.Step();
  bool hasStopped = false;
  subscriptions << playing->ObserveStopped().Subscribe([&](auto) { hasStopped = true; });
  EXPECT_TRUE(hasStopped);
}

TEST_F(SoundTest, MusicIdsBecomeCueNames) {
  // An id found in a loaded sheet gives that cue's name, as 104 does. Otherwise the last two
  // digits become the number in the name, such as 04 for 10104 and 15 for 20415, and 9999 is
  // passed on as text.
  const std::pair<uint32_t, const char*> cases[] = {
      {104, "harbour"}, {9999, "9999"}, {10104, "bgm_twn_04"}, {20415, "bgm_btl_15"}, {70701, "bgm_title_01"}};
  for (const auto& [id, name] : cases) EXPECT_EQ(CueName::ResolveBGM(id), name);
  // Differs from the accepted 10104 only in the middle digit, as does 10004 below.
  EXPECT_THROW(CueName::ResolveBGM(10804), engine::ArgumentError);
  EXPECT_THROW(CueName::ResolveBGM(10004), engine::ArgumentError);
}

TEST_F(SoundTest, OnlyMembersWithAVoiceSpeak) {
  const support::MasterInTest master("member { id: 7 is_voice: 1 } member { id: 8 }");
  EXPECT_NE(VoiceHelper::PlayCharacter({7, VoiceCategory::Battle, 0, 5}).Id(), 0u);
  // Member 8 has no voice, and 0 and 9 aren't in the table. They are turned away before a cue is
  // looked up, so nothing is logged as not found.
  for (const uint32_t member : {0, 8, 9})
    EXPECT_EQ(VoiceHelper::PlayCharacter({member, VoiceCategory::Battle, 0, 5}).Id(), 0u);
  EXPECT_FALSE(log.Contains("not found"));
}

TEST(SoundValues, VolumesAreRoundedAndLimited) {
  // Halves go to the even neighbour: 12.5 becomes 12 and 37.5 becomes 38. Ratios outside 0 to 1
  // are limited, whereas Parse throws for 101.
  const std::pair<float, int> cases[] = {{0.125f, 12}, {0.375f, 38}, {-0.3f, 0}, {1.7f, 100}};
  for (const auto& [ratio, percent] : cases) EXPECT_EQ(SoundVolume::FromFloat(ratio).Percent(), percent);
  EXPECT_EQ(SoundVolume::Parse("").Percent(), 100);
  EXPECT_EQ(SoundVolume::Parse("80").ToString(), "080%");
  EXPECT_THROW(SoundVolume::Parse("101"), engine::ArgumentOutOfRange);
  EXPECT_THROW(SoundVolume::Parse("loud"), engine::FormatError);
}

TEST(SoundValues, InfiniteLengthsCompareAndDivide) {
  const SoundLength minute(TimeSpan::FromSeconds(60));
  EXPECT_GT(SoundLength::Infinite(), minute);
  // A sound in preparation sorts before one at position zero, so the two can be told apart.
  EXPECT_LT(SoundDirectPosition::InPreparation(), SoundDirectPosition());
  // 90 s of 60 would be 1.5 but is limited to 1. Against an endless length the ratio stays 0.
  EXPECT_EQ((SoundDirectPosition(TimeSpan::FromSeconds(90)) / minute).Value(), 1);
  EXPECT_EQ((SoundDirectPosition(TimeSpan::FromSeconds(30)) / SoundLength::Infinite()).Value(), 0);
}

}  // namespace
}  // namespace audio
