// The layers that a tutorial shows over the game, and the routines that its steps consist of.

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

  // The background starts invisible and takes all taps.
  TutorialBackground& Background() const { return *background; }
  void HidePoint();
  // Removes pointer and hole, and undims the background.
  void HideAll();
  // Like HideAll, and lets taps through to the game.
  void Free();

  // MaskTo and PointTo leave the hole open when they are done.
  engine::Task<> MaskTo(Target target, ScreenMask::Shape shape);
  engine::Task<> PointTo(Target target, ScreenMask::Shape shape, engine::Anchor anchor);
  // Lets the player use the target once. Throws Cancelled if the target is destroyed first or stays disabled.
  engine::Task<> WaitEvent(Target target);
  engine::Task<> PointToAndWaitEvent(Target target, ScreenMask::Shape shape, engine::Anchor anchor);
  // Waits for a notification of the game. Throws Cancelled if the player is locked out for too long.
  engine::Task<> WaitForNotification(engine::Task<> notified);

  engine::Task<> WaitForBackgroundClicked();
  engine::Task<> WaitForSecondsOrUntilBackgroundClicked(double seconds);

  // Shows the pages that explain a feature over the dimmed screen.
  engine::Task<> LaunchGuide(const pmaster::FunctionalTutorial& tutorial);

  // Throws InvalidOperation if there already is a navigator. The three functions below throw it without one.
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
  std::optional<engine::Anchor> pointerAnchor;  // set while the pointer shows
};

}  // namespace story
