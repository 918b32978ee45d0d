// The base class of textures, with a name and a size in pixels. Derived classes contain the pixels.

#pragma once

#include <memory>
#include <string>

#include "engine/io/file_in_use.h"

namespace engine {

// The largest size in pixels, which takes 64 MB. A small file can claim any size.
inline constexpr float kMostPixels = 16 << 20;

struct Texture {
  Texture(std::string name, int width, int height) : name(std::move(name)), width(width), height(height) {}
  virtual ~Texture() = default;

  std::string name;
  int width;
  int height;
  // The downloaded file that it comes from, if any, as some textures are decoded only when they are drawn.
  std::filesystem::path file = FileInUse::Current();
};

using TexturePtr = std::shared_ptr<const Texture>;

}  // namespace engine
