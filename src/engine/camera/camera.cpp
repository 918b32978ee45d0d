/*
 * Keeps the enabled cameras of a loop in drawing order and converts points between world, viewport
 * and screen. The screen conversions go through the viewport ones, which rest on HalfSizeAt for
 * the visible size at a distance; ViewProjection describes the same view as a matrix for drawing.
 * Cameras with Projection::Screen skip placement and lens, since their world coordinates already
 * are screen coordinates. Enabled and Disabled alone change the shared list.
 */
#include "engine/camera/camera.h"

#include <algorithm>
#include <glm/geometric.hpp>
#include <glm/trigonometric.hpp>

#include "engine/loop/per_loop.h"
#include "engine/scene/scene_object.h"
#include "engine/ui/rect_transform.h"

namespace engine {
namespace {

struct Cameras {
  std::vector<Camera*> on;  // sorted by depth
};

Rect PartOf(glm::vec2 whole, const Rect& share) { return Rect::Between(share.Min() * whole, share.Max() * whole); }

}  // namespace

void Camera::Enabled() {
  auto& on = PerLoop<Cameras>().on;
  // Goes behind cameras of equal depth, so those are drawn in the order they were enabled.
  on.insert(std::ranges::upper_bound(on, depth.Get(), {}, [](const Camera* camera) { return camera->depth.Get(); }),
            this);
}

void Camera::Disabled() { std::erase(PerLoop<Cameras>().on, this); }

Camera* Camera::Main() {
  const auto& on = PerLoop<Cameras>().on;
  const auto found = std::ranges::find_if(
      on, [](const Camera* camera) { return camera->projection != Projection::Screen && !camera->target; });
  return found == on.end() ? nullptr : *found;
}

std::vector<Camera*> Camera::All() { return PerLoop<Cameras>().on; }

Rect Camera::PixelRect() const {
  return PartOf(target ? glm::vec2(target->width, target->height) : ScreenRect().Size(), viewport);
}

void Camera::SetPixelRect(const Rect& pixels) {
  // With the full viewport, PixelRect() returns the whole area to divide by: 400 of 800 pixels
  // become 0.5.
  viewport = {0, 0, 1, 1};
  const Rect whole = PixelRect();
  viewport = {pixels.x / whole.width, pixels.y / whole.height, pixels.width / whole.width,
              pixels.height / whole.height};
}

float Camera::Aspect() const {
  const Rect pixels = PixelRect();
  return aspect > 0 ? aspect : pixels.width / pixels.height;
}

// Returns half the width and height that the camera sees at a distance.
glm::vec2 Camera::HalfSizeAt(float distance) const {
  // An orthographic view has the same size at every distance. A perspective one grows: an angle of
  // 90 degrees sees 10 up and 10 down at distance 10.
  const float height =
      projection == Projection::Orthographic ? orthographicSize : distance * glm::tan(glm::radians(fieldOfView / 2));
  return {height * Aspect(), height};
}

glm::vec3 Camera::WorldToViewport(const glm::vec3& world) const {
  if (projection == Projection::Screen) {
    const Rect seen = PartOf(ScreenRect().Size(), viewport);
    return {(glm::vec2(world) - seen.Min()) / seen.Size(), world.z};
  }
  const Transform& place = Object().Transform();
  // The conjugate of a unit quaternion is its inverse, so this turns the offset into the camera's
  // own axes, where z points forward.
  const glm::vec3 seen = glm::conjugate(place.Rotation()) * (world - place.Position());
  const glm::vec2 half = HalfSizeAt(seen.z);
  // Maps -half to 0 and +half to 1: x = 10 with a half width of 20 gives 0.75. Behind a
  // perspective camera `half` is negative and mirrors x and y, so callers need to look at z first.
  return {seen.x / half.x / 2 + 0.5f, seen.y / half.y / 2 + 0.5f, seen.z};
}

glm::vec3 Camera::ViewportToWorld(const glm::vec3& point) const {
  if (projection == Projection::Screen) {
    const Rect seen = PartOf(ScreenRect().Size(), viewport);
    return {seen.Min() + glm::vec2(point) * seen.Size(), point.z};
  }
  const Transform& place = Object().Transform();
  const glm::vec2 half = HalfSizeAt(point.z);
  return place.Position() +
         place.Rotation() * glm::vec3((point.x * 2 - 1) * half.x, (point.y * 2 - 1) * half.y, point.z);
}

glm::vec3 Camera::WorldToScreen(const glm::vec3& world) const {
  const glm::vec3 point = WorldToViewport(world);
  const Rect pixels = PixelRect();
  return {pixels.x + point.x * pixels.width, pixels.y + point.y * pixels.height, point.z};
}

glm::vec3 Camera::ScreenToWorld(const glm::vec3& point) const {
  const Rect pixels = PixelRect();
  return ViewportToWorld({(point.x - pixels.x) / pixels.width, (point.y - pixels.y) / pixels.height, point.z});
}

Ray Camera::ScreenToRay(glm::vec2 point) const {
  // Two points at different distances give the direction for either lens: parallel rays for
  // orthographic, spreading ones for perspective. The ray starts on the near plane.
  const glm::vec3 from = ScreenToWorld({point, nearPlane.Get()}), on = ScreenToWorld({point, nearPlane.Get() + 1});
  return {from, glm::normalize(on - from)};
}

glm::mat4 Camera::ViewProjection() const {
  if (projection == Projection::Screen) {
    const Rect seen = PartOf(ScreenRect().Size(), viewport);
    return glm::orthoLH_ZO(seen.x, seen.XMax(), seen.y, seen.YMax(), -1000.f, 1000.f);
  }
  const Transform& place = Object().Transform();
  // Undoes the camera's placement in reverse order: first the position, then the rotation.
  const glm::mat4 view =
      glm::mat4_cast(glm::conjugate(place.Rotation())) * glm::translate(glm::mat4(1), -place.Position());
  const glm::vec2 half = HalfSizeAt(1);
  const glm::mat4 lens =
      projection == Projection::Orthographic
          ? glm::orthoLH_ZO(-half.x, half.x, -half.y, half.y, nearPlane.Get(), farPlane.Get())
          : glm::perspectiveLH_ZO(glm::radians(fieldOfView.Get()), Aspect(), nearPlane.Get(), farPlane.Get());
  return lens * view;
}

std::function<void(Camera&)>& CameraDrawing() {
  static std::function<void(Camera&)> draw;
  return draw;
}

void Camera::Render() {
  if (CameraDrawing()) CameraDrawing()(*this);
}

}  // namespace engine
