// The local world: a server for the client within one process, for `./run` and for journey tests. See docs/world.md.

#pragma once

#include <cstdint>
#include <filesystem>
#include <functional>
#include <memory>
#include <string>

#include "loopback/http_host.h"
#include "proto/player.pb.h"
#include "world/database.h"

namespace world {

class Battles;
class ChatHost;
class PartyServices;
class Request;
class WarHost;

class GameWorld {
 public:
  struct Settings {
    std::filesystem::path folder = "data/world";
    std::filesystem::path saves;  // if empty, progress is kept in memory only
    uint16_t port = 0;            // 0 takes any free one
    uint64_t seed = 1;
    int64_t secondsLater = 0;  // how far the world's clock is ahead of the machine's
    // Hours ahead of UTC, where a new game begins. A saved one keeps its own: world/time_zone.h.
    double timeZone = 9;
    // If set, events begin and end with the date. Otherwise each event is in its fourth day, for tests.
    bool followsCalendar = false;
    // A folder with more rows, bots and belongings of the sample player: data/world/seasoned for ./run, and
    // data/world/plenty for tests.
    std::filesystem::path additions;
  };

  explicit GameWorld(const Settings& settings);
  ~GameWorld();

  // "http://127.0.0.1:PORT"
  std::string Address() const;

  // Answers the waiting requests and steps the realtime services. Call it often, on the main thread only.
  void Step(int64_t milliseconds);

  // Brings wars and conversations that players have left to their end. Call it before the world closes, as both would
  // be lost with it.
  void Finish();

  // From now on new accounts get no sample player, so their clients begin the first play.
  void StartWithoutPlayers();

  // From now on bots join parties and answer requests for friendship or for a place in their guild.
  void WakeBots();
  proto::PlayerSummaryList Bots();

  // During maintenance all requests are refused. Players who are online are told when it begins.
  void SetMaintenance(bool isUnderWay);

  // Edits a player as a request of theirs would. If `edit` throws, nothing has changed.
  void Edit(uint64_t playerId, const std::function<void(Request&)>& edit);

  int64_t UnixNow() const;
  // Sets the world's clock, which runs on from there. The client's clock follows with its next reply.
  void SetUnixNow(int64_t seconds);

  // ---- for tests

  // Returns a player's records, to read or edit. The client gets an edit with its next reply. Before the first login
  // the records are those that new accounts get.
  Records& Player(uint64_t id = Database::kFirstAccount);
  Records& AddPlayer(uint64_t id);  // as a copy of the first player
  // Returns a session token, for requests that a test sends as that player.
  std::string OpenSession(uint64_t id);
  Records& Shared();
  world::Battles& Battles();  // in world/referee/battles.h: forces results and scripts events
  WarHost& Wars();            // in world/war/war_host.h
  PartyServices& Parties();   // in world/party/party_services.h
  ChatHost& Chat();           // in world/chat/chat_host.h

  // The HTTP server, which keeps all calls.
  loopback::HttpHost& Server();
  // Replaces the answers to a path, or with "" those to all other paths. A call for which `change` returns nothing gets
  // its usual answer. `change` runs on the server's threads.
  //   world.ChangeAnswers("/field/top", [](const auto& call) -> std::optional<loopback::HttpAnswer> {
  //     if (call.number == 3) return world::GameWorld::Refuses("level: 4");
  //     return std::nullopt;
  //   });
  using Change = std::function<std::optional<loopback::HttpAnswer>(const loopback::HttpCall&)>;
  void ChangeAnswers(const std::string& path, Change change);
  static loopback::HttpAnswer Refuses(const std::string& error);  // a pcommon.Error as text

  // Clients that start from now on get master data that they can use only in part: world/spoiled_tables.h.
  void SpoilTables(uint64_t seed);
  void SpoilColumns(const std::vector<std::string>& tables);

 private:
  void ChangeTables(const std::function<void(google::protobuf::Message&)>& spoil);

  struct State;
  std::unique_ptr<State> state;
};

}  // namespace world
