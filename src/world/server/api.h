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

// This header holds the version of the client's master data in requests, and of the sent data in replies.
inline constexpr char kTablesHeader[] = "X-Kelpa-App-Version-Master";

// Returns a record as an HTTP answer. Its header has the world's time, by which the client sets its clock.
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

  // Replaces the master data for all requests that follow.
  void UseTables(std::shared_ptr<const master::MasterData> master, uint32_t version);

  // Never throws: a request that fails is logged and answered with an error.
  loopback::HttpAnswer Answer(const loopback::HttpCall& call, int64_t unixNow);

  // Returns the account whose session the call carries; 0 without a valid session.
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
  // The stored data that a player's client was sent last, and the latest state that it has confirmed.
  struct Told {
    std::shared_ptr<const proto::StoredData> latest = std::make_shared<proto::StoredData>(), confirmed = latest;
    bool isUnreadStale = false;  // the chat relay has changed the client's unread posts since
  };
  std::map<uint64_t, Told> told;
};

}  // namespace world
