// The games of current events. They update themselves from the player's data and the clock while the model exists.

#pragma once

#include <memory>

#include "features/goals/events/rules/event_system.h"
#include "master/master_data.h"

namespace goals {

class EventModel {
 public:
  // The systems have the order of `events`. Events with missing rows are logged and left out.
  EventModel(const master::List<pmaster::Event>& events, const rx::Observable<engine::DateTime>& everySecond);

  const std::vector<std::shared_ptr<IEventSystem>>& Systems() const { return systems; }
  // Emits after all systems were updated.
  rx::Observable<engine::DateTime> ObserveUpdated() const { return updated; }

  // Emits whether the player can do something in any of the events, for the badges of menus.
  static rx::Observable<bool> ObserveBadge(const master::List<pmaster::Event>& events,
                                           const rx::Observable<engine::DateTime>& everySecond);

 private:
  void Update();

  const app::StoredContext& stored;
  std::vector<std::shared_ptr<IEventSystem>> systems;
  engine::DateTime now;
  rx::Subject<engine::DateTime> updated;
  rx::CompositeDisposable subscriptions;
};

// Like ObserveBadge, for a single event. Emits false if the event is unknown.
rx::Observable<bool> ObserveEventBadge(uint32_t eventId);

// Both functions return only events with a game. The second includes events that haven't opened yet.
master::List<pmaster::Event> FindOpenGameEvents(engine::DateTime now);
master::List<pmaster::Event> FindGameEventsBeforeTheirEnd(engine::DateTime now);

}  // namespace goals
