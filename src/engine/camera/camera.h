// What the world is seen through, and where its points lie on the screen.

#pragma once

#include <glm/mat4x4.hpp>
#include <vector>

#include "engine/geometry/shapes.h"
#include "engine/graphics/render_texture.h"
#include "engine/scene/component.h"
#include "engine/scene/layers.h"
#include "engine/values/rect.h"

namespace engine {

enum class Projection {
  Perspective,
  Orthographic,
  Screen,  // a point of the world is a point of the screen: for canvases
};

class Camera : public Component {
 public:
  // The first that is on and shows the world on the screen, or none.
  static Camera* Main();
  // All that are on, in the order in which they draw.
  static std::vector<Camera*> All();

  Setting<Projection> projection{this, "projection", Projection::Perspective};
  Setting<float> fieldOfView{this, "fieldOfView", 60};           // degrees from the lower edge to the upper
  Setting<float> orthographicSize{this, "orthographicSize", 5};  // half the height it sees
  Setting<float> nearPlane{this, "nearPlane", 0.3f};
  Setting<float> farPlane{this, "farPlane", 1000};
  Setting<int> depth{this, "depth"};  // higher ones draw later
  engine::Rect viewport{0, 0, 1, 1};  // its part of the screen or the target, in shares of it
  Color background = kBlack;
  uint32_t layers = kAllLayers;
  float aspect = 0;         // width by height; 0: that of its part of the screen
  RenderTexturePtr target;  // instead of the screen

  // In units of the screen (see ScreenRect) or pixels of the target.
  engine::Rect PixelRect() const;
  void SetPixelRect(const engine::Rect& pixels);
  float Aspect() const;

  glm::mat4 ViewProjection() const;
  // Shares of its viewport, and the distance in front of it as z; below 0 it lies behind.
  glm::vec3 WorldToViewport(const glm::vec3& world) const;
  glm::vec3 ViewportToWorld(const glm::vec3& point) const;
  glm::vec3 WorldToScreen(const glm::vec3& world) const;  // in the same units
  glm::vec3 ScreenToWorld(const glm::vec3& point) const;
  Ray ScreenToRay(glm::vec2 point) const;

  // Draws it now, whether it is on or not.
  void Render();

 protected:
  void Enabled() override;
  void Disabled() override;

 private:
  glm::vec2 HalfSizeAt(float distance) const;
};

struct UiCamera : Camera {
  UiCamera() { projection = Projection::Screen; }
};

// Whoever can draw puts itself in here; none without a drawing device.
std::function<void(Camera&)>& CameraDrawing();

}  // namespace engine
