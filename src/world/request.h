// One request as its handler sees it. Everything it hands out for writing is a copy: kept when the handler returns,
// dropped when it throws.

#pragma once

#include <functional>
#include <map>
#include <optional>
#include <vector>

#include "engine/values/date_time.h"
#include "proto/stored_data.pb.h"
#include "world/database.h"
#include "world/form.h"
#include "world/records.h"

namespace engine {
class Random;
}
namespace LumoNotify {
class NotifyEvent;
}
namespace pmaster {
class Version;
}

namespace world {

// Tells a player who is connected.
using Notifier = std::function<void(uint64_t playerId, const LumoNotify::NotifyEvent&)>;

class Request : public Form {
 public:
  struct Context {
    Database& database;
    engine::Random& random;
    const pmaster::Version& version;
    const Notifier& notify;
    int64_t unixNow;
    uint64_t playerId;  // 0 without a session
    uint64_t pathId;
  };

  Request(Form form, const Context& context) : Form(std::move(form)), context(context) {}

  uint64_t PlayerId() const { return context.playerId; }
  uint64_t PathId() const { return context.pathId; }  // the number that ends "/player/detail/8"

  // The stored data; tables are whole in their `list`. The client is told what changed.
  proto::StoredData& Data() { return Private<proto::StoredData>(); }
  puser::Player& Player() { return *Data().mutable_player(); }
  // A record of any type that is saved with the player but never sent: presents, friends.
  template <class T>
  T& Private() {
    return RecordsOf(PlayerId()).Get<T>();
  }
  // A record of any type that all players share: guilds, boards.
  template <class T>
  T& Shared() {
    return SharedRecords().Get<T>();
  }
  Records& SharedRecords();
  // Any player; one who doesn't exist refuses the request. Others hear of a change with their next reply.
  Records& RecordsOf(uint64_t playerId);
  // The same to read only, which is faster where many are looked at.
  const proto::StoredData& DataOf(uint64_t playerId);

  void DeletePlayer(uint64_t playerId) { deletedPlayer = playerId; }

  // Once the request has been accepted.
  void Notify(uint64_t playerId, const LumoNotify::NotifyEvent& event);

  uint64_t NewId();  // unique in this world
  engine::Random& Random() { return context.random; }
  engine::DateTime Now() const;                        // as the client's rules take it
  std::string Date(int64_t secondsFromNow = 0) const;  // as records hold it

  // The reply carries all stored data instead of the changes.
  void SendEverything() { sendsEverything = true; }
  bool SendsEverything() const { return sendsEverything; }

  // For accounts and sessions, and for reading all players. Changes made there are not undone by a refusal.
  const Context& World() const { return context; }
  // Called by the world after the handler.
  void Commit(Database::IfUnsaved then);

 private:
  bool Finish(uint64_t id, Records& player);

  const Context context;
  std::map<uint64_t, Records> players;
  std::optional<Records> shared;
  uint64_t deletedPlayer = 0;
  std::vector<std::function<void()>> notices;
  uint64_t newIds = 0;
  bool sendsEverything = false;
};

}  // namespace world
