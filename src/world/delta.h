// Turns two states of a player's stored data into what a reply carries. The world keeps each table whole in its `list`.

#pragma once

#include <cstdint>

namespace proto {
class StoredData;
}

namespace world {

// Changed records, and the `add` and `del` of changed tables.
proto::StoredData Delta(const proto::StoredData& before, const proto::StoredData& after);
// Every record and every table, for a client that has missed replies. An empty `list` clears nothing, so the keys that
// were removed since `before`, the last state that it had, are in `del` too.
proto::StoredData Snapshot(const proto::StoredData& before, const proto::StoredData& after);

// Sets every `player_id` that is 0, so that neither sample files nor handlers need to.
void FillPlayerIds(proto::StoredData& data, uint64_t playerId);

}  // namespace world
