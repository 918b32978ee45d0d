// The squares of the board game, and the player's token.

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
  // `square` is the next square.
  engine::Task<> MoveToken(uint32_t square);
  // Plays the effect for the token's arrival.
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

// Returns the squares' positions, clockwise from the lower left corner, as shares of a board of 3 by 2. Each corner has
// a square.
std::vector<glm::vec2> RingPlaces(uint32_t count);

}  // namespace goals
