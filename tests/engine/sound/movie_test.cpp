/*
 * Checks reading, timing, picture, sound and errors of movies. A MoviePlayer, alone or inside a
 * MovieSurface, gets a file, is started and then advances with the frame loop. Where a test waits
 * for decoded pictures or for an error, it steps in real time; the others pass the seconds to
 * Step.
 */
#include <gtest/gtest.h>
#include <sys/resource.h>

#include "engine/errors.h"
#include "engine/io/files.h"
#include "engine/log.h"
#include "engine/scene/scene_object.h"
#include "engine/sound/movie_file.h"
#include "engine/sound/movie_surface.h"
#include "support/real_time.h"
#include "support/temporary_folder.h"

namespace engine {
namespace {

// Two seconds with a tone: white above; red below in the first, blue in the other.
const std::filesystem::path kShort = std::filesystem::absolute("tests/engine/sound/short.webm");

// Compression changes colours slightly, so each channel may be off by up to 11; alpha must be
// exact.
bool IsNear(Color32 color, Color32 expected) {
  const auto isNear = [](int a, int b) { return std::abs(a - b) < 12; };
  return isNear(color.r, expected.r) && isNear(color.g, expected.g) && isNear(color.b, expected.b) && color.a == 255;
}

TEST(Movies, FrameIsNoLongerThanItsFile) {
  using namespace std::string_literals;
  std::string film = ReadFile(kShort).value().substr(0, 800);
  film.replace(film.find("\x18\x53\x80\x67") + 4, 8, "\x01" + std::string(7, '\xff'));  // a segment without a length
  const size_t cluster = film.find("\x1f\x43\xb6\x75");
  film.replace(cluster + 4, 2, "\x7f\xff");                                  // also without one
  // The s suffix is needed because the text has zero bytes, at the first of which a plain literal
  // would end. The search starts at cluster, so the same byte further up isn't hit.
  film.replace(film.find('\xa3', cluster) + 1, 1, "\x01\0\0\0\xf0\0\0\0"s);  // the first frame: 4 GB
  const auto peak = [] {
    rusage usage{};
    getrusage(RUSAGE_SELF, &usage);
    // Linux gives this in kilobytes. It is the peak of the whole process and never falls, so
    // comparing before and after shows whether Parse filled memory for the stated length.
    return usage.ru_maxrss / 1024;
  };
  const auto before = peak();
  EXPECT_THROW(MovieFile::Parse(film), FormatError);
  EXPECT_LT(peak(), before + 500) << "megabytes";
}

TEST(Movies, PlayAtTheirFrameRate) {
  FrameLoop loop;
  MoviePlayer& player = SceneObject::Make("screen").Add<MovieSurface>().player;
  player.SetFile(kShort);
  player.Start();
  loop.Step(1.5);
  EXPECT_EQ(player.Status(), MovieStatus::Playing);
  // 1.5 seconds at 30 pictures a second.
  EXPECT_EQ(player.Frame(), 45);
  loop.Step(1);
  EXPECT_EQ(player.Status(), MovieStatus::PlayEnd);

  player.Stop();
  player.SetLoop(true);
  player.SetSeekPosition(50);
  player.Start();
  loop.Step(1);
  EXPECT_EQ(player.Status(), MovieStatus::Playing);
  // 30 pictures on from 50 is 80, which is 20 after the wrap at 60.
  EXPECT_EQ(player.Frame(), 20);
}

TEST(Movies, ShowDecodedPictures) {
  FrameLoop loop;
  auto& surface = SceneObject::Make("screen").Add<MovieSurface>();
  surface.player.SetFile(kShort);
  surface.player.Start();
  const auto shows = [&](Color32 below) {
    const auto* const picture = dynamic_cast<const Bitmap*>(surface.Texture().get());
    // Having no picture yet counts as not shown. Rows count from the bottom, as the white upper
    // part is at 28 and the coloured lower one at 4.
    return picture && IsNear(picture->At(32, 28), {255, 255, 255, 255}) && IsNear(picture->At(32, 4), below);
  };
  EXPECT_TRUE(support::StepInRealTime(loop, [&] { return shows({255, 0, 0, 255}); }));
  EXPECT_TRUE(support::StepInRealTime(loop, [&] { return shows({0, 0, 255, 255}); }));
}

TEST(Movies, PlayTheirSoundTrack) {
  FrameLoop loop;
  MoviePlayer player;
  player.SetFile(kShort);
  player.SetVolume(0.5);
  player.Start();
  const auto voices = SoundDevice::Current().Voices();
  ASSERT_EQ(voices.size(), 1u);
  EXPECT_EQ(voices[0].volume, 0.5f);
  const Samples samples = voices[0].cue->recording();
  EXPECT_NEAR(double(samples.size()), 2 * kSampleRate, kSampleRate / 20);
  // max compares the first channel first, so [0] is its peak; silence would fail here.
  EXPECT_GT(std::ranges::max(samples)[0], 1000);
  player.SetVolume(0);
  EXPECT_EQ(SoundDevice::Current().Voices()[0].volume, 0);
  player.Stop();
  loop.Step(1);
  EXPECT_TRUE(SoundDevice::Current().Voices().empty());
}

TEST(Movies, GamesOwnFilmsLastAsLongAsTheirSound) {
  std::vector<std::filesystem::path> films = {"data/package/opening.usm"};
  for (const auto& file : std::filesystem::directory_iterator("data/world/resources"))
    if (file.path().extension() == ".webm") films.push_back(file.path());
  for (const auto& path : films) {
    const auto movie = MovieFile::Parse(ReadFile(std::filesystem::absolute(path)).value());
    if (movie->sound.empty()) continue;
    const double seconds = double(movie->pictures.size()) / movie->frameRate;
    // For instance, 60 pictures at 30 a second need 2 seconds of sound, give or take a tenth.
    EXPECT_NEAR(double(DecodeSound(*movie).size()) / kSampleRate, seconds, 0.1) << path;
  }
}

// Missing, no movie, cut off, and with a damaged picture.
TEST(Movies, InvalidFilesAreLoggedAndEnd) {
  FrameLoop loop;
  const support::TemporaryFolder folder;
  const std::string whole = ReadFile(kShort).value();
  std::string damaged = whole;
  // Begins at a third of the file, so its start stays intact, unlike the rest of the cut one.
  for (size_t i = whole.size() / 3; i < whole.size() / 3 + 600; ++i) damaged[i] = '\x55';
  for (const std::string& content : {std::string(), std::string("[]"), whole.substr(0, 300), damaged}) {
    const LogCapture log;
    // Empty content stands for the missing file and has to come first, before another round has
    // written film.
    if (!content.empty()) ReplaceFile(folder / "film", content);
    auto& surface = SceneObject::Make("screen").Add<MovieSurface>();
    surface.player.SetFile(folder / "film");
    surface.player.Start();
    EXPECT_TRUE(support::StepInRealTime(loop, [&] { return surface.player.Status() != MovieStatus::Playing; }));
    EXPECT_EQ(surface.player.Status(), MovieStatus::Error);
    EXPECT_EQ(log.Entries().size(), 1u);
    surface.Object().Destroy();
  }
}

}  // namespace
}  // namespace engine
