#include "features/goals/events/rules/event_portal.h"

#include "engine/loop/callback_list.h"
#include "master/look_up.h"
#include "master/queries/events.h"
#include "pmaster/event.pb.h"
#include "pmaster/gacha.pb.h"
#include "pmaster/item.pb.h"
#include "proto/enum_item.pb.h"
#include "proto/enum_reward.pb.h"

namespace goals {
namespace {

using app::AppDateTime;
using pmaster::Event;
using Type = proto::EventType;

// Returns the page's field for this event; null if the event has no game.
master::RowPtr<Event>* GameOf(EventPortalPage& page, const Event& event) {
  if (event.target_type() == Type::Sugoroku) return &page.sugoroku;
  if (event.target_type() == Type::Exchange) return &page.exchange;
  if (event.target_type() != Type::Roulette) return nullptr;
  const auto row = master::EventRouletteMaster::FindByEventId(event.id());
  if (!row) return nullptr;
  return row->is_ex_flag() == 1 ? &page.rouletteEx : &page.roulette;
}

}  // namespace

EventPortalPage::EventPortalPage(const pmaster::EventGroup& group)
    : group(&group),
      openDate(AppDateTime::ParseDateTime(group.open_date())),
      closeDate(AppDateTime::ParseDateTime(group.close_date())) {
  if (group.gacha_id() != 0) gacha = master::FirstWith<&pmaster::Gacha::id>(group.gacha_id());
  const auto events = master::AllWith<&Event::event_group_id>(group.id());
  const auto ofType = [&events](uint32_t type) {
    return master::First(events, [type](const Event& event) { return event.target_type() == type; });
  };
  storyEvent = ofType(Type::Monster);
  triggerDungeonEvent = ofType(Type::Stage);
  // If the group has several events of a kind, the last one is used.
  for (const auto* event : events) {
    if (const auto missions = master::FirstWith<&pmaster::EventMissionGroup::event_id>(event->id()))
      eventMissionGroup = missions;
    if (auto* game = GameOf(*this, *event)) *game = event;
  }
  items = master::Where(master::MasterRepository::Get<pmaster::Item>(), [&events](const pmaster::Item& item) {
    return item.event_id() != 0 && item.type() != proto::ItemCategory::Wanted &&
           std::ranges::count(events, item.event_id(), &Event::id) > 0;
  });
}

EventState EventPortalPage::StateAt(engine::DateTime now) const {
  if (now < openDate) return EventState::PreEvent;
  return now > closeDate ? EventState::AfterEvent : EventState::InProgress;
}

std::vector<EventPortalPage> FindEventPortalPages(engine::DateTime now) {
  std::vector<EventPortalPage> pages;
  for (const auto* group : master::MasterRepository::Get<pmaster::EventGroup>()) {
    if (group->portal_flag() != 1) continue;
    if (!AppDateTime::IsInRange(now, group->portal_open_date(), group->portal_close_date())) continue;
    engine::RunContained([&] { pages.emplace_back(*group); });
  }
  std::ranges::stable_sort(pages, std::greater(), &EventPortalPage::openDate);
  std::ranges::stable_sort(pages, {}, [](const auto& page) { return page.group->display_priority(); });
  return pages;
}

}  // namespace goals
