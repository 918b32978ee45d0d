// The base class of textures, with a name and a size in pixels. Derived classes contain the pixels.

#pragma once

#include <memory>
#include <string>

namespace engine {

struct Texture {
  Texture(std::string name, int width, int height) : name(std::move(name)), width(width), height(height) {}
  virtual ~Texture() = default;

  std::string name;
  int width;
  int height;
};

using TexturePtr = std::shared_ptr<const Texture>;

}  // namespace engine
