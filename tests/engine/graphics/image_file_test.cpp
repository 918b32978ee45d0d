#include "engine/graphics/image_file.h"

#include <gtest/gtest.h>

#include "engine/drawing/png_file.h"
#include "engine/drawing/screenshot.h"
#include "engine/log.h"

namespace engine {
namespace {

TEST(ImageFile, OversizedPicturesShowACheckerboard) {
  const auto png = [](int width) {
    return EncodePng(width, 1, [width](int) { return std::vector<Color32>(size_t(width)); });
  };
  EXPECT_EQ(DecodeTexture("wide", png(16384))->width, 16384);
  const LogCapture log;
  EXPECT_LT(DecodeTexture("wider", png(16385))->width, 100) << "a checkerboard";
  EXPECT_TRUE(log.Contains("wider"));
}

TEST(ImageFile, ReadsJpegFiles) {
  const auto photo = DecodeTexture("photo", Encode(RenderTexture("photo", 300, 20), PictureFormat::JPG));
  EXPECT_EQ(photo->width, 300);
  EXPECT_EQ(photo->height, 20);
}

}  // namespace
}  // namespace engine
