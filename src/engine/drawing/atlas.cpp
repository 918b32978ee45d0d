/*
 * Packs bitmaps with a rim of one pixel into rows, called shelves, on pages. Add picks or opens a
 * shelf, or starts a page when the last is full, and Write copies the pixels. Earlier pages get no
 * more pictures, as the shelves describe the last one.
 */
#include "engine/drawing/atlas.h"

namespace engine {
namespace {

constexpr int kPageWidth = 2048, kPageHeight = 1024, kShelfStep = 8;

}  // namespace

void Atlas::AddPage() {
  pages.emplace_back(kPageWidth, kPageHeight, Sampling::Clamped);
  shelves.clear();
  white = Add(Bitmap("", 1, 1, {255, 255, 255, 255}), Rim::Repeated).region;
  // A single point in the middle of a 3 by 3 white block, so that filtering reads no neighbour.
  white.uv = Rect::Between(white.uv.Center(), white.uv.Center());
}

const TextureRegion& Atlas::White() {
  if (pages.empty()) AddPage();
  return white;
}

Atlas::Slot Atlas::Add(const Bitmap& bitmap, Rim rim) {
  if (pages.empty()) AddPage();
  const int width = bitmap.width + 2, height = (bitmap.height + 2 + kShelfStep - 1) / kShelfStep * kShelfStep;
  auto shelf = std::ranges::find_if(shelves, [&](const Shelf& row) {
    // A bitmap 30 high needs 32 with its rim and fits shelves of 32 to 40, which limits the wasted
    // height.
    return row.height >= height && row.height <= height * 5 / 4 && row.used + width <= kPageWidth;
  });
  if (shelf == shelves.end()) {
    const auto top = [this] { return shelves.empty() ? 0 : shelves.back().y + shelves.back().height; };
    if (top() + height > kPageHeight) AddPage();
    // AddPage puts the white pixel on a first shelf 8 high, so top() must be read again.
    shelf = shelves.insert(shelves.end(), {top(), height, 0});
  }
  const glm::vec2 low(shelf->used + 1, shelf->y + 1), high = low + glm::vec2(bitmap.width, bitmap.height);
  const glm::vec2 size(kPageWidth, kPageHeight);
  const Rect uv = Rect::Between(low / size, high / size);
  // The page's address stays valid when pages are added, as a deque doesn't move its elements
  // then.
  const Slot slot{&pages.back(), shelf->used, shelf->y, {pages.back().Name(), uv}};
  shelf->used += width;
  Write(slot, bitmap, rim);
  return slot;
}

void Atlas::Write(const Slot& slot, const Bitmap& bitmap, Rim rim) {
  Bitmap framed("", bitmap.width + 2, bitmap.height + 2);
  const int skipped = rim == Rim::Clear ? 1 : 0;
  for (int y = skipped; y < framed.height - skipped; ++y) {
    for (int x = skipped; x < framed.width - skipped; ++x)
      framed.At(x, y) = bitmap.At(std::clamp(x - 1, 0, bitmap.width - 1), std::clamp(y - 1, 0, bitmap.height - 1));
  }
  slot.page->Write(slot.x, slot.y, framed);
}

}  // namespace engine
