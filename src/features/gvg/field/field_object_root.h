// Builds the model of a war field from data: the ground as a grid of vertices, and the props on it. Most props have a
// twin on the opposite half, rotated by 180 degrees, so that the field is the same for both sides. Lengths are in
// cells.

#pragma once

#include "engine/graphics/bitmap.h"
#include "engine/graphics/renderer.h"
#include "engine/scene/scene_object.h"
#include "features/gvg/war/rules/enums.h"

namespace gvg {

// The ground. There is one vertex for each corner of a cell, row by row.
struct FieldMapData {
  std::vector<glm::vec3> vertices;
  std::vector<engine::Color32> colors;
  std::vector<glm::vec2> uv2, uv3;  // additional coordinates for the ground shader
};

struct FieldTextureData {
  std::vector<engine::TexturePtr> texture;

  // Stacks the layers in one bitmap, from the bottom. A layer without pixels is transparent.
  std::shared_ptr<engine::Bitmap> GenerateTexture2DArray() const;
};

struct PropPrefab {
  PropType type{};
  std::vector<std::shared_ptr<const engine::SceneObject>> prefab;  // the prop's variants
};

struct PropData {
  PropData() = default;
  PropData(const engine::Transform& place, PropType type, size_t prefabIndex);

  std::string name;
  bool hasSymmetry = true;
  glm::vec3 position{0}, scale{1};
  glm::quat rotation{1, 0, 0, 0};
  PropType type{};
  size_t prefabIndex = 0;
};

struct MapPropData {
  std::vector<PropPrefab> prefabs;
  std::vector<PropData> propDataList;
};

class FieldObjectRoot : public engine::Component {
 public:
  // Call it again after each change of the data.
  void GenerateFieldModel();
  // Throws ArgumentError for a prop without a prefab.
  void GeneratePropObjects();
  void DestroyPropObjects();

  FieldMapData modelData;
  std::optional<FieldTextureData> fieldTextureData;
  MapPropData propData;
  float scale = 1;  // units per cell

 private:
  void Place(const PropData& prop, const engine::SceneObject& prefab, bool isTwin);

  engine::Ref<engine::MeshRenderer> meshRenderer{this, "meshRenderer"};
  engine::Ref<engine::SceneObject> propRoot{this, "propRoot"};
};

}  // namespace gvg
