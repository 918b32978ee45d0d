// Completes a half or a quarter of a symmetric picture with its mirror images, within the image's rectangle.

#pragma once

#include "engine/ui/graphic.h"

namespace ui {

enum class Mirror { Horizontal, Vertical, Both };

// For an image with one quad. The original appears at the left, at the top, or in the upper left corner.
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
