// Creates meshes from simple shapes, which code or layouts describe (docs/drawing.md).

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

// A shape that is centred at `position` and fills `size`. Round shapes stand along y; a quad faces -z.
struct Primitive {
  PrimitiveShape shape = PrimitiveShape::Box;
  glm::vec3 size{1}, position{0}, angles{0};
  Color color = kWhite;
  float taper = 1;      // width of the top relative to the bottom
  Rect uv{0, 0, 1, 1};  // the used part of the texture
  std::string bone;     // empty for the first bone
  FacePart face = FacePart::None;
};

// A bone without rotation at its position in the mesh.
struct RestBone {
  std::string name;
  glm::vec3 position{0};
};

// Throws FormatError if a primitive refers to a missing bone.
Mesh MakeMesh(const std::vector<Primitive>& primitives, const std::vector<RestBone>& bones = {});

void ReadValue(const Layout& layout, Primitive& primitive);
void ReadValue(const Layout& layout, RestBone& bone);
// Reads { "bones": […], "primitives": […] } or { "from": path }.
void ReadValue(const Layout& layout, MeshPtr& mesh);

}  // namespace engine
