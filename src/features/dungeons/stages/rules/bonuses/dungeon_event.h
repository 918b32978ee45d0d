// Limited-time events in dungeons: event monsters in a content's stages, and areas that only an event opens.

#pragma once

#include "engine/rx/observable.h"
#include "master/master_data.h"

namespace pmaster {
class Area;
class Contents;
class Event;
}  // namespace pmaster

namespace dungeons {

struct DungeonEventRepository {
  static master::RowPtr<pmaster::Event> GetCurrentEventByEventId(uint32_t eventId);
  // The events of a content; none for a player in the first-play tutorial.
  static master::Rows<pmaster::Event> GetEventByContentsId(uint32_t contentsId);
  // Whether one of the events runs and its event group has opened.
  static bool IsInEvent(master::Rows<pmaster::Event> events);
  static bool IsInEventStory();
};

// The events of one content. A cheap value that reads the current state when asked.
class DungeonEventContent {
 public:
  explicit DungeonEventContent(uint32_t contentsId) : contentsId(contentsId) {}

  master::RowPtr<pmaster::Event> GetCurrentEventMonster() const;
  master::RowPtr<pmaster::Event> GetCurrentEventArea() const;  // an event area or an event boss
  bool IsInEventMonster() const { return GetCurrentEventMonster(); }
  bool IsInEventArea() const { return GetCurrentEventArea(); }
  bool IsInEventExtra() const;  // the content is marked whether or not an event runs

  // Emits the current event or null, then each change within a second.
  rx::Observable<const pmaster::Event*> CurrentEventMonsterObservable() const;

 private:
  uint32_t contentsId;
};

class DungeonEventArea {
 public:
  DungeonEventArea() = default;  // without an event
  explicit DungeonEventArea(const pmaster::Area& area);

  bool HasEventId() const { return eventId != 0; }
  bool IsInEventArea() const;

 private:
  uint32_t eventId = 0;
};

}  // namespace dungeons
