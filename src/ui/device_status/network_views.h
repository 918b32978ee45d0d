// The network's type and quality in the status bar. Each view shows one object for its state, and nothing before it is
// presented.

#pragma once

#include "engine/device/device.h"
#include "engine/rx/property.h"
#include "engine/scene/component.h"
#include "net/status/signal.h"
#include "ui/visibility/visibility.h"

namespace ui {

// The setters touch no scene object: they change two observable values, and Created() is what ties
// those to the objects.
class ReachabilityView : public engine::Component {
 public:
  void Show() { rootVisibility.Show(); }
  void SetReachability(engine::Reachability state) { reachability = state; }

 private:
  void Created() override;

  // False until a presenter calls Show(). Nothing in this class sets it back.
  Visibility rootVisibility{false};
  engine::Ref<engine::SceneObject> root{this, "root", engine::Optional};
  // A layout may leave out any of these objects. Wire() skips a missing one, so its state then
  // shows no object.
  engine::Ref<engine::SceneObject> notReachableObject{this, "notReachableObject", engine::Optional};
  engine::Ref<engine::SceneObject> lanObject{this, "lanObject", engine::Optional};
  engine::Ref<engine::SceneObject> carrierObject{this, "carrierObject", engine::Optional};
  // Before the first status arrives this counts as not reachable, so notReachableObject is the one
  // selected.
  rx::ReactiveProperty<engine::Reachability> reachability{engine::Reachability::None};
};

// Works like ReachabilityView, but for the signal's level. Levels are matched exactly and don't
// add up: at MiddleHigh only middleHighObject is on, while lowObject and middleLowObject are off.
class SignalLevelView : public engine::Component {
 public:
  void Show() { rootVisibility.Show(); }
  void SetSignalLevel(net::SignalLevel level) { signalLevel = level; }

 private:
  void Created() override;

  Visibility rootVisibility{false};
  engine::Ref<engine::SceneObject> root{this, "root", engine::Optional};
  engine::Ref<engine::SceneObject> unknownObject{this, "unknownObject", engine::Optional};
  engine::Ref<engine::SceneObject> lowObject{this, "lowObject", engine::Optional};
  engine::Ref<engine::SceneObject> middleLowObject{this, "middleLowObject", engine::Optional};
  engine::Ref<engine::SceneObject> middleHighObject{this, "middleHighObject", engine::Optional};
  engine::Ref<engine::SceneObject> highObject{this, "highObject", engine::Optional};
  // Starts as Unknown rather than Low, so a missing measurement is not shown as a weak signal.
  rx::ReactiveProperty<net::SignalLevel> signalLevel{net::SignalLevel::Unknown};
};

// These presenters show a view and update it.
class ReachabilityPresenter {
 public:
  explicit ReachabilityPresenter(ReachabilityView& view);

 private:
  // Holds the subscription that feeds the view. The callback refers to the view weakly, so the
  // presenter doesn't own it.
  rx::CompositeDisposable subscriptions;
};

class SignalLevelPresenter {
 public:
  explicit SignalLevelPresenter(SignalLevelView& view);

 private:
  rx::CompositeDisposable subscriptions;
};

}  // namespace ui
