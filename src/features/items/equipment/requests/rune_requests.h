// Requests for a single rune slot. The API takes all seven slots at once; the blacksmith's other requests are
// net::EquipmentApi's own.

#pragma once

#include "net/call.h"

namespace proto {
class Nocontent;
}  // namespace proto

namespace items {

// Both throw ArgumentOutOfRange for a slot outside 0 to 6.
net::Call<proto::Nocontent> RuneAttachAPI(uint64_t equipmentId, uint64_t runeId, int slot);
net::Call<proto::Nocontent> RuneDetachAPI(uint64_t equipmentId, int slot);

}  // namespace items
