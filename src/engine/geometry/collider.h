// The solid shapes of scene objects. They move, turn and grow with their objects.

#pragma once

#include "engine/geometry/shapes.h"
#include "engine/scene/component.h"

namespace engine {

class Collider : public Component {
 public:
  // In the world, as it is now.
  virtual Shape WorldShape() const = 0;

  Setting<bool> isTrigger{this, "isTrigger"};       // notices contacts, stops nothing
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
  Setting<float> height{this, "height", 1};      // with both round ends
  Setting<int> direction{this, "direction", 1};  // along x, y or z
};

class BoxCollider : public Collider {
 public:
  Shape WorldShape() const override;

  Setting<glm::vec3> center{this, "center"};
  Setting<glm::vec3> size{this, "size", glm::vec3(1)};
};

// Ground. It is moved and scaled evenly with its object, but not turned.
class MeshCollider : public Collider {
 public:
  Shape WorldShape() const override;

  HeightMap ground = HeightMap::Flat(1000);
};

}  // namespace engine
