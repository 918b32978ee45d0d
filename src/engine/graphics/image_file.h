// Loads PNG, JPEG and SVG files as textures. A missing or invalid file is logged and replaced by a checkerboard.

#pragma once

#include <optional>
#include <string_view>

#include "engine/graphics/bitmap.h"

namespace engine {

// An SVG document, rasterised for the size at which it is drawn.
struct VectorTexture : Texture {
  VectorTexture(std::string name, int width, int height, std::string document, double layers)
      : Texture(std::move(name), width, height), document(std::move(document)), layers(layers) {}

  // An upper bound, which tells how long it takes to draw the picture at that size.
  double PixelsToFill(int width, int height) const { return layers * width * height; }

  std::string document;
  double layers;  // how many times the shapes may fill the picture
};

// Loads a texture by its path without the extension, from the newest open bundle that has it or from the built-in
// resources. Resources are shared.
TexturePtr LoadTexture(const std::string& path);
TexturePtr DecodeTexture(const std::string& name, std::string_view bytes);
// Throws FormatError for an invalid file instead.
TexturePtr ReadTexture(std::string name, std::string_view bytes);
bool IsImageType(std::string_view extension);

// Returns the pixels of a Bitmap, PaintedTexture or VectorTexture at that size; none for other textures.
std::optional<Bitmap> Rasterize(const Texture& texture, int width, int height);

}  // namespace engine
