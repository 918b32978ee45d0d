// The local world: the client's stand-in server, for `./run` and for journey tests. See docs/world.md.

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
    std::filesystem::path saves;  // empty: progress is kept in memory only
    uint16_t port = 0;            // 0: any free one
    uint64_t seed = 1;
    int64_t secondsLater = 0;      // than the machine's clock
    bool followsCalendar = false;  // Events begin and end with the date. If not, each is in its fourth day, for tests.
    // More rows, bots and belongings of the sample player, for tests: data/world/plenty.
    std::filesystem::path additions;
  };

  explicit GameWorld(const Settings& settings);
  ~GameWorld();

  // "http://localhost:PORT"
  std::string Address() const;

  // The world's frame: runs the handlers of waiting requests and the realtime services. Main thread only, like the
  // rules that handlers call.
  void Step(int64_t milliseconds);

  // New accounts get no sample player, so their clients begin the first play.
  void StartWithoutPlayers();

  // Bots answer only from then on: in parties, and to whoever asks for their friendship.
  void WakeBots();
  proto::PlayerSummaryList Bots();

  // For maintenance: whoever is online is told, and all requests are refused until it ends.
  void SetMaintenance(bool isUnderWay);

  // Edits a player as a request of theirs would: wholly, or not at all if it throws.
  void Edit(uint64_t playerId, const std::function<void(Request&)>& edit);

  int64_t UnixNow() const;
  // The clock runs on from there. The client follows with its next reply.
  void SetUnixNow(int64_t seconds);

  // ---- for tests

  // A player's records, to read or edit; the client hears of an edit with its next reply. Before the first login it is
  // the player that new accounts get.
  Records& Player(uint64_t id = Database::kFirstAccount);
  Records& AddPlayer(uint64_t id);  // a copy of the first player
  // For a client of the test's own that acts as that player.
  std::string OpenSession(uint64_t id);
  Records& Shared();
  // Scripts and forced results: world/referee/battles.h.
  world::Battles& Battles();
  WarHost& Wars();  // world/war/war_host.h

  PartyServices& Parties();  // in world/party/party_services.h
  ChatHost& Chat();          // in world/chat/chat_host.h

  // The server itself, to see its calls …
  loopback::HttpHost& Server();
  // … and what a path gets instead of its usual answer; none leaves a call as it is. Runs on the server's threads. ""
  // stands for all paths that nothing else was said about.
  //   world.ChangeAnswers("/field/top", [](const auto& call) -> std::optional<loopback::HttpAnswer> {
  //     if (call.number == 3) return world::GameWorld::Refuses("level: 4");
  //     return std::nullopt;
  //   });
  using Change = std::function<std::optional<loopback::HttpAnswer>(const loopback::HttpCall&)>;
  void ChangeAnswers(const std::string& path, Change change);
  static loopback::HttpAnswer Refuses(const std::string& error);  // a pcommon.Error as text

  // Clients that start now get master data which they understand only in part: world/spoiled_tables.h.
  void SpoilTables(uint64_t seed);
  void SpoilColumns(const std::vector<std::string>& tables);

 private:
  void ChangeTables(const std::function<void(google::protobuf::Message&)>& spoil);

  struct State;
  std::unique_ptr<State> state;
};

}  // namespace world
