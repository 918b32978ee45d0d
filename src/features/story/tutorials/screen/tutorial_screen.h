// What a playing tutorial lays over the game, and the routines that its steps are made of.

#pragma once

#include <optional>

#include "engine/ui/anchor.h"
#include "features/story/scenarios/popup_scenario_screen.h"
#include "features/story/tutorials/screen/navigator.h"
#include "features/story/tutorials/screen/screen_parts.h"

namespace pmaster {
class FunctionalTutorial;
}
namespace ui {
class ScreenPointer;
}

namespace story {

class TutorialScreen : public engine::Component {
 public:
  using Target = std::shared_ptr<ui::ITutorialEvent>;

  TutorialScreen();
  ~TutorialScreen() override;

  // At first it is invisible and takes all taps.
  TutorialBackground& Background() const { return *background; }
  void HidePoint();
  // Also undims the background.
  void HideAll();
  // Also lets taps through to the game.
  void Free();

  // These two leave the hole open.
  engine::Task<> MaskTo(Target target, ScreenMask::Shape shape);
  engine::Task<> PointTo(Target target, ScreenMask::Shape shape, engine::Anchor anchor);
  // Lets the player use the target, once. Throws Cancelled if the target is destroyed first, or stays unusable.
  engine::Task<> WaitEvent(Target target);
  engine::Task<> PointToAndWaitEvent(Target target, ScreenMask::Shape shape, engine::Anchor anchor);
  // Waits for something that the game reports. Throws Cancelled if that keeps the player locked out for long.
  engine::Task<> WaitForNotification(engine::Task<> notified);

  engine::Task<> WaitForBackgroundClicked();
  engine::Task<> WaitForSecondsOrUntilBackgroundClicked(double seconds);

  // Shows the pages that explain a feature over the dimmed screen.
  engine::Task<> LaunchGuide(const pmaster::FunctionalTutorial& tutorial);

  // One navigator at a time; the other three throw InvalidOperation without one.
  engine::Task<> SetNavigator(BalloonPreset place, NavigatorPreset speaker);
  void Navigate(std::string text);
  engine::Task<> AppearNavigator();
  engine::Task<> DisappearNavigator();

 private:
  void Created() override;
  void LateUpdate() override;
  GraphicSpeechBalloon& Navigator() const;
  engine::Task<> WaitUnlessStuck(engine::Task<> wait, std::function<bool()> canPlayerAct);
  engine::Task<> CancelWhenStuck(std::function<bool()> canPlayerAct, engine::Task<> wait);

  engine::Ref<TutorialBackground> background{this, "background"};
  engine::Ref<ScreenMask> screenMask{this, "screenMask"};
  engine::Ref<PopupScenarioScreen> popupScenario{this, "popupScenario"};
  engine::Ref<ui::ScreenPointer> screenPointer{this, "screenPointer"};
  engine::Ref<ScreenTrigger> screenTrigger{this, "screenTrigger"};
  engine::Weak<GraphicSpeechBalloon> navigator;
  std::optional<engine::Anchor> pointerAnchor;  // while it points
};

}  // namespace story
