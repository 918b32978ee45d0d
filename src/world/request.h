// A request with the records of its player and of all others. A handler edits copies, which are stored when it returns
// and dropped when it throws.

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

// Sends a notice to a player, if their client runs.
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

  // The player's stored data, with whole tables in `list`. The reply tells the client what has changed.
  proto::StoredData& Data() { return Private<proto::StoredData>(); }
  puser::Player& Player() { return *Data().mutable_player(); }
  // A record of any type that is saved with the player but isn't part of the stored data: presents, friends.
  template <class T>
  T& Private() {
    return RecordsOf(PlayerId()).Get<T>();
  }
  // A record of any type that all players share, such as the guilds.
  template <class T>
  T& Shared() {
    return SharedRecords().Get<T>();
  }
  Records& SharedRecords();
  // The records of any player; an unknown id refuses the request. Other players' clients get a change with their next
  // reply.
  Records& RecordsOf(uint64_t playerId);
  // The stored data of any player to read, which copies nothing.
  const proto::StoredData& DataOf(uint64_t playerId);

  // The account then belongs to the installation `heir`, or stays with its own.
  void DeletePlayer(uint64_t playerId, const std::string& heir = "") {
    deletedPlayer = playerId;
    heirOfDeleted = heir;
  }

  // Sends a notice once the request has succeeded.
  void Notify(uint64_t playerId, const LumoNotify::NotifyEvent& event);

  uint64_t NewId();  // unique in this world
  engine::Random& Random() { return context.random; }
  engine::DateTime Now() const;                        // for the client's rules
  std::string Date(int64_t secondsFromNow = 0) const;  // in the format of records

  // Makes the reply carry all stored data instead of the changes.
  void SendEverything() { sendsEverything = true; }
  bool SendsEverything() const { return sendsEverything; }

  // Gives access to accounts, sessions and all players. A refusal doesn't undo changes that are made there.
  const Context& World() const { return context; }
  // Stores the changes. The world calls it after the handler.
  void Commit(Database::IfUnsaved then);

 private:
  bool Finish(uint64_t id, Records& player);

  const Context context;
  std::map<uint64_t, Records> players;
  std::optional<Records> shared;
  uint64_t deletedPlayer = 0;
  std::string heirOfDeleted;
  std::vector<std::function<void()>> notices;
  uint64_t newIds = 0;
  bool sendsEverything = false;
};

}  // namespace world
