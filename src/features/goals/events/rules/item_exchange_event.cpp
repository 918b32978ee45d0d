#include "features/goals/events/rules/item_exchange_event.h"

#include "app/clock/game_day.h"
#include "app/stored_data/stored_context.h"
#include "engine/errors.h"
#include "engine/text/format.h"
#include "master/look_up.h"
#include "master/queries/events.h"
#include "pmaster/event.pb.h"
#include "pmaster/item.pb.h"
#include "proto/enum_reward.pb.h"

namespace goals {
namespace {

using common::Exchange;
using engine::DateTime;
using Reset = proto::ExchangeResetType;

bool ShowsBadge(uint32_t eventId) {
  const auto row = master::EventExchangeMaster::FindById(eventId);
  return !row || row->badge_display() != 0;
}

}  // namespace

std::optional<DateTime> LastStockReset(uint32_t resetType, DateTime now) {
  switch (resetType) {
    case Reset::None:
      return std::nullopt;
    case Reset::Weekly:
      return app::GetLastDayOfWeek(now, engine::DayOfWeek::Monday, app::ChangeHour);
    case Reset::Monthly:
      return app::GetLastDayOfMonth(now, 1, app::ChangeHour);
    default:
      throw engine::ArgumentError(engine::Format("There is no stock reset type {0}.", resetType), "resetType");
  }
}

std::optional<DateTime> NextStockReset(uint32_t resetType, DateTime now) {
  const auto last = LastStockReset(resetType, now);
  if (!last) return std::nullopt;
  return last->AddDays(resetType == Reset::Weekly ? 7 : DateTime::DaysInMonth(last->Year(), last->Month()));
}

uint32_t StockResetType(uint32_t eventId) {
  const auto row = master::EventExchangeMaster::FindById(eventId);
  return row ? row->reset_type() : Reset::None;
}

ItemExchangeEventSystem::ItemExchangeEventSystem(const pmaster::Event& event)
    : IEventSystem(event), resetType(StockResetType(event.id())), showsBadge(ShowsBadge(event.id())) {}

std::vector<Exchange> ItemExchangeEventSystem::ExchangeList(DateTime now) const {
  std::vector<Exchange> open;
  std::ranges::copy_if(exchanges, std::back_inserter(open),
                       [now](const Exchange& each) { return master::IsInPeriod(each.Master(), now); });
  std::ranges::stable_partition(open, [](const Exchange& each) { return !each.HasReachedLimit(); });
  return open;
}

void ItemExchangeEventSystem::Update(const app::StoredContext& stored, DateTime now) {
  const auto reset = LastStockReset(resetType, now);
  if (exchanges.empty() || reset != lastReset) {
    lastReset = reset;
    exchanges = Exchange::FindAllByEventId(stored, Id(), reset);
    std::ranges::stable_sort(exchanges, {}, [](const Exchange& each) { return each.Master().display_priority(); });
  }
  badgeStatus = showsBadge && IsOpen(now) && std::ranges::any_of(exchanges, [now](const Exchange& each) {
                  return each.IsExchangeable() && master::IsInPeriod(each.Master(), now);
                });
}

}  // namespace goals
