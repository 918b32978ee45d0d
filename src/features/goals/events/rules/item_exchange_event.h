// An event's exchange: what it offers, and when its stock is filled up again.

#pragma once

#include "features/common/rewards/rules/exchange.h"
#include "features/goals/events/rules/event_system.h"

namespace goals {

// The latest moment, at or before `now`, at which the stock was filled up, and the next one. None for an event that
// never does so. Throws ArgumentError for a `reset_type` that isn't a proto::ExchangeResetType.
std::optional<engine::DateTime> LastStockReset(uint32_t resetType, engine::DateTime now);
std::optional<engine::DateTime> NextStockReset(uint32_t resetType, engine::DateTime now);
// The reset type of an event.
uint32_t StockResetType(uint32_t eventId);

class ItemExchangeEventSystem : public IEventSystem {
 public:
  explicit ItemExchangeEventSystem(const pmaster::Event& event);

  uint32_t ResetType() const { return resetType; }
  // Those that are open. What is sold out comes last.
  std::vector<common::Exchange> ExchangeList(engine::DateTime now) const;

  void Update(const app::StoredContext& stored, engine::DateTime now) override;

 private:
  const uint32_t resetType;
  const bool showsBadge;
  std::optional<engine::DateTime> lastReset;
  std::vector<common::Exchange> exchanges;  // all of the event, by priority
};

}  // namespace goals
