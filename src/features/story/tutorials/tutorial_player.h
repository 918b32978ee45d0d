// Plays a tutorial's steps one after another over its screen. TutorialBuilder makes it.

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

// One step. It is called when its turn comes, and kept until the tutorial is destroyed.
using TutorialSequence = std::function<engine::Task<>(TutorialScreen&)>;

struct TutorialPlan {
  std::vector<TutorialSequence> sequences;
  std::vector<std::shared_ptr<IVisibilityHandler>> handlers;
  std::shared_ptr<TutorialAdventure> adventure;
  bool disposeAtPlayEnd = false;  // otherwise the screen stays as the last step left it
};

class TutorialPlayer final : public scene::ITutorial {
 public:
  explicit TutorialPlayer(std::shared_ptr<const TutorialPlan> plan);
  ~TutorialPlayer() override { Dispose(); }

  // A step that fails or is refused disposes the tutorial, so the player is never left behind its screen.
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
  int hideRequests = 0;  // not yet answered by a show request
  bool isPlaying = false;
  rx::ReactiveProperty<bool> isDisposed;
  rx::CompositeDisposable subscriptions;
};

}  // namespace story
