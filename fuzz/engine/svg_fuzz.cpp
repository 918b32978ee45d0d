// Draws SVG documents, with the game's own as seeds.

#include "engine/drawing/font.h"
#include "engine/graphics/image_file.h"
#include "engine/io/files.h"
#include "support/fuzzer.h"

// Reads SVG documents as textures and draws them at a fixed size. The seeds written here combine
// gradients, transforms, a path with an arc, dashes and text, and the pictures of the scenarios
// join them.
std::vector<std::string> fuzz::Seeds() {
  // Neighbouring literals join into one string, so these lines make just two documents. A comma
  // too many would cut one of them in two.
  std::vector<std::string> seeds = {
      "<svg viewBox='0 0 64 64'><defs><linearGradient id='a' x1='0' y1='0' x2='1' y2='1' "
      "gradientUnits='objectBoundingBox'"
      " gradientTransform='rotate(30) scale(2 1)'><stop offset='0' stop-color='#fff'/><stop offset='1' "
      "stop-opacity='.5'/></linearGradient></defs><g transform='translate(3 4) scale(2)'><path d='M2 3C4 5 6 7 8 9A5 5 "
      "0 "
      "0 1 4 4z' fill='url(#a)' stroke='#123' stroke-width='2' stroke-linejoin='round'/></g></svg>",
      "<svg width='64' height='64'><defs><radialGradient id='b' cx='.5' cy='.5' r='.5' fx='.4'><stop offset='0' "
      "stop-color='red'/><stop offset='1'/></radialGradient></defs><circle cx='9' cy='9' r='8' "
      "style='fill:url(#b);stroke-dasharray:none'/><line x1='0' y1='0' x2='60' y2='60' stroke='#000' "
      "stroke-dasharray='3'/><text x='3' y='20' font-size='12' font-family='title' fill='#333'>Hi</text></svg>"};
  // A relative path again means that the program must start in the folder that contains data.
  for (const auto& file : std::filesystem::directory_iterator("data/world/resources/scenarios/pictures"))
    seeds.push_back(engine::ReadFile(file.path()).value());
  return seeds;
}

void fuzz::Feed(std::string_view input) {
  const Limits limits;
  // Being static, it is set only once, so the first input alone pays for the loading.
  static const std::string fonts = engine::TextOutline("title", "a");  // loads them, which takes a second
  engine::Rasterize(*engine::ReadTexture("picture", input), 256, 256);
}
