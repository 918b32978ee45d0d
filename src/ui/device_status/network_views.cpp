/*
 * Turns the network's state into visible objects, with the views and presenters joined by
 * observables. A presenter shows its view and passes on each status it receives; the view stores
 * it in a property. Created() has connected that property to the objects through Wire(), so a
 * later change needs no further call.
 */
#include "ui/device_status/network_views.h"

#include "engine/scene/scene_object.h"
#include "net/status/reachability.h"

namespace ui {
namespace {

using Part = engine::Ref<engine::SceneObject>;

// Shows only the object of the current state, and none while the view is hidden.
template <class State>
void Wire(rx::CompositeDisposable& subscriptions, Visibility& visibility, const Part& root,
          const rx::Observable<State>& current, std::initializer_list<std::pair<State, const Part*>> parts) {
  // The state objects below copy only their state, not the view's visibility. Hiding them together
  // with the view therefore takes a root that contains them.
  if (root.Get()) subscriptions << StartCopyVisibility(visibility.ObserveState(), *root);
  for (const auto& [state, part] : parts) {
    if (!part->Get()) continue;
    // The wanted state is copied into the lambda because the list of parts ends with this call,
    // while the subscription lives on.
    const auto holds = current.Select([wanted = state](const State& now) { return now == wanted; });
    subscriptions << StartCopyVisibility(holds, **part);
  }
}

}  // namespace

void ReachabilityView::Created() {
  using enum engine::Reachability;
  Wire<engine::Reachability>(
      subscriptions, rootVisibility, root, reachability,
      {{None, &notReachableObject}, {CarrierNetwork, &carrierObject}, {LocalNetwork, &lanObject}});
}

void SignalLevelView::Created() {
  using enum net::SignalLevel;
  Wire<net::SignalLevel>(subscriptions, rootVisibility, root, signalLevel,
                         {{Unknown, &unknownObject},
                          {Low, &lowObject},
                          {MiddleLow, &middleLowObject},
                          {MiddleHigh, &middleHighObject},
                          {High, &highObject}});
}

ReachabilityPresenter::ReachabilityPresenter(ReachabilityView& view) {
  view.Show();
  subscriptions << net::Reachability::ObserveStatus().Subscribe(
      [view = engine::Weak(&view)](auto state) { view->SetReachability(state); });
}

SignalLevelPresenter::SignalLevelPresenter(SignalLevelView& view) {
  // The view's root visibility starts as false, so levels alone would not make it appear.
  view.Show();
  subscriptions << net::Signal::ObserveLevel().Subscribe(
      [view = engine::Weak(&view)](auto level) { view->SetSignalLevel(level); });
}

}  // namespace ui
