// The server of one war: its connections and bots around a WarRules.

#pragma once

#include <list>
#include <memory>

#include "realtime/service/link.h"
#include "world/war/war_bot.h"
#include "world/war/war_rules.h"

namespace world {

class WarServer {
 public:
  WarServer(uint32_t battleFieldId, engine::DateTime start, int botCount, const WarTerms& terms = {});

  // Parses a connection's first frame. None if it isn't a SetId frame.
  static std::optional<gvg::to_server::SetId> Introduction(std::string_view firstFrame);
  // `playerId` is the player of the connection's session, and `firstFrame` was received already.
  void Accept(std::unique_ptr<realtime::Link> link, uint64_t playerId, std::string_view firstFrame = {});
  // Closes the player's connection, because they have joined another war.
  void ForceOff(uint64_t playerId) { ForceOff(playerId, nullptr); }
  // Takes one fixed step of a fiftieth of a second.
  void Step();

  WarRules& Rules() { return rules; }
  const WarRules& Rules() const { return rules; }
  const std::vector<WarBot>& Bots() const { return bots; }

  const gvg::War& Model() const { return rules.Model(); }
  engine::DateTime Now() const { return now; }
  bool IsDeserted() const { return connections.empty(); }

 private:
  struct Connection {
    std::unique_ptr<realtime::Link> link;
    uint64_t playerId = 0;
    bool isIdentified = false;
    std::optional<int> playerNo;  // once it has joined
  };

  void Serve(Connection& connection);
  void Take(Connection& connection, std::string_view frame);
  void Handle(Connection& connection, std::string_view frame);
  void Identify(Connection& connection, const gvg::to_server::SetId& request);
  void Join(Connection& connection, const gvg::RoomJoinOp& request);
  void ForceOff(uint64_t playerId, const Connection* successor);
  void Send(const std::string& frame, const WarRules::Audience& isFor);

  engine::DateTime now;
  std::list<Connection> connections;
  WarRules rules;
  std::vector<WarBot> bots;
};

}  // namespace world
