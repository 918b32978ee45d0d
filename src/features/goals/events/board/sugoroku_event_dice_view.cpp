#include "features/goals/events/board/sugoroku_event_dice_view.h"

#include <numbers>
#include <string_view>

#include "engine/scene/scene_object.h"
#include "engine/task/waits.h"
#include "engine/tween/tween.h"

namespace goals {
namespace {

constexpr std::string_view kPips[] = {"....o....", "o.......o", "o...o...o", "o.o...o.o", "o.o.o.o.o", "o.oo.oo.o"};

}  // namespace

engine::Task<> SugorokuEventDiceView::RollAsync(uint32_t face) {
  if (face < 1 || face > PieceCount) co_return;
  constexpr double kTurns = 5, kFlips = 22;
  constexpr float kJump = 90;
  co_await engine::Tween::Over(kTumbleSeconds, [die = engine::Weak(this), face](double ratio) {
    if (!die) return;
    // The roll slows down and shows other faces meanwhile.
    const double slowed = 1 - (1 - ratio) * (1 - ratio);
    const auto flips = static_cast<uint32_t>(kFlips * slowed);
    die->ShowFace(ratio < 1 ? (face + (static_cast<uint32_t>(kFlips) - flips) * 5) % PieceCount + 1 : face);
    auto& place = die->root->Transform();
    place.SetLocalAngles({0, 0, static_cast<float>(-360 * kTurns * slowed)});
    const auto height = static_cast<float>(std::abs(std::sin(ratio * 3 * std::numbers::pi)) * (1 - ratio));
    place.SetLocalPosition({place.LocalPosition().x, kJump * height, 0});
  }).Play();
  decideEffect->SetActive(true);
  co_await engine::Seconds(2.0 / 3);
  decideEffect->SetActive(false);
}

void SugorokuEventDiceView::ShowFace(uint32_t face) {
  if (std::exchange(shownFace, face) == face) return;
  for (size_t i = 0; i < pips.size(); ++i) pips[i]->SetEnabled(kPips[face - 1][i] == 'o');
}

}  // namespace goals
