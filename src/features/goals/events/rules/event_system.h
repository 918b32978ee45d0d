// An event with a game: a board, a roulette or an exchange. EventModel creates and updates them.

#pragma once

#include <string>

#include "engine/rx/property.h"
#include "engine/values/date_time.h"

namespace app {
class StoredContext;
}
namespace pmaster {
class Event;
}

namespace goals {

class IEventSystem {
 public:
  // Throws FormatError if the event has invalid dates.
  explicit IEventSystem(const pmaster::Event& event);
  virtual ~IEventSystem() = default;

  const pmaster::Event& Master() const { return *event; }
  uint32_t Id() const;
  std::string Name() const;
  engine::DateTime OpenDateTime() const { return open; }
  engine::DateTime CloseDateTime() const { return close; }
  bool IsOpen(engine::DateTime now) const { return open <= now && now <= close; }

  // Tells whether the player can do something in this event.
  bool HasBadge() const { return badgeStatus.Value(); }
  rx::Observable<bool> ObserveBadgeStatus() const { return badgeStatus; }

  // Updates the player's progress and the badge.
  virtual void Update(const app::StoredContext& stored, engine::DateTime now) = 0;

 protected:
  rx::ReactiveProperty<bool> badgeStatus;

 private:
  const pmaster::Event* event;
  engine::DateTime open, close;
};

}  // namespace goals
