#include "engine/sound/sound_output.h"

#include <SDL2/SDL.h>
#include <SDL2/SDL_mixer.h>
#include <gtest/gtest.h>

#include <atomic>
#include <span>
#include <thread>

#include "engine/log.h"
#include "engine/loop/frame_loop.h"
#include "engine/sound/sound_device.h"
#include "engine/task/workers.h"
#include "support/environment_variable.h"

namespace engine {
namespace {

struct SoundOutputTest : testing::Test {
  ~SoundOutputTest() override { unsetenv("SDL_AUDIODRIVER"); }

  // Returns the loudest sample in the mixer's output once all sounds are loaded.
  int Loudness() {
    struct Heard {
      std::atomic<int> peak = 0, buffers = 0;
    } heard;
    loop.Step();
    WaitForWorkers();
    loop.Step();
    const auto listen = [](void* data, Uint8* bytes, int length) {
      auto& so = *static_cast<Heard*>(data);
      for (const int16_t sample : std::span(reinterpret_cast<int16_t*>(bytes), size_t(length) / 2))
        so.peak = std::max<int>(so.peak, sample);
      ++so.buffers;
    };
    Mix_SetPostMix(listen, &heard);
    while (heard.buffers < 2) std::this_thread::sleep_for(std::chrono::milliseconds(2));
    Mix_SetPostMix(nullptr, nullptr);
    return heard.peak;
  }

  FrameLoop loop;
  SoundSource source{std::make_shared<CueSheet>(CueSheet::Parse(R"([
    { "id": 1, "name": "hum", "length": -1, "notes": [[0, 15, 880]] },
    { "id": 2, "name": "lost", "length": 500, "sound": "Sounds/missing" } ])"))};
};

TEST_F(SoundOutputTest, FollowsTheSoundDevice) {
  setenv("SDL_AUDIODRIVER", "dummy", 1);
  const SoundOutput output;
  ASSERT_TRUE(output.IsAudible());
  source.bus = "Music";
  const Playback hum = source.Start("hum");
  const int full = Loudness();
  EXPECT_GT(full, 1000);
  SoundDevice::Current().SetBusVolume("Music", 0.5f);
  SoundDevice::Current().SetBusVolume("Se", 0);
  EXPECT_NEAR(Loudness(), full / 2, 20);
  hum.Pause();
  EXPECT_EQ(Loudness(), 0);
  hum.Resume();
  EXPECT_GT(Loudness(), 0);
  hum.Stop();
  EXPECT_EQ(Loudness(), 0);
}

TEST_F(SoundOutputTest, MissingSoundIsSilentForItsLength) {
  setenv("SDL_AUDIODRIVER", "dummy", 1);
  const SoundOutput output;
  const LogCapture log;
  const Playback lost = source.Start("lost");
  EXPECT_EQ(Loudness(), 0);
  EXPECT_TRUE(log.Contains("Sounds/missing"));
  EXPECT_EQ(lost.Status(), PlaybackStatus::Playing) << "it still takes its time";
}

TEST_F(SoundOutputTest, MusicGoesOnAfterALostDevice) {
  setenv("SDL_AUDIODRIVER", "dummy", 1);
  const SoundOutput output;
  const Playback hum = source.Start("hum");
  EXPECT_GT(Loudness(), 0);
  Mix_HaltChannel(-1);  // nothing more is heard from a lost device
  SDL_Event loss{.adevice = {.type = SDL_AUDIODEVICEREMOVED, .which = 2}};
  SDL_PushEvent(&loss);
  EXPECT_GT(Loudness(), 0);
}

TEST_F(SoundOutputTest, SoundsEndWithoutAnAudioDevice) {
  setenv("SDL_AUDIODRIVER", "alsa", 1);
  const support::EnvironmentVariable device("AUDIODEV", "missing");
  testing::internal::CaptureStderr();
  const SoundOutput output;
  EXPECT_EQ(testing::internal::GetCapturedStderr().find("ALSA lib"), std::string::npos) << "it looks like a failure";
  EXPECT_FALSE(output.IsAudible());
  const Playback hum = source.Start("hum");
  loop.Step(0.1);
  EXPECT_EQ(hum.Time(), 100);
}

}  // namespace
}  // namespace engine
