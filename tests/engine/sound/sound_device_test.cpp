#include "engine/sound/sound_device.h"

#include <gtest/gtest.h>

#include "engine/io/files.h"
#include "engine/log.h"
#include "engine/loop/frame_loop.h"
#include "engine/scene/scene_object.h"
#include "engine/sound/movie_surface.h"
#include "support/temporary_folder.h"

namespace engine {
namespace {

struct Sounds : testing::Test {
  FrameLoop loop;
  CueSheetPtr sheet = std::make_shared<CueSheet>(CueSheet::Parse(R"([
    {"id": 1, "name": "decide", "length": 500},
    {"id": 7, "name": "forest", "length": -1, "release": 300}
  ])"));
  SoundSource source{sheet};
};

TEST_F(Sounds, LastAsLongAsTheirCue) {
  loop.SetTimeScale(0);  // a frozen game is still heard
  const auto once = source.Start("decide"), looping = source.Start(7);
  source.playbackRatio = 2;
  const auto fast = source.Start(1);
  loop.Step(0.3);
  EXPECT_EQ(once.Status(), PlaybackStatus::Playing);
  EXPECT_EQ(once.Time(), 300);
  EXPECT_EQ(fast.Status(), PlaybackStatus::Removed);
  EXPECT_EQ(fast.Time(), 500);
  loop.Step(100);
  EXPECT_EQ(once.Status(), PlaybackStatus::Removed);
  EXPECT_EQ(looping.Status(), PlaybackStatus::Playing);
}

TEST_F(Sounds, PauseAndStop) {
  const auto decide = source.Start("decide"), forest = source.Start("forest"), cut = source.Start("forest");
  decide.Pause();
  loop.Step(1);
  decide.Resume();
  loop.Step(0.25);
  EXPECT_EQ(decide.Time(), 250);
  forest.Stop();
  cut.Stop(true);
  EXPECT_EQ(forest.Status(), PlaybackStatus::Playing);  // dies away
  EXPECT_EQ(cut.Status(), PlaybackStatus::Removed);
  loop.Step(0.31);
  EXPECT_EQ(forest.Status(), PlaybackStatus::Removed);
}

TEST_F(Sounds, EndWithTheirSource) {
  auto other = std::make_unique<SoundSource>(sheet);
  const auto forest = other->Start("forest");
  EXPECT_EQ(other->Start("desert").Id(), 0u);
  other.reset();
  EXPECT_EQ(forest.Status(), PlaybackStatus::Removed);
}

TEST(CueSheets, AreReadFromFiles) {
  const support::TemporaryFolder folder;
  const LogCapture log;
  ReplaceFile(folder / "se.acb", R"([{"id": 3, "name": "beep", "length": 40}])");
  ReplaceFile(folder / "broken", "[{]");
  EXPECT_EQ(LoadCueSheet(folder / "se.acb")->Find("beep")->length, 40);
  EXPECT_FALSE(LoadCueSheet("voice.acb"));
  EXPECT_FALSE(LoadCueSheet(folder / "broken"));
  EXPECT_EQ(log.Entries().size(), 2u);
}

}  // namespace
}  // namespace engine
