/*
 * Builds the scene objects of a field from its data. GenerateFieldModel makes the ground mesh in
 * cells and lets the renderer's transform scale it, while GeneratePropObjects copies prefabs under
 * propRoot and scales each copy itself. The two are independent, but both use the same scale, so
 * after a change of it both have to be built again. Props are added to those already there; call
 * DestroyPropObjects before building them anew.
 */
#include "features/gvg/field/field_object_root.h"

#include <algorithm>
#include <glm/geometric.hpp>

#include "engine/errors.h"
#include "engine/graphics/image_file.h"
#include "engine/scene/instantiate.h"
#include "engine/text/format.h"
#include "engine/text/names.h"
#include "features/gvg/war/rules/constants.h"

namespace gvg {
namespace {

constexpr int kCorners = kFieldSize + 1;  // corners in a row

// Smooth normals: each vertex has the average of its triangles, weighted by their area.
std::vector<glm::vec3> NormalsOf(const engine::Mesh& mesh) {
  std::vector<glm::vec3> normals(mesh.vertices.size(), glm::vec3(0));
  for (size_t i = 0; i < mesh.triangles.size(); i += 3) {
    const int a = mesh.triangles[i], b = mesh.triangles[i + 1], c = mesh.triangles[i + 2];
    const glm::vec3& corner = mesh.vertices[a];
    // The cross product is twice as long as the triangle's area. Adding it without normalizing it
    // gives the weighting.
    const glm::vec3 facing = glm::cross(mesh.vertices[b] - corner, mesh.vertices[c] - corner);
    for (const int vertex : {a, b, c}) normals[vertex] += facing;
  }
  for (glm::vec3& normal : normals) {
    // A vertex without triangles, or whose triangles cancel out, has a zero sum. Normalizing that
    // would divide by zero.
    if (normal != glm::vec3(0)) normal = glm::normalize(normal);
  }
  return normals;
}

engine::Mesh GroundMesh(const FieldMapData& data) {
  // The triangles below index the vertices by row and column, so a shorter list would be read past
  // its end.
  if (data.vertices.size() != size_t{kCorners} * kCorners)
    throw engine::ArgumentError(engine::Format("A field has {0} vertices.", kCorners * kCorners), "modelData");
  engine::Mesh mesh{.name = "field", .vertices = data.vertices, .colors = data.colors};
  // Rows are the outer loop because the coordinates must be in the same order as the vertices.
  for (int row = 0; row < kCorners; ++row) {
    for (int column = 0; column < kCorners; ++column) mesh.uv[0].emplace_back(column, row);
  }
  mesh.uv[2] = data.uv2;
  mesh.uv[3] = data.uv3;
  mesh.triangles.reserve(size_t{kCellCount} * 6);
  for (int column = 0; column < kFieldSize; ++column) {
    for (int row = 0; row < kFieldSize; ++row) {
      // Each cell is split along the diagonal from its first corner to the opposite one. On a
      // field two cells wide there are 3 corners in a row, so column 1 of row 0 has corner 1 and
      // above 4, which gives the triangles 1, 4, 5 and 1, 5, 2.
      const int corner = column + kCorners * row, above = corner + kCorners;
      for (const int next : {corner, above, above + 1, corner, above + 1, corner + 1}) mesh.triangles.push_back(next);
    }
  }
  mesh.RecalculateBounds();
  // The normals are summed over the triangles, so these must be complete.
  mesh.normals = NormalsOf(mesh);
  return mesh;
}

}  // namespace

std::shared_ptr<engine::Bitmap> FieldTextureData::GenerateTexture2DArray() const {
  constexpr int kSide = 256;
  auto layers = std::make_shared<engine::Bitmap>("field layers", kSide, kSide * static_cast<int>(texture.size()));
  for (size_t i = 0; i < texture.size(); ++i) {
    const auto layer = engine::Rasterize(*texture[i], kSide, kSide);
    // A layer is as wide as the bitmap, so its pixels can be copied in one run. With three
    // textures the bitmap is 256 by 768, and layer 2 starts at row 512.
    if (layer) std::ranges::copy(layer->pixels, &layers->At(0, kSide * static_cast<int>(i)));
  }
  return layers;
}

PropData::PropData(const engine::Transform& place, PropType type, size_t prefabIndex)
    : position(place.Position()),
      scale(place.LocalScale()),
      rotation(place.Rotation()),
      type(type),
      prefabIndex(prefabIndex) {}

void FieldObjectRoot::GenerateFieldModel() {
  meshRenderer->mesh = std::make_shared<const engine::Mesh>(GroundMesh(modelData));
  meshRenderer->Object().Transform().SetLocalScale(glm::vec3(scale));
  if (fieldTextureData) meshRenderer->properties.Set("_TexArray", fieldTextureData->GenerateTexture2DArray());
}

void FieldObjectRoot::GeneratePropObjects() {
  for (const PropData& prop : propData.propDataList) {
    const auto found = std::ranges::find(propData.prefabs, prop.type, &PropPrefab::type);
    // Both a missing type and an index beyond its variants end here. Props earlier in the list
    // have been placed by then and remain.
    if (found == propData.prefabs.end() || prop.prefabIndex >= found->prefab.size()) {
      throw engine::ArgumentError(
          engine::Format("There is no prefab {0} of {1}.", prop.prefabIndex, engine::EnumName(prop.type)), "propData");
    }
    const engine::SceneObject& prefab = *found->prefab[prop.prefabIndex];
    Place(prop, prefab, false);
    if (prop.hasSymmetry) Place(prop, prefab, true);
  }
}

void FieldObjectRoot::Place(const PropData& prop, const engine::SceneObject& prefab, bool isTwin) {
  engine::SceneObject& copy = engine::InstantiateChild(prefab, *propRoot);
  copy.SetName(prop.name);
  const glm::vec3& at = prop.position;
  // The twin is mirrored through the field's centre and keeps its height: on a field of 20 cells,
  // a prop at x 3 and z 5 has its twin at x 17 and z 15. The data is in cells, hence the scale.
  copy.Transform().SetLocalPosition((isTwin ? glm::vec3(kFieldSize - at.x, at.y, kFieldSize - at.z) : at) * scale);
  copy.Transform().SetLocalRotation(isTwin ? prop.rotation * engine::RotationFromAngles({0, 180, 0}) : prop.rotation);
  copy.Transform().SetLocalScale(prop.scale * scale);
}

void FieldObjectRoot::DestroyPropObjects() {
  for (engine::SceneObject* const prop : propRoot->Children()) prop->Destroy();
}

}  // namespace gvg
