#include "world/request.h"

#include <algorithm>

#include "app/clock/app_date_time.h"
#include "streaming/notify.pb.h"
#include "world/delta.h"
#include "world/refusal.h"

namespace world {
namespace {

Records& StoredPlayer(Database& database, uint64_t id) {
  if (Records* const player = database.FindPlayer(id)) return *player;
  throw Refusal("there is no player " + std::to_string(id), net::ApiErrorCode::NoneFriendRequestTargetError);
}

}  // namespace

Records& Request::RecordsOf(uint64_t playerId) {
  return players.try_emplace(playerId, StoredPlayer(context.database, playerId)).first->second;
}

Records& Request::SharedRecords() {
  if (!shared) shared = context.database.Shared();
  return *shared;
}

const proto::StoredData& Request::DataOf(uint64_t playerId) {
  if (const auto changed = players.find(playerId); changed != players.end())
    return changed->second.Read<proto::StoredData>();
  return StoredPlayer(context.database, playerId).Read<proto::StoredData>();
}

void Request::Notify(uint64_t playerId, const LumoNotify::NotifyEvent& event) {
  if (context.notify) notices.push_back([notify = context.notify, playerId, event] { notify(playerId, event); });
}

// An id consists of the player, the generation of their data and a count within the request. So later ids are larger,
// and no counter has to be saved.
uint64_t Request::NewId() {
  constexpr uint64_t kPerRequest = 10'000, kGenerations = 10'000'000;
  Require(++newIds < kPerRequest, "too many new things in one request");
  if (PlayerId() != 0) return (PlayerId() * kGenerations + Data().generation()) * kPerRequest + newIds;
  // Edits of the shared records alone have no generation. The time in seconds takes its place; it repeats after 115
  // days. Several edits in one second go on counting.
  uint64_t& last = context.database.lastIdOfWorld;
  return last = std::max(last, static_cast<uint64_t>(context.unixNow) % kGenerations * kPerRequest) + 1;
}

engine::DateTime Request::Now() const { return app::AppDateTime::FromUnixTime(context.unixNow); }

std::string Request::Date(int64_t secondsFromNow) const {
  return app::AppDateTime::GetUtcHexText(app::AppDateTime::FromUnixTime(context.unixNow + secondsFromNow));
}

void Request::Commit(Database::IfUnsaved then) {
  Database::Changes changes{.deletedPlayer = deletedPlayer, .heir = heirOfDeleted};
  for (auto& [id, player] : players)
    if (Finish(id, player)) changes.players[id] = std::move(player);
  if (shared && *shared != context.database.Shared()) changes.shared = std::move(shared);
  players.clear();
  shared.reset();
  context.database.Store(std::move(changes), then);
  for (const auto& notify : notices) notify();
}

// Raises the generation of a changed player. Returns whether they have changed.
bool Request::Finish(uint64_t id, Records& player) {
  const bool usedIds = id == PlayerId() && newIds > 0;
  if (!usedIds && player == *context.database.FindPlayer(id)) return false;
  auto& data = player.Get<proto::StoredData>();
  FillPlayerIds(data, id);
  data.set_generation(data.generation() + 1);
  return true;
}

}  // namespace world
