// A picture as drawing sees it: its name and its size in pixels. What holds pixels derives from it.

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
