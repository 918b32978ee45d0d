// Answers the API's requests: finds the handler or answer file, checks the session, commits and fills in the delta.

#pragma once

#include <filesystem>
#include <map>
#include <memory>

#include "engine/random/random.h"
#include "loopback/http_host.h"
#include "pmaster/system.pb.h"
#include "world/routes.h"

namespace master {
class MasterData;
}

namespace world {

class Database;

// Which master data a client has, or is sent.
inline constexpr char kTablesHeader[] = "X-Kelpa-App-Version-Master";

// With the world's date, by which the client sets its clock.
loopback::HttpAnswer RecordAnswer(std::string body, int64_t unixNow, int status = 200);

class Api {
 public:
  struct Settings {
    Database& database;
    std::shared_ptr<const master::MasterData> master;
    pmaster::Version version;
    std::filesystem::path answers;
    uint64_t seed;
    Notifier notify = {};
  };

  explicit Api(Settings settings) : settings(std::move(settings)), random(this->settings.seed) {}

  // From now on; rows of the earlier ones may still be in use.
  void UseTables(std::shared_ptr<const master::MasterData> master, uint32_t version);

  // Never throws: whatever goes wrong is logged and refused.
  loopback::HttpAnswer Answer(const loopback::HttpCall& call, int64_t unixNow);

  // Whose session it is; 0: none.
  uint64_t AccountOf(const loopback::HttpCall& call, int64_t unixNow) const;

  // Edits a player outside any request, as a handler would. A Refusal reaches the caller, and then nothing has changed.
  void Edit(uint64_t playerId, int64_t unixNow, const std::function<void(Request&)>& edit);

 private:
  Route::Reply Dispatch(const loopback::HttpCall& call, int64_t unixNow);
  Route::Reply Run(const Route& route, const loopback::HttpCall& call, uint64_t pathId, int64_t unixNow);
  uint64_t Authenticate(const loopback::HttpCall& call, Needs needs, int64_t unixNow) const;
  std::string UnreadOf(uint64_t playerId) const;
  void AddStoredData(google::protobuf::Message& reply, const loopback::HttpCall& call, uint64_t playerId,
                     bool sendsEverything);

  Settings settings;
  engine::Random random;
  // What each player's client was last told, and the last of it that it has shown to have.
  struct Told {
    std::shared_ptr<const proto::StoredData> latest = std::make_shared<proto::StoredData>(), confirmed = latest;
    bool isUnreadStale = false;  // the relay has told of unread posts since
  };
  std::map<uint64_t, Told> told;
};

}  // namespace world
