// An event's exchange: its offers, and the times when their stock is reset.

#pragma once

#include "features/common/rewards/rules/exchange.h"
#include "features/goals/events/rules/event_system.h"

namespace goals {

// Return the last reset of the stock, at or before `now`, and the next one. None for events without resets. Throw
// ArgumentError if `resetType` isn't a proto::ExchangeResetType.
std::optional<engine::DateTime> LastStockReset(uint32_t resetType, engine::DateTime now);
std::optional<engine::DateTime> NextStockReset(uint32_t resetType, engine::DateTime now);
// Returns the reset type of an event.
uint32_t StockResetType(uint32_t eventId);

class ItemExchangeEventSystem : public IEventSystem {
 public:
  explicit ItemExchangeEventSystem(const pmaster::Event& event);

  uint32_t ResetType() const { return resetType; }
  // Returns the open exchanges, with sold-out ones last.
  std::vector<common::Exchange> ExchangeList(engine::DateTime now) const;

  void Update(const app::StoredContext& stored, engine::DateTime now) override;

 private:
  const uint32_t resetType;
  const bool showsBadge;
  std::optional<engine::DateTime> lastReset;
  std::vector<common::Exchange> exchanges;  // all exchanges of the event, sorted by priority
};

}  // namespace goals
