// The pages of the event portal, one for each group of events, with its dates and its links.

#pragma once

#include "engine/values/date_time.h"
#include "master/master_data.h"

namespace pmaster {
class Event;
class EventGroup;
class EventMissionGroup;
class Gacha;
class Item;
}  // namespace pmaster

namespace goals {

enum class EventState { PreEvent, InProgress, AfterEvent };

// Links that the group doesn't have are null.
struct EventPortalPage {
  explicit EventPortalPage(const pmaster::EventGroup& group);
  EventState StateAt(engine::DateTime now) const;

  const pmaster::EventGroup* group;
  engine::DateTime openDate, closeDate;
  master::RowPtr<pmaster::Gacha> gacha;
  master::RowPtr<pmaster::EventMissionGroup> eventMissionGroup;
  master::RowPtr<pmaster::Event> storyEvent, triggerDungeonEvent;
  master::RowPtr<pmaster::Event> sugoroku, roulette, rouletteEx, exchange;
  master::List<pmaster::Item> items;
};

// Returns the current pages in display order.
std::vector<EventPortalPage> FindEventPortalPages(engine::DateTime now);

}  // namespace goals
