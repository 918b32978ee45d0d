// Puts a tutorial together, step by step:
//
//   TutorialBuilder builder;
//   builder.FadeInBackground();
//   builder.PointToAndWaitEvent(TutorialEvCode::Field_QuestButton, Shape::Circle, Anchor::UpperCenter);
//   scene.Subscriptions() << builder.SetDisposeAtPlayEnd(true).BuildOnWindow();
//
// Functions run, texts are translated and codes are looked up when the step's turn comes.

#pragma once

#include "features/story/tutorials/screen/tutorial_screen.h"
#include "features/story/tutorials/tutorial_player.h"
#include "ui/tutorial_targets/tutorial_event_system.h"

namespace story {

struct NavigationLoop {
  bool autoAppear = true;     // the navigator slides in with the first line
  bool autoFinish = false;    // the last line waits for no tap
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
  // Once, before any adventure step. With an id the scenario begins to load now.
  TutorialBuilder& WithAdventure(uint32_t scenarioId, const std::function<void(TutorialAdventure&)>& setup = {});

  std::shared_ptr<TutorialPlayer> Build() const;
  // Plays it over every screen, until the handle is disposed.
  rx::Disposable BuildOnWindow() const;

  // ---- steps of the caller's own
  TutorialBuilder& FromSequence(TutorialSequence step);
  TutorialBuilder& FromAction(std::function<void(TutorialScreen&)> action);
  TutorialBuilder& FromAction(std::function<void()> action);
  // Ends when the stream completes.
  TutorialBuilder& FromObservable(std::function<rx::Observable<rx::Unit>()> stream);
  TutorialBuilder& FromAdventureSequence(std::function<engine::Task<>(TutorialScreen&, TutorialAdventure&)> step);
  TutorialBuilder& FromAdventureAction(std::function<void(TutorialAdventure&)> action);

  // ---- the background
  TutorialBuilder& ActiveBackground(bool isActive);
  // With seconds to wait before and after.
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
  // The terms that `format` gives for `start` to `end`, each waiting for a tap.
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
