#include "features/goals/events/roulette/roulette_event_roulette_view.h"

#include <glm/trigonometric.hpp>

#include "engine/random/random.h"
#include "engine/scene/instantiate.h"
#include "engine/task/waits.h"
#include "engine/tween/tween.h"
#include "engine/ui/colored_mesh.h"
#include "engine/ui/rect_transform.h"
#include "engine/ui/theme.h"
#include "features/goals/events/rules/roulette_event.h"

namespace goals {
namespace {

constexpr const char* kSectorColors[] = {"attributeFire", "attributeWater", "raritySr", "attributeDarkness"};
constexpr float kIconDistance = 0.36f;     // from the centre, as a share of the wheel's size
constexpr uint32_t kSquaresWithRoom = 12;  // with more squares, the icons are smaller

// 0 degrees points up; angles grow clockwise.
glm::vec2 Direction(float degrees) { return {std::sin(glm::radians(degrees)), std::cos(glm::radians(degrees))}; }

}  // namespace

void WheelSectors::SetCount(uint32_t value) {
  count = value;
  SetVerticesDirty();
}

void WheelSectors::BuildMesh(engine::UiMesh& mesh, const engine::Rect& place) const {
  constexpr int kSteps = 8;
  if (count == 0) return;
  const float sector = 360.f / float(count), radius = std::min(place.width, place.height) / 2;
  for (uint32_t i = 0; i < count; ++i) {
    // The first and the last sector are neighbours, so they need different colours.
    const size_t hue = i + 1 == count && i % std::size(kSectorColors) == 0 ? 1 : i % std::size(kSectorColors);
    const engine::Color color = engine::ThemeColor(kSectorColors[hue]) * Color();
    const engine::Color inside = (color * 0.35f).WithAlpha(color.a), outside = (color * 0.8f).WithAlpha(color.a);
    for (int step = 0; step < kSteps; ++step) {
      const auto rim = [&](int at) {
        return place.Center() + radius * Direction(sector * (float(i) - 0.5f + float(at) / kSteps));
      };
      engine::AddTriangle(mesh, {place.Center(), inside}, {rim(step), outside}, {rim(step + 1), outside});
    }
  }
}

void RouletteEventRouletteView::SetSquares(common::Bonuses value) {
  squares = std::move(value);
  const auto count = static_cast<uint32_t>(squares.size());
  sectors->SetCount(count);
  const float scale = std::min(1.f, float(kSquaresWithRoom) / float(std::max(count, 1u)));
  for (const common::Bonus& bonus : squares) {
    auto& icon = engine::InstantiateChild(*square, *squareRoot);
    icon.Object().Transform().SetLocalScale(glm::vec3(scale));
    icon.SetBonus(bonus);
    icon.OpenDetailsOnTap();
    icons.emplace_back(icon);
  }
  ShowTurned(0);
}

// Only the sectors turn; the icons stay upright.
void RouletteEventRouletteView::ShowTurned(double turned) {
  if (icons.empty()) return;
  const double sector = 360 / double(icons.size());
  sectors->Object().Transform().SetLocalAngles({0, 0, static_cast<float>(turned * sector)});
  for (size_t i = 0; i < icons.size(); ++i) {
    const glm::vec2 place = 0.5f + kIconDistance * Direction(static_cast<float>((double(i) - turned) * sector));
    icons[i]->Rectangle().SetAnchors(place, place);
  }
}

engine::Task<> RouletteEventRouletteView::Swing() {
  if (engine::SharedRandom().Next(2) == 0) co_return;
  constexpr double kSeconds = 0.9, kDegrees = 5;
  co_await engine::Tween::Over(kSeconds, [swing = engine::Weak(&*swing)](double ratio) {
    const double angle = kDegrees * std::sin(ratio * 4 * std::numbers::pi) * (1 - ratio);
    if (swing) swing->Transform().SetLocalAngles({0, 0, static_cast<float>(angle)});
  }).Play();
}

engine::Task<> RouletteEventRouletteView::RollAsync(common::Bonus reward) {
  if (squares.empty()) co_return;
  const uint32_t from = currentSquarePosition, turn = SquaresToTurn(squares, from, reward);
  currentSquarePosition = (from + turn) % static_cast<uint32_t>(squares.size());
  co_await engine::Seconds(0.3);

  const auto show = [view = engine::Weak(this), from, turn](double ratio) {
    if (view) view->ShowTurned(from + turn * ratio);
  };
  const engine::Task<> swinging = Swing();
  co_await engine::Tween::Over(2 * speedRate * turn, show).SetEase(engine::Ease::InOutQuad).Play();
  co_await swinging;

  stopEffect->SetActive(true);
  co_await engine::Seconds(1);
  stopEffect->SetActive(false);
}

}  // namespace goals
