#include "features/goals/events/board/sugoroku_event_squares_view.h"

#include <numbers>

#include "app/stored_data/player_queries.h"
#include "engine/scene/instantiate.h"
#include "engine/tween/tween.h"
#include "engine/ui/rect_transform.h"
#include "features/goals/events/rules/event_rewards.h"
#include "pmaster/event.pb.h"
#include "proto/stored_data.pb.h"

namespace goals {
namespace {

constexpr double kStepSeconds = 0.15;
constexpr float kHopHeight = 46;

assets::ThumbnailPlayerData FaceOfPlayer() {
  const auto& stored = app::StoredContext::Instance();
  const auto player = stored.Get<puser::Player>();
  const auto favorite = app::FindRecord(stored.Get<proto::StoredEquipment>(), app::GetFirstFavorite(*player));
  if (!favorite) return assets::ThumbnailPlayerData::Silhouette();
  return assets::ThumbnailPlayerData::Create(favorite->equipment_id(), 0, 0, false, /*isThumbnailOnly=*/true);
}

}  // namespace

void SugorokuEventSquareView::SetStart() {
  startMark->SetActive(true);
  bonusIconView->Object().SetActive(false);
}

void SugorokuEventSquareView::SetBonus(const common::Bonus& bonus) {
  bonusIconView->Object().SetActive(true);
  bonusIconView->SetBonus(bonus);
  bonusIconView->OpenDetailsOnTap();
}

void SugorokuEventSquaresView::SetSquares(const SugorokuEventSystem& board) {
  places = RingPlaces(board.SquareCount());
  for (uint32_t i = 0; i < board.SquareCount(); ++i) {
    auto& view = engine::InstantiateChild(*square, *squareContainer);
    view.Object().SetName("Square" + std::to_string(i));
    engine::RectTransform::Of(view.Object()).SetAnchors(places[i], places[i]);
    if (i == 0) view.SetStart();
    const auto reward = board.SquareReward(i);
    const auto bonus = reward ? FirstBonusOfGroup(reward->reward_group_id()) : std::nullopt;
    if (bonus) view.SetBonus(*bonus);
  }
  tokenFace->LoadPlayer(FaceOfPlayer());
}

void SugorokuEventSquaresView::PlaceToken(uint32_t position) {
  tokenPlace = places.at(std::min<size_t>(position, places.size() - 1));
  token->SetAnchors(tokenPlace, tokenPlace);
  token->SetAnchoredPosition({0, 0});
}

engine::Task<> SugorokuEventSquaresView::MoveToken(uint32_t position) {
  const glm::vec2 from = tokenPlace, to = places.at(position);
  const auto show = [token = engine::Weak(&*token), from, to](double ratio) {
    if (!token) return;
    const glm::vec2 place = glm::mix(from, to, static_cast<float>(ratio));
    token->SetAnchors(place, place);
    token->SetAnchoredPosition({0, kHopHeight * std::sin(static_cast<float>(ratio * std::numbers::pi))});
  };
  co_await engine::Tween::Over(kStepSeconds, show).Play();
  PlaceToken(position);
}

void SugorokuEventSquaresView::PlayAccentedMoveEffect() {
  accentedMoveEffect->SetActive(false);
  accentedMoveEffect->SetActive(true);
}

std::vector<glm::vec2> RingPlaces(uint32_t count) {
  const uint32_t across = (count * 3 + 5) / 10, up = (count - 2 * across + 1) / 2, down = count - 2 * across - up;
  const struct {
    uint32_t steps;
    glm::vec2 from, to;
  } sides[] = {{up, {0, 0}, {0, 1}}, {across, {0, 1}, {1, 1}}, {down, {1, 1}, {1, 0}}, {across, {1, 0}, {0, 0}}};
  std::vector<glm::vec2> places;
  for (const auto& side : sides) {
    for (uint32_t step = 0; step < side.steps; ++step)
      places.push_back(glm::mix(side.from, side.to, float(step) / float(side.steps)));
  }
  return places;
}

}  // namespace goals
