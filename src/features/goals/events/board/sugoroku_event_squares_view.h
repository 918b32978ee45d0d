// The ring of squares, and the player's token on it.

#pragma once

#include <glm/vec2.hpp>

#include "engine/task/task.h"
#include "features/common/icons/players/thumbnail_player_icon_view.h"
#include "features/common/rewards/bonus_icon_view.h"
#include "features/goals/events/rules/sugoroku_event.h"

namespace goals {

class SugorokuEventSquareView : public engine::Component {
 public:
  void SetStart();
  void SetBonus(const common::Bonus& bonus);

 private:
  engine::Ref<common::BonusIconView> bonusIconView{this, "bonusIconView"};
  engine::Ref<engine::SceneObject> startMark{this, "startMark"};
};

class SugorokuEventSquaresView : public engine::Component {
 public:
  void SetSquares(const SugorokuEventSystem& board);
  void PlaceToken(uint32_t square);
  // Onto the next square.
  engine::Task<> MoveToken(uint32_t square);
  // What is seen where the token has arrived.
  void PlayAccentedMoveEffect();

 private:
  engine::Ref<engine::SceneObject> squareContainer{this, "squareContainer"};
  engine::Template<SugorokuEventSquareView> square{this, "square"};
  engine::Ref<engine::RectTransform> token{this, "token"};
  engine::Ref<common::ThumbnailPlayerIconView> tokenFace{this, "tokenFace"};
  engine::Ref<engine::SceneObject> accentedMoveEffect{this, "accentedMoveEffect"};

  std::vector<glm::vec2> places;
  glm::vec2 tokenPlace{0};
};

// The squares of a board three by two in shares of it, clockwise from its lower left corner. Each corner has a square.
std::vector<glm::vec2> RingPlaces(uint32_t count);

}  // namespace goals
