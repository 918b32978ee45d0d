// Builds a tutorial from steps:
//
//   TutorialBuilder builder;
//   builder.FadeInBackground();
//   builder.PointToAndWaitEvent(TutorialEvCode::Field_QuestButton, Shape::Circle, Anchor::UpperCenter);
//   scene.Subscriptions() << builder.SetDisposeAtPlayEnd(true).BuildOnWindow();
//
// Functions are called, texts translated and targets looked up when their step begins.

#pragma once

#include "features/story/tutorials/screen/tutorial_screen.h"
#include "features/story/tutorials/tutorial_player.h"
#include "ui/tutorial_targets/tutorial_event_system.h"

namespace story {

struct NavigationLoop {
  bool autoAppear = true;     // the navigator slides in with the first line
  bool autoFinish = false;    // the last line doesn't wait for a tap
  bool autoDisappear = true;  // the navigator slides out at the end
};

class TutorialBuilder {
 public:
  using Code = ui::TutorialEvCode::Enum;
  using Shape = ScreenMask::Shape;
  using Text = app::LocalizedFormatString;

  TutorialBuilder();

  TutorialBuilder& SetDisposeAtPlayEnd(bool value);
  TutorialBuilder& AddVisibilityHandlers(std::initializer_list<std::shared_ptr<IVisibilityHandler>> handlers);
  // Call it once, before any adventure step. The scenario begins to load now.
  TutorialBuilder& WithAdventure(uint32_t scenarioId, const std::function<void(TutorialAdventure&)>& setup = {});

  std::shared_ptr<TutorialPlayer> Build() const;
  // Plays the tutorial over all screens until the handle is disposed.
  rx::Disposable BuildOnWindow() const;

  // ---- steps of the caller's own
  TutorialBuilder& FromSequence(TutorialSequence step);
  TutorialBuilder& FromAction(std::function<void(TutorialScreen&)> action);
  TutorialBuilder& FromAction(std::function<void()> action);
  // The step ends when the stream completes.
  TutorialBuilder& FromObservable(std::function<rx::Observable<rx::Unit>()> stream);
  TutorialBuilder& FromAdventureSequence(std::function<engine::Task<>(TutorialScreen&, TutorialAdventure&)> step);
  TutorialBuilder& FromAdventureAction(std::function<void(TutorialAdventure&)> action);

  // ---- the background
  TutorialBuilder& ActiveBackground(bool isActive);
  // `pre` and `post` are seconds to wait before and after the fade.
  TutorialBuilder& FadeInBackground(double pre = 0, double post = 0);
  TutorialBuilder& FadeOutBackground(double pre = 0, double post = 0);
  TutorialBuilder& HideAll();
  TutorialBuilder& Free();

  // ---- waits
  TutorialBuilder& WaitForSeconds(double seconds);
  TutorialBuilder& WaitOrSkip(double seconds);
  TutorialBuilder& WaitForBackgroundClicked();
  TutorialBuilder& WaitForNavigation() { return WaitForSeconds(0.5); }

  // ---- the navigator
  TutorialBuilder& SetupNavigation(BalloonPreset place, NavigatorPreset speaker);
  TutorialBuilder& Navigate(Text body);
  TutorialBuilder& StartNavigation();
  TutorialBuilder& StartNavigation(Text body) { return Navigate(std::move(body)).StartNavigation(); }
  TutorialBuilder& EndNavigation();
  // Shows the terms `format` with the numbers from `start` to `end`, each until a tap.
  TutorialBuilder& LoopNavigation(const std::string& format, int start, int end, NavigationLoop loop = {});

  // ---- targets
  TutorialBuilder& MaskTo(Code code, Shape shape);
  TutorialBuilder& PointTo(Code code, Shape shape, engine::Anchor anchor);
  TutorialBuilder& WaitEvent(Code code);
  TutorialBuilder& PointToAndWaitEvent(Code code, Shape shape, engine::Anchor anchor);
  TutorialBuilder& HidePoint();

  // ---- the scenario
  TutorialBuilder& PrepareAdventure(uint32_t scenarioId);
  TutorialBuilder& StartAdventure(std::string label);
  TutorialBuilder& ResumeAdventure();

 private:
  const std::shared_ptr<TutorialPlan> plan = std::make_shared<TutorialPlan>();
};

}  // namespace story
