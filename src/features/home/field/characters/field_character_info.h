// Keeps a name plate above a character's head.

#pragma once

#include <glm/vec2.hpp>

#include "features/home/field/characters/field_player_info_view.h"

namespace app {
class StoredContext;
}  // namespace app

namespace proto {
class FieldPlayerDetail;
}  // namespace proto

namespace home {

class FieldCharacterInfo : public engine::Component {
 public:
  // Creates a copy of `plate` under `parent`. `heightOffset` is the distance from the model's head, in metres.
  static FieldCharacterInfo& Create(const FieldPlayerInfoView& plate, engine::SceneObject& parent,
                                    engine::SceneObject& model, glm::vec2 heightOffset);

  FieldPlayerInfoView& PlayerInfo() const;
  // The plate is hidden anyway while the character is behind the camera.
  void SetActive(bool value) { isWanted = value; }
  void SetStoredData(const app::StoredContext& stored);
  void SetPlayerDetail(const proto::FieldPlayerDetail& detail);

  // Moves plates up that overlap, and hides those behind a panel. `headroom` is kept free above each plate.
  static void Spread(const std::vector<FieldCharacterInfo*>& plates, const std::vector<engine::Rect>& panels,
                     float headroom = 0);

 private:
  void Follow();
  engine::Rect Frame() const;

  engine::Weak<engine::SceneObject> character;
  glm::vec3 offsetPosition{0};
  glm::vec2 place{0};  // the position before Spread moves the plate up
  float lift = 0;
  bool isWanted = true, isCovered = false;
};

}  // namespace home
