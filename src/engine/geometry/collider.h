// Colliders: solid shapes that move, rotate and scale with their scene object.

#pragma once

#include "engine/geometry/shapes.h"
#include "engine/scene/component.h"

namespace engine {

class Collider : public Component {
 public:
  // Returns the current shape in world coordinates.
  virtual Shape WorldShape() const = 0;

  Setting<bool> isTrigger{this, "isTrigger"};       // detects contacts, but stops nothing
  Setting<std::string> material{this, "material"};  // what it is made of: "Grass"

 protected:
  void Enabled() override;
  void Disabled() override;
};

class SphereCollider : public Collider {
 public:
  Shape WorldShape() const override;

  Setting<glm::vec3> center{this, "center"};
  Setting<float> radius{this, "radius", 0.5f};
};

class CapsuleCollider : public Collider {
 public:
  Shape WorldShape() const override;

  Setting<glm::vec3> center{this, "center"};
  Setting<float> radius{this, "radius", 0.5f};
  Setting<float> height{this, "height", 1};      // including both round ends
  Setting<int> direction{this, "direction", 1};  // axis: 0 = x, 1 = y, 2 = z
};

class BoxCollider : public Collider {
 public:
  Shape WorldShape() const override;

  Setting<glm::vec3> center{this, "center"};
  Setting<glm::vec3> size{this, "size", glm::vec3(1)};
};

// A ground surface. It follows its object's position and uniform scale, but not its rotation.
class MeshCollider : public Collider {
 public:
  Shape WorldShape() const override;

  HeightMap ground = HeightMap::Flat(1000);
};

}  // namespace engine
