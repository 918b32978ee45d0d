// The controls over the reveal: the skip and next buttons, the pull gesture, and the flashes.

#pragma once

#include <chrono>

#include "engine/scene/scene_object.h"
#include "engine/ui/button.h"
#include "engine/ui/graphic.h"
#include "engine/ui/pointer_events.h"
#include "features/common/icons/avatar/menu_character.h"

namespace economy {

class GachaResultUIFrontView : public engine::Component,
                               public engine::BeginDragHandler,
                               public engine::DragHandler,
                               public engine::EndDragHandler,
                               public common::IStateMachineCommandProviderUI {
 public:
  engine::Button& SkipButton() const { return *skipButton; }
  void SetActiveNextButton(bool isActive) { nextButton->Object().SetActive(isActive); }
  void HideButtons();

  // Asks the player to pull the arrow down.
  void RequestSwipe();
  bool IsRequestSwipe() const { return isRequestSwipe; }
  void HidePullObject();

  // Flashes show only in the last cut scene, whose number decides their colour; burns show in all of them.
  void SetCutScene(int number, bool isLast);
  void FlashEnable(const engine::Color& color, figures::FadeMode mode) override;
  void FlashDisable() override {}              // flashes fade by themselves
  void PlayBlind(const engine::Color& color);  // a flash that fades
  void HideBlind();

  void OnBeginDrag(engine::PointerEvent& event) override;
  void OnDrag(engine::PointerEvent& event) override;
  void OnEndDrag(engine::PointerEvent& event) override;

  bool isNext = false;  // set by the next button, cleared when it is handled

 private:
  void Created() override;
  void MoveArrow(float down);

  engine::Ref<engine::Button> skipButton{this, "skipButton"}, nextButton{this, "nextButton"};
  engine::Ref<engine::SceneObject> pullObject{this, "pullObject"}, arrow{this, "arrow"};
  engine::Ref<engine::SceneObject> blind{this, "blind"}, blindActionImage{this, "blindActionImage"};
  engine::Setting<float> swipeDelta{this, "swipeDelta", 10}, swipeSpeed{this, "swipeSpeed", 50};
  engine::Setting<float> arrowMove{this, "arrowMove", 50};
  int cutScene = 0;
  bool isLastCutScene = false;
  bool isRequestSwipe = false;
  std::optional<int> dragPointerId;
  std::chrono::system_clock::time_point dragTime;
  float arrowOffset = 0;
  rx::SerialDisposable fading;
};

}  // namespace economy
