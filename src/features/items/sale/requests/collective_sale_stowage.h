// The basket of a collective sale.

#pragma once

#include "engine/rx/property.h"
#include "features/items/sale/rules/collective_sale_slot.h"
#include "net/call.h"

namespace proto {
class Nocontent;
}

namespace items {

class CollectiveSaleStowage {
 public:
  enum class Change { None, Added, Removed };

  explicit CollectiveSaleStowage(uint32_t limit) : limit(limit) {}

  // Removes a slot that is held already. A full basket takes no more.
  Change Toggle(const CollectiveSaleSlot& slot);
  void Replace(CollectiveSaleSlots next);  // as many as fit

  uint32_t Limit() const { return limit; }
  const CollectiveSaleSlots& Slots() const { return slots; }
  bool Holds(const CollectiveSaleSlot& slot) const;
  uint64_t TotalPrice() const;
  rx::Observable<rx::Unit> ObserveSlotsChanged() const { return changed; }  // at once too

  net::Call<proto::Nocontent> SellAsync() const;

 private:
  const uint32_t limit;
  CollectiveSaleSlots slots;
  rx::ReactiveProperty<rx::Unit> changed;
};

}  // namespace items
