// Compares two states of a player's stored data and makes the delta that a reply carries. The world keeps each table
// whole in its `list`.

#pragma once

#include <cstdint>

namespace proto {
class StoredData;
}

namespace world {

// Returns the changed records, and the `add` and `del` of changed tables.
proto::StoredData Delta(const proto::StoredData& before, const proto::StoredData& after);
// Returns all records and tables, for a client that has missed replies. An empty `list` doesn't clear the client's
// table, so `del` names the keys that were removed since `before`, the last state that the client had.
proto::StoredData Snapshot(const proto::StoredData& before, const proto::StoredData& after);

// Sets every `player_id` that is 0, so that sample files and handlers can leave it out.
void FillPlayerIds(proto::StoredData& data, uint64_t playerId);

}  // namespace world
