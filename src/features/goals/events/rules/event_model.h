// The games of the events that are on. They follow the player's data and the time as long as the model lives.

#pragma once

#include <memory>

#include "features/goals/events/rules/event_system.h"
#include "master/master_data.h"

namespace goals {

class EventModel {
 public:
  // In the order of the events. An event that can't be played for want of its rows is logged and left out.
  EventModel(const master::List<pmaster::Event>& events, const rx::Observable<engine::DateTime>& everySecond);

  const std::vector<std::shared_ptr<IEventSystem>>& Systems() const { return systems; }
  // After each update of all systems.
  rx::Observable<engine::DateTime> ObserveUpdated() const { return updated; }

  // Whether any of their games wants the player's attention: for menus and buttons that lead there.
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

// The same for one event, while its button is there. Nobody's attention for an unknown one.
rx::Observable<bool> ObserveEventBadge(uint32_t eventId);

// Those that have a game and are open now, or aren't over yet.
master::List<pmaster::Event> FindOpenGameEvents(engine::DateTime now);
master::List<pmaster::Event> FindGameEventsBeforeTheirEnd(engine::DateTime now);

}  // namespace goals
