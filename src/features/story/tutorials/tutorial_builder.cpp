#include "features/story/tutorials/tutorial_builder.h"

#include "engine/task/waits.h"
#include "features/story/tutorials/adventure/tutorial_adventure.h"
#include "features/story/tutorials/visibility_handlers.h"
#include "scene/window/window.h"

namespace story {
namespace {

using engine::Task;
using ui::TutorialEventSystem;

Task<> SecondsStep(double seconds) { co_await engine::Seconds(seconds); }

}  // namespace

TutorialBuilder::TutorialBuilder() { AddVisibilityHandlers({std::make_shared<HttpHandler>()}); }

TutorialBuilder& TutorialBuilder::SetDisposeAtPlayEnd(bool value) {
  plan->disposeAtPlayEnd = value;
  return *this;
}

TutorialBuilder& TutorialBuilder::AddVisibilityHandlers(
    std::initializer_list<std::shared_ptr<IVisibilityHandler>> handlers) {
  plan->handlers.insert(plan->handlers.end(), handlers);
  return *this;
}

TutorialBuilder& TutorialBuilder::WithAdventure(uint32_t scenarioId,
                                                const std::function<void(TutorialAdventure&)>& setup) {
  if (plan->adventure) throw engine::InvalidOperation("Already set adventure.");
  plan->adventure = std::make_shared<TutorialAdventure>();
  if (scenarioId != 0) plan->adventure->Prepare(scenarioId);
  if (setup) setup(*plan->adventure);
  return *this;
}

std::shared_ptr<TutorialPlayer> TutorialBuilder::Build() const { return std::make_shared<TutorialPlayer>(plan); }

rx::Disposable TutorialBuilder::BuildOnWindow() const {
  const auto tutorial = Build();
  scene::Window::Instance().RequestTutorial(tutorial);
  return rx::Disposable([tutorial] { tutorial->Dispose(); });
}

// ---- Steps of the caller's own

TutorialBuilder& TutorialBuilder::FromSequence(TutorialSequence step) {
  plan->sequences.push_back(std::move(step));
  return *this;
}

TutorialBuilder& TutorialBuilder::FromAction(std::function<void(TutorialScreen&)> action) {
  return FromSequence([action = std::move(action)](TutorialScreen& screen) {
    action(screen);
    return engine::Finished();
  });
}

TutorialBuilder& TutorialBuilder::FromAction(std::function<void()> action) {
  return FromAction([action = std::move(action)](TutorialScreen&) { action(); });
}

TutorialBuilder& TutorialBuilder::FromObservable(std::function<rx::Observable<rx::Unit>()> stream) {
  return FromSequence([stream = std::move(stream)](TutorialScreen&) { return engine::EndOf(stream()); });
}

TutorialBuilder& TutorialBuilder::FromAdventureSequence(
    std::function<Task<>(TutorialScreen&, TutorialAdventure&)> step) {
  if (!plan->adventure) throw engine::InvalidOperation("Adventure is null.");
  return FromSequence([step = std::move(step), adventure = plan->adventure](TutorialScreen& screen) {
    return step(screen, *adventure);
  });
}

TutorialBuilder& TutorialBuilder::FromAdventureAction(std::function<void(TutorialAdventure&)> action) {
  return FromAdventureSequence([action = std::move(action)](TutorialScreen&, TutorialAdventure& adventure) {
    action(adventure);
    return engine::Finished();
  });
}

// ---- The background

TutorialBuilder& TutorialBuilder::ActiveBackground(bool isActive) {
  return FromAction([isActive](TutorialScreen& screen) { screen.Background().Active(isActive); });
}

TutorialBuilder& TutorialBuilder::FadeInBackground(double pre, double post) {
  return WaitForSeconds(pre)
      .FromSequence([](TutorialScreen& screen) { return screen.Background().FadeIn(); })
      .WaitForSeconds(post);
}

TutorialBuilder& TutorialBuilder::FadeOutBackground(double pre, double post) {
  return WaitForSeconds(pre)
      .FromSequence([](TutorialScreen& screen) { return screen.Background().FadeOut(); })
      .WaitForSeconds(post);
}

TutorialBuilder& TutorialBuilder::HideAll() { return FromAction(&TutorialScreen::HideAll); }

TutorialBuilder& TutorialBuilder::Free() { return FromAction(&TutorialScreen::Free); }

// ---- Waits

TutorialBuilder& TutorialBuilder::WaitForSeconds(double seconds) {
  return seconds > 0 ? FromSequence([seconds](TutorialScreen&) { return SecondsStep(seconds); }) : *this;
}

TutorialBuilder& TutorialBuilder::WaitOrSkip(double seconds) {
  return FromSequence(
      [seconds](TutorialScreen& screen) { return screen.WaitForSecondsOrUntilBackgroundClicked(seconds); });
}

TutorialBuilder& TutorialBuilder::WaitForBackgroundClicked() {
  return FromSequence(&TutorialScreen::WaitForBackgroundClicked);
}

// ---- The navigator

TutorialBuilder& TutorialBuilder::SetupNavigation(BalloonPreset place, NavigatorPreset speaker) {
  return FromSequence([=](TutorialScreen& screen) { return screen.SetNavigator(place, speaker); });
}

TutorialBuilder& TutorialBuilder::Navigate(Text body) {
  return FromAction([body = std::move(body)](TutorialScreen& screen) { screen.Navigate(body); });
}

TutorialBuilder& TutorialBuilder::StartNavigation() { return FromSequence(&TutorialScreen::AppearNavigator); }

TutorialBuilder& TutorialBuilder::EndNavigation() { return FromSequence(&TutorialScreen::DisappearNavigator); }

TutorialBuilder& TutorialBuilder::LoopNavigation(const std::string& format, int start, int end, NavigationLoop loop) {
  for (int number = start; number <= end; ++number) {
    Navigate(Text(engine::Format(format, number)));
    if (number == start && loop.autoAppear) StartNavigation();
    if (number != end || !loop.autoFinish) WaitForBackgroundClicked();
  }
  return loop.autoDisappear ? EndNavigation() : *this;
}

// ---- Targets

TutorialBuilder& TutorialBuilder::MaskTo(Code code, Shape shape) {
  return FromSequence([=](TutorialScreen& screen) { return screen.MaskTo(TutorialEventSystem::Get(code), shape); });
}

TutorialBuilder& TutorialBuilder::PointTo(Code code, Shape shape, engine::Anchor anchor) {
  return FromSequence(
      [=](TutorialScreen& screen) { return screen.PointTo(TutorialEventSystem::Get(code), shape, anchor); });
}

TutorialBuilder& TutorialBuilder::WaitEvent(Code code) {
  return FromSequence([=](TutorialScreen& screen) { return screen.WaitEvent(TutorialEventSystem::Get(code)); });
}

TutorialBuilder& TutorialBuilder::PointToAndWaitEvent(Code code, Shape shape, engine::Anchor anchor) {
  return FromSequence([=](TutorialScreen& screen) {
    return screen.PointToAndWaitEvent(TutorialEventSystem::Get(code), shape, anchor);
  });
}

TutorialBuilder& TutorialBuilder::HidePoint() { return FromAction(&TutorialScreen::HidePoint); }

// ---- The scenario

TutorialBuilder& TutorialBuilder::PrepareAdventure(uint32_t scenarioId) {
  return FromAdventureAction([scenarioId](TutorialAdventure& adventure) { adventure.Prepare(scenarioId); });
}

TutorialBuilder& TutorialBuilder::StartAdventure(std::string label) {
  return FromAdventureSequence([label = std::move(label)](TutorialScreen& screen, TutorialAdventure& adventure) {
    return adventure.Start(screen, label);
  });
}

TutorialBuilder& TutorialBuilder::ResumeAdventure() {
  return FromAdventureSequence(
      [](TutorialScreen& screen, TutorialAdventure& adventure) { return adventure.Resume(screen); });
}

}  // namespace story
