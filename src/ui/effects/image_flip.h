// Symmetric pictures from a half or a quarter of their art: the sprite and its mirror images share the image's
// rectangle.

#pragma once

#include "engine/ui/graphic.h"

namespace ui {

enum class Mirror { Horizontal, Vertical, Both };

// For an image of one quad. The sprite ends up at the left, at the top, or at the upper left.
void AddMirrorImages(engine::UiMesh& vertexes, Mirror mirror);

template <Mirror mirror>
class ImageFlip : public engine::MeshEffect {
 public:
  void ModifyMesh(engine::UiMesh& mesh) override { AddMirrorImages(mesh, mirror); }
};

class ImageFlipHorizontal : public ImageFlip<Mirror::Horizontal> {};
class ImageFlipVertical : public ImageFlip<Mirror::Vertical> {};
class ImageFlipBoth : public ImageFlip<Mirror::Both> {};

}  // namespace ui
