// A texture atlas: packs small pictures into large textures, so that one draw call can show many.

#pragma once

#include <deque>

#include "engine/drawing/gpu.h"

namespace engine {

class Atlas {
 public:
  static constexpr int kLargestSide = 256;  // larger pictures would waste much of a page

  struct Slot {
    const GpuTexture* page = nullptr;
    int x = 0, y = 0;
    TextureRegion region;
  };
  // The pixels around a picture, which texture filtering also reads.
  enum class Rim { Clear, Repeated };

  Slot Add(const Bitmap& bitmap, Rim rim);
  static void Write(const Slot& slot, const Bitmap& bitmap, Rim rim);
  const TextureRegion& White();

  size_t Pages() const { return pages.size(); }
  void Clear() { pages.clear(); }

 private:
  // A row of pictures with similar heights.
  struct Shelf {
    int y, height, used;
  };
  void AddPage();

  std::deque<GpuTexture> pages;
  std::vector<Shelf> shelves;  // of the last page
  TextureRegion white;
};

}  // namespace engine
