// Plays the steps of a tutorial one after another on its screen. Created by TutorialBuilder.

#pragma once

#include <memory>
#include <vector>

#include "engine/rx/property.h"
#include "engine/scene/weak.h"
#include "scene/window/elements.h"

namespace story {

class IVisibilityHandler;
class TutorialAdventure;
class TutorialScreen;

// One step of a tutorial. The function is kept until the tutorial is destroyed.
using TutorialSequence = std::function<engine::Task<>(TutorialScreen&)>;

struct TutorialPlan {
  std::vector<TutorialSequence> sequences;
  std::vector<std::shared_ptr<IVisibilityHandler>> handlers;
  std::shared_ptr<TutorialAdventure> adventure;
  bool disposeAtPlayEnd = false;  // if false, the screen stays as the last step left it
};

class TutorialPlayer final : public scene::ITutorial {
 public:
  explicit TutorialPlayer(std::shared_ptr<const TutorialPlan> plan);
  ~TutorialPlayer() override { Dispose(); }

  // If a step fails or is refused, the tutorial is disposed, so that it never blocks the player.
  engine::Task<> Play(engine::SceneObject& parent) override;
  bool IsPlaying() const { return isPlaying && !IsDisposed(); }

  bool IsDisposed() const override { return isDisposed.Value(); }
  void Dispose() override;
  rx::Observable<rx::Unit> ObserveDisposed() override;

 private:
  engine::Task<> PlaySteps();
  void CountHideRequest(int change);

  const std::shared_ptr<const TutorialPlan> plan;
  engine::Weak<TutorialScreen> screen;
  int hideRequests = 0;  // hide requests without a show request yet
  bool isPlaying = false;
  rx::ReactiveProperty<bool> isDisposed;
  rx::CompositeDisposable subscriptions;
};

}  // namespace story
