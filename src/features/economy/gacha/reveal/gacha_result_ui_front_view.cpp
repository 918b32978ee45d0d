/*
 * Keeps the input state of a reveal and draws its flashes. The next button and a finished swipe
 * merely change flags, isNext and isRequestSwipe, which the coroutines of GachaRevealSequence
 * poll. RequestSwipe opens the drag handlers, which ignore pointers until then, and a strong
 * enough pull closes them again. SetCutScene has to run before a scene's flash, because
 * FlashEnable picks the colour from the stored number.
 */
#include "features/economy/gacha/reveal/gacha_result_ui_front_view.h"

#include <array>
#include <glm/geometric.hpp>

#include "audio/se_helper.h"
#include "engine/loop/frame_loop.h"
#include "engine/scene/scene_object.h"
#include "engine/scene/transform.h"
#include "engine/tween/tween.h"
#include "engine/ui/theme.h"

namespace economy {
namespace {

// The last cut scene is the fourth, or one of the two that a pickup adds.
constexpr int kFirstLastCutScene = 4;
constexpr std::array kBlindColors{"white", "raritySr", "rarityLr"};

}  // namespace

void GachaResultUIFrontView::Created() {
  subscriptions << nextButton->ObserveClick().Subscribe([this](auto) {
    audio::SeHelper::Stop();
    isNext = true;
  });
}

void GachaResultUIFrontView::HideButtons() {
  skipButton->Object().SetActive(false);
  SetActiveNextButton(false);
}

void GachaResultUIFrontView::RequestSwipe() {
  isRequestSwipe = true;
  pullObject->SetActive(true);
}

void GachaResultUIFrontView::HidePullObject() {
  isRequestSwipe = false;
  pullObject->SetActive(false);
}

void GachaResultUIFrontView::SetCutScene(int number, bool isLast) {
  cutScene = number;
  isLastCutScene = isLast;
}

void GachaResultUIFrontView::FlashEnable(const engine::Color&, figures::FadeMode mode) {
  if (mode == figures::FadeMode::Burn) return blindActionImage->SetActive(true);
  // The last scene's number must be 4 to 6: scene 4 flashes white, 5 takes index 1, raritySr, and
  // 6 takes index 2, rarityLr.
  if (isLastCutScene) PlayBlind(engine::ThemeColor(engine::At(kBlindColors, cutScene - kFirstLastCutScene)));
}

void GachaResultUIFrontView::PlayBlind(const engine::Color& color) {
  constexpr double kSeconds = 0.6;
  const auto show = [this, color](float alpha) {
    blind->Get<engine::Graphic>()->SetColor({color.r, color.g, color.b, alpha});
    blind->SetActive(alpha > 0);
  };
  // The serial disposable drops a flash that is still fading, so two tweens never set the alpha at
  // once.
  fading = engine::Tween::FromTo(1.f, 0.f, kSeconds, show).SetTarget(this).Play().Owned();
}

void GachaResultUIFrontView::HideBlind() {
  // Stop the tween first, or its next step would switch the blind on again.
  fading.Clear();
  blind->SetActive(false);
  blindActionImage->SetActive(false);
}

void GachaResultUIFrontView::OnBeginDrag(engine::PointerEvent& event) {
  // One finger pulls at a time: further pointers are ignored until the first is lifted.
  if (!isRequestSwipe || dragPointerId) return;
  dragPointerId = event.pointerId;
  dragTime = engine::FrameLoop::Current().Now();
}

void GachaResultUIFrontView::OnDrag(engine::PointerEvent& event) {
  if (!isRequestSwipe || dragPointerId != event.pointerId) return;
  // Screen y grows upwards, so a press at 300 dragged to 270 pulls the arrow down by 30.
  MoveArrow(std::clamp(event.pressPosition.y - event.position.y, 0.f, arrowMove.Get()));
}

void GachaResultUIFrontView::OnEndDrag(engine::PointerEvent& event) {
  if (!isRequestSwipe || dragPointerId != event.pointerId) return;
  dragPointerId.reset();
  const glm::vec2 way = event.pressPosition - event.position;
  const double seconds = std::chrono::duration<double>(engine::FrameLoop::Current().Now() - dragTime).count();
  // Distance or average speed is enough. With the default settings, 8 units down in 0.1 s is no
  // more than 10, but beats 50 * 0.1 = 5 and counts.
  if (way.y > swipeDelta.Get() || glm::length(way) >= swipeSpeed.Get() * seconds)
    isRequestSwipe = false;
  else
    MoveArrow(0);
}

void GachaResultUIFrontView::MoveArrow(float down) {
  engine::Transform& place = arrow->Transform();
  // Moves by the difference from the last offset, so the arrow's place in the layout needn't be
  // stored. Going from 10 to 25 adds -15 to y, and 0 brings it back.
  place.SetLocalPosition(place.LocalPosition() + glm::vec3(0, std::exchange(arrowOffset, down) - down, 0));
}

}  // namespace economy
