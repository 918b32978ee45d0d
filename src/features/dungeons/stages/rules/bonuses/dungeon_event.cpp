#include "features/dungeons/stages/rules/bonuses/dungeon_event.h"

#include "app/stored_data/player_queries.h"
#include "engine/rx/operators.h"
#include "features/dungeons/stages/rules/dungeon_type.h"
#include "features/dungeons/stages/rules/time/dungeon_clock.h"
#include "master/look_up.h"
#include "master/master_cache.h"
#include "master/queries/contents.h"
#include "pmaster/area.pb.h"
#include "pmaster/contents.pb.h"
#include "pmaster/event.pb.h"
#include "puser/player.pb.h"

namespace dungeons {

namespace {

// Values of an event's `target_type`.
constexpr uint32_t kEventMonsters = 1;
constexpr uint32_t kEventArea = 2;

master::RowPtr<pmaster::Event> CurrentEvent(uint32_t contentsId, uint32_t targetType) {
  return master::First(DungeonEventRepository::GetEventByContentsId(contentsId), [targetType](const auto& event) {
    return event.target_type() == targetType && master::IsInPeriod(event);
  });
}

}  // namespace

master::RowPtr<pmaster::Event> DungeonEventRepository::GetCurrentEventByEventId(uint32_t eventId) {
  if (eventId == 0) return nullptr;
  const auto event = master::Find<pmaster::Event>(eventId);
  return event && master::IsInPeriod(*event) ? event : nullptr;
}

master::Rows<pmaster::Event> DungeonEventRepository::GetEventByContentsId(uint32_t contentsId) {
  const auto player = app::StoredContext::Instance().Get<puser::Player>();
  if (!player || !app::IsTutorialDone(*player)) return {};
  return master::MasterCache::GetEventByContentsId(contentsId);
}

bool DungeonEventRepository::IsInEvent(master::Rows<pmaster::Event> events) {
  return std::ranges::any_of(events, [now = app::AppDateTime::Now()](const auto* event) {
    const auto group = master::Find<pmaster::EventGroup>(event->event_group_id());
    return group && app::AppDateTime::IsAfter(now, group->open_date()) && master::IsInPeriod(*event, now);
  });
}

bool DungeonEventRepository::IsInEventStory() {
  const auto story = master::ContentsMaster::FindInPeriodByType(uint32_t(DungeonType::Story));
  return story && IsInEvent(GetEventByContentsId(story->id()));
}

master::RowPtr<pmaster::Event> DungeonEventContent::GetCurrentEventMonster() const {
  return CurrentEvent(contentsId, kEventMonsters);
}

master::RowPtr<pmaster::Event> DungeonEventContent::GetCurrentEventArea() const {
  return CurrentEvent(contentsId, kEventArea);
}

bool DungeonEventContent::IsInEventExtra() const {
  const auto contents = master::Find<pmaster::Contents>(contentsId);
  return contents && contents->event_badge_flag() != 0;
}

rx::Observable<const pmaster::Event*> DungeonEventContent::CurrentEventMonsterObservable() const {
  return DungeonClock::ClockObservable()
      .Select([content = *this](auto) { return content.GetCurrentEventMonster().get(); })
      .DistinctUntilChanged();
}

DungeonEventArea::DungeonEventArea(const pmaster::Area& area) : eventId(area.event_id()) {}

bool DungeonEventArea::IsInEventArea() const {
  const auto event = DungeonEventRepository::GetCurrentEventByEventId(eventId);
  return event && event->target_type() == kEventArea;
}

}  // namespace dungeons
