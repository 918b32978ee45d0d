// Cameras, and the conversion between points in the world and on the screen.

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
  Screen,  // for canvases: world coordinates are screen coordinates
};

class Camera : public Component {
 public:
  // The first enabled camera that shows the world on the screen, or null.
  static Camera* Main();
  // All enabled cameras in drawing order.
  static std::vector<Camera*> All();

  Setting<Projection> projection{this, "projection", Projection::Perspective};
  Setting<float> fieldOfView{this, "fieldOfView", 60};           // vertical angle in degrees
  Setting<float> orthographicSize{this, "orthographicSize", 5};  // half the visible height
  Setting<float> nearPlane{this, "nearPlane", 0.3f};
  Setting<float> farPlane{this, "farPlane", 1000};
  Setting<int> depth{this, "depth"};  // higher values are drawn later
  engine::Rect viewport{0, 0, 1, 1};  // the used part of the screen or target, from 0 to 1
  Color background = kBlack;
  uint32_t layers = kAllLayers;
  float aspect = 0;         // width divided by height; 0 uses the viewport's
  RenderTexturePtr target;  // draws here instead of on the screen

  // The viewport in units of the screen (see ScreenRect) or in pixels of the target.
  engine::Rect PixelRect() const;
  void SetPixelRect(const engine::Rect& pixels);
  float Aspect() const;

  glm::mat4 ViewProjection() const;
  // Converts to a position in the viewport from 0 to 1. Its z is the distance in front of the camera, negative behind
  // it.
  glm::vec3 WorldToViewport(const glm::vec3& world) const;
  glm::vec3 ViewportToWorld(const glm::vec3& point) const;
  glm::vec3 WorldToScreen(const glm::vec3& world) const;  // in the units of PixelRect()
  glm::vec3 ScreenToWorld(const glm::vec3& point) const;
  Ray ScreenToRay(glm::vec2 point) const;

  // Draws the camera's picture now, even if the camera is disabled.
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

// The function that draws a camera; the renderer sets it. Empty without a drawing device.
std::function<void(Camera&)>& CameraDrawing();

}  // namespace engine
