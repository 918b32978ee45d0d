/*
 * Sends the request that buys slots for a storage of the given kind, then reads the new capacity
 * from the stored data.
 */
#include "features/items/inventory/requests/extend_storage.h"

#include "app/stored_data/stored_context.h"
#include "net/api/player_api.h"
#include "proto/nocontent.pb.h"

namespace items {
namespace {

// The storage may be destroyed during the wait.
engine::Task<uint32_t> Extend(InventoryPossession::Kind kind, uint32_t steps) {
  // Indexed by the number of the kind, so the order must follow InventoryPossession::Kind.
  constexpr net::Call<proto::Nocontent> (*kRequests[])(uint32_t steps) = {
      net::PlayerApi::ExtendInventoryAsync, net::PlayerApi::ExtendCharacterAsync, net::PlayerApi::ExtendAccessoryAsync};
  co_await kRequests[static_cast<int>(kind)](steps);
  co_return InventoryPossession(app::StoredContext::Instance(), kind).Capacity();
}

}  // namespace

engine::Task<uint32_t> ExtendAsync(const InventoryPossession& storage, uint32_t steps) {
  return Extend(storage.GetKind(), steps);
}

}  // namespace items
