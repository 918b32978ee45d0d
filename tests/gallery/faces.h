// Checks that name plates and panels leave the faces of a 3D scene's characters in view.

#pragma once

#include <gtest/gtest.h>

#include "engine/camera/camera.h"
#include "engine/scene/scene_world.h"
#include "engine/ui/rect_transform.h"
#include "figures/models/character_effect_location.h"

namespace gallery {

// Collects figures from the active roots of the current scene. The pointers belong to the scene
// and hold only as long as it stands.
inline std::vector<figures::CharacterEffectLocation*> Figures() {
  std::vector<figures::CharacterEffectLocation*> figures;
  for (const auto& root : engine::SceneWorld::Current().roots) {
    if (!root->IsActive() || root->IsDestroyed()) continue;
    for (auto* const figure : root->GetAllInChildren<figures::CharacterEffectLocation>()) figures.push_back(figure);
  }
  return figures;
}

// Corners 0 and 2 lie opposite each other and so span the whole rectangle. The object must have a
// RectTransform.
inline engine::Rect RectOf(const engine::SceneObject& object) {
  const auto corners = engine::RectTransform::Find(object)->WorldCorners();
  return engine::Rect::Between(corners[0], corners[2]);
}

// Tests three points of each head, its middle and 0.2 to either side. The camera gives shares of
// the screen, which are scaled to its size: 0.5 on a screen from 0 to 1920 becomes 960. Without
// figures nothing is checked.
inline void ExpectFacesInView(const std::vector<engine::Rect>& drawn, const std::string& where) {
  constexpr float kCheek = 0.2f;
  const engine::Rect screen = engine::ScreenRect();
  for (auto* const figure : Figures()) {
    const glm::vec3 head = figure->GetLocation(figures::LocationType::Head).Transform().Position();
    for (const float side : {-kCheek, 0.f, kCheek}) {
      const glm::vec2 point(engine::Camera::Main()->WorldToViewport(head + glm::vec3(side, 0, 0)));
      const glm::vec2 place = screen.Min() + screen.Size() * point;
      for (const engine::Rect& other : drawn)
        EXPECT_FALSE(other.Contains(place)) << where << ": " << place.x << " " << place.y;
    }
  }
}

}  // namespace gallery
