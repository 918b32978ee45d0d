#include "engine/graphics/image_file.h"

#include <gtest/gtest.h>

#include "engine/drawing/png_file.h"
#include "engine/drawing/screenshot.h"
#include "engine/io/files.h"
#include "engine/log.h"
#include "engine/text/format.h"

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

// The rasteriser would crash, freeze or take gigabytes.
TEST(ImageFile, HarmfulFilesShowACheckerboard) {
  const std::string gradient =
      "<svg viewBox='0 0 9 9'><linearGradient id='a' {0}><stop/><stop offset='1'/></linearGradient><rect width='9' "
      "height='9' fill='url(#a)'/></svg>";
  const std::string line = "<svg viewBox='0 0 9 9'><path d='M0 0H9' stroke='#1e4600' {0}/></svg>";
  std::string zigzag = "M0 0L", hairs = "M0 0", curves = "M0 0", outlined;
  for (int i = 0; i < 4000; ++i) {
    zigzag += Format("{0} {1} ", i % 7, i % 2 * 9);
    hairs += "l1 1-1 .1z";
  }
  for (int i = 0; i < 50; ++i) curves += "c12.25 9.5 31.75 9.5 40.25 -3.5";
  for (int i = 0; i < 20; ++i) outlined += "<path stroke='red' d='" + curves + "'/>";
  const std::string png = EncodePng(9, 9, [](int) { return std::vector<Color32>(9); });
  const std::pair<std::string, bool> cases[] = {
      {png, true},
      {png.substr(0, png.size() - 12), false},  // without its last chunk
      {std::string("\x89PNG\r\n\x1a\n\0\0\0\rIHDR\0\0\x40\0\0\0\x40\0", 24), false},
      {Format(gradient, "x2='1e46'"), false},
      {Format(gradient, "x2='0e999'"), false},
      {Format(gradient, "x2 y='1e46'"), false},  // the rasteriser skips the second name
      {Format(gradient, "x2='10000000'"), false},
      {Format(gradient, "gradientTransform='scale(1000) scale(1000)'"), false},
      {Format(gradient, "gradientTransform='rotate(30) scale(1e-12)'"), true},
      {Format(line, "stroke-dasharray='0.001'"), false},
      {Format(line, "style='fill:none; stroke-dasharray : 3'"), false},
      {Format(line, "stroke-dasharray='none'"), true},
      {Format(line, "stroke-width='5000'"), false},
      {Format(line, "id='path123456789' style='fill:#2e8b57'"), true},
      {"<svg viewBox='0 0 9 9'><text font-size='9'>" + std::string(900, 'e') + "</text></svg>", false},
      {"<svg viewBox='0 0 9 9'><path d='" + zigzag + "'/></svg>", false},
      {"<svg viewBox='0 0 900 900'><path d='" + hairs + "'/></svg>", true},
      {"<svg viewBox='0 0 900 900'>" + outlined + "</svg>", true},
  };
  for (const auto& [content, isShown] : cases) {
    const LogCapture log;
    const auto picture = DecodeTexture("picture", content);
    EXPECT_EQ(log.Contains("can't be shown"), !isShown) << content;
    EXPECT_TRUE(Rasterize(*picture, 64, 64)) << content;
  }
}

TEST(ImageFile, GamesOwnDrawingsAreAccepted) {
  for (const auto& file : std::filesystem::recursive_directory_iterator("data")) {
    if (file.path().extension() == ".svg")
      EXPECT_NO_THROW(ReadTexture("drawing", ReadFile(file.path()).value())) << file.path();
  }
}

TEST(ImageFile, ReadsJpegFiles) {
  const auto photo = DecodeTexture("photo", Encode(RenderTexture("photo", 300, 20), PictureFormat::JPG));
  EXPECT_EQ(photo->width, 300);
  EXPECT_EQ(photo->height, 20);
}

}  // namespace
}  // namespace engine
