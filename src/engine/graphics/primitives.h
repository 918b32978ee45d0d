// Meshes made of simple shapes, described in code or in layouts (docs/drawing.md).

#pragma once

#include "engine/graphics/mesh.h"
#include "engine/values/color.h"
#include "engine/values/rect.h"

namespace engine {

class Layout;

enum class PrimitiveShape { Box, Sphere, Cylinder, Cone, Capsule, Torus, Quad };
// Eyes and mouths follow the texture offsets of the material, and lights shine by themselves. A mesh keeps it in the x
// of its second UV set.
enum class FacePart { None, Eyes, Mouth, Light };

// Centred on its position and as large as its size. Round shapes stand along y; a quad faces -z.
struct Primitive {
  PrimitiveShape shape = PrimitiveShape::Box;
  glm::vec3 size{1}, position{0}, angles{0};
  Color color = kWhite;
  float taper = 1;      // the width of its top, in shares of its bottom
  Rect uv{0, 0, 1, 1};  // its part of the texture
  std::string bone;     // empty: the first
  FacePart face = FacePart::None;
};

// At rest a bone is unrotated, at this position in the mesh.
struct RestBone {
  std::string name;
  glm::vec3 position{0};
};

// Throws a FormatError if a primitive names a bone that isn't there.
Mesh MakeMesh(const std::vector<Primitive>& primitives, const std::vector<RestBone>& bones = {});

void ReadValue(const Layout& layout, Primitive& primitive);
void ReadValue(const Layout& layout, RestBone& bone);
// { "bones": […], "primitives": […] }, or { "from": path }.
void ReadValue(const Layout& layout, MeshPtr& mesh);

}  // namespace engine
