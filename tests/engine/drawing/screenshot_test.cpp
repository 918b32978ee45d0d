/*
 * Tests pictures taken by cameras, from resizing their pixels to saving them as files. Several
 * tests number the pixels in the red channel, so that a result shows where each pixel came from.
 * TakePicture draws cameras through the function in CameraDrawing, which is shared: a test sets it
 * before taking pictures and clears it afterwards.
 */
#include "engine/drawing/screenshot.h"

#include <gtest/gtest.h>

#include "engine/camera/camera.h"
#include "engine/device/services.h"
#include "engine/graphics/renderer.h"
#include "engine/io/files.h"
#include "engine/log.h"
#include "engine/loop/frame_loop.h"
#include "engine/scene/scene_object.h"
#include "support/fake_services.h"
#include "support/temporary_folder.h"

namespace engine {
namespace {

// Returns a picture in which each pixel's colour is its position.
RenderTexture Numbered(int width, int height) {
  RenderTexture picture("numbers", width, height);
  // The numbers stay distinct up to 256 pixels; the largest picture here has 16.
  for (size_t i = 0; i < picture.pixels.size(); ++i) picture.pixels[i].r = static_cast<uint8_t>(i);
  return picture;
}

std::vector<int> Numbers(const RenderTexture& picture) {
  std::vector<int> numbers;
  for (const auto& pixel : picture.pixels) numbers.push_back(pixel.r);
  return numbers;
}

TEST(Screenshot, Resize) {
  // Pixels are listed row by row. In the 4 by 4 picture, 0 and 2 are in the first row and 8 and 10
  // in the third, so halving it keeps every second pixel of every second row. A single pixel has
  // no neighbour to blend with and fills the whole result.
  const struct {
    int from, to;
    Scaling scaling;
    std::vector<int> pixels;
  } cases[] = {
      {4, 2, Scaling::Point, {0, 2, 8, 10}},
      {3, 2, Scaling::Smooth, {0, 1, 3, 4}},
      {1, 2, Scaling::Smooth, {0, 0, 0, 0}},
      {2, 4, Scaling::Point, {0, 0, 1, 1, 0, 0, 1, 1, 2, 2, 3, 3, 2, 2, 3, 3}},
  };
  for (const auto& c : cases) {
    auto picture = Numbered(c.from, c.from);
    Resize(picture, c.to, c.to, c.scaling);
    EXPECT_EQ(Numbers(picture), c.pixels) << c.from << " to " << c.to;
    EXPECT_EQ(picture.width, c.to);
  }
}

TEST(Screenshot, ShowsWhatTheCamerasSee) {
  FrameLoop loop;
  const support::FakeServices services;
  AppServices().screen.SetSize({4, 3});  // each pixel is 480 units wide
  auto& camera = SceneObject::Make("camera").Add<Camera>();
  auto& hidden = SceneObject::Make("hidden").Add<Camera>();
  hidden.Object().SetActive(false);
  CameraDrawing() = [](Camera& drawn) {
    for (size_t i = 0; i < drawn.target->pixels.size(); ++i) drawn.target->pixels[i].r = static_cast<uint8_t>(i + 1);
  };
  // The rectangle starts at pixel 1, 1 and is 2 pixels wide and 9 high, of which only 2 rows are
  // on the screen. Row 1 holds 5 to 8 and row 2 holds 9 to 12, which leaves 6, 7, 10 and 11.
  EXPECT_EQ(Numbers(*TakePicture({&camera}, Rect{480, 480, 960, 4320})), (std::vector{6, 7, 10, 11}))
      << "no more than there is";
  // An inactive camera and a null one are skipped, so the 4 by 3 picture keeps its zeros.
  EXPECT_EQ(Numbers(*TakePicture({&hidden, nullptr})), std::vector<int>(12));
  CameraDrawing() = {};
  EXPECT_EQ(camera.target, nullptr) << "it has its own target back";
}

TEST(Screenshot, ShowsModelsAsBoxes) {
  FrameLoop loop;
  const support::FakeServices services;
  AppServices().screen.SetDisplay({90, 90});
  CameraDrawing() = DrawIntoTarget;
  Camera& camera = SceneObject::Make("camera").Add<Camera>();
  camera.Object().Transform().SetPosition({0, 1, -10});
  const auto put = [](glm::vec3 place, glm::vec3 size, const Color& color) {
    SceneObject& object = SceneObject::Make("model");
    object.Transform().SetPosition(place);
    object.Transform().SetLocalScale(size);
    object.Add<MeshRenderer>().properties.Set("_Color", color);
  };
  put({0, 0, 0}, {2, 2, 2}, {1, 0, 0});       // a hero
  put({0, -1, 0}, {100, 1, 100}, {0, 1, 0});  // the ground below the hero and the camera
  put({0, 0, 20}, {2, 9, 2}, {0, 0, 1});      // a tower further away
  put({0, 0, -20}, {9, 9, 9}, {1, 1, 1});     // something behind the camera
  const auto picture = TakePicture({&camera});
  const auto at = [&](int x, int y) { return picture->pixels[static_cast<size_t>(y * 90 + x)]; };
  // The sum equals one channel only if the other two are zero; the limit of 60 leaves room for
  // shading.
  const auto isOnly = [](Color32 color, uint8_t Color32::* channel) {
    return color.*channel > 60 && color.r + color.g + color.b == color.*channel;
  };
  // The tower was added after the hero but is further away: distance decides, not order.
  EXPECT_TRUE(isOnly(at(45, 45), &Color32::r)) << "the hero";
  EXPECT_TRUE(isOnly(at(45, 58), &Color32::b)) << "the tower above him";
  EXPECT_TRUE(isOnly(at(45, 5), &Color32::g) && isOnly(at(5, 40), &Color32::g)) << "the ground, near and far";
  EXPECT_EQ(at(5, 60), camera.background.ToBytes());
  CameraDrawing() = {};
}

TEST(Screenshot, IsSavedAsAFile) {
  const support::TemporaryFolder folder;
  const auto picture = Numbered(3, 2);
  const auto png = SaveScreenshot(picture, "ScreenShot", "shot_", PictureFormat::PNG);
  ASSERT_TRUE(png);
  EXPECT_EQ(png->parent_path(), folder / "ScreenShot");
  // The time in the name varies, so only the length is compared.
  EXPECT_EQ(png->filename().string().size(), std::string("shot_20240302_14050947.png").size()) << *png;
  EXPECT_TRUE(ReadFile(*png)->starts_with("\x89PNG"));
  EXPECT_TRUE(Encode(picture, PictureFormat::JPG).starts_with("\xff\xd8"));
  EXPECT_EQ(SaveScreenshot(picture, "", "shot_", PictureFormat::PNG), std::nullopt);

  const LogCapture log;
  // A file with the folder's name keeps the folder from being created.
  ReplaceFile(folder / "taken", "a file");
  EXPECT_EQ(SaveScreenshot(picture, "taken", "shot_", PictureFormat::PNG), std::nullopt);
  EXPECT_TRUE(log.Contains("screenshot"));
}

}  // namespace
}  // namespace engine
