// The war server's socket, and the wars behind it: one for each battle field that is fought for, and one for each
// practice battle. A war begins with its first connection and continues to its end, even without players.

#pragma once

#include <list>
#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "features/gvg/war/rules/enums.h"
#include "realtime/server/web_socket_host.h"
#include "world/war/war_rules.h"

namespace master {
class MasterData;
}
namespace realtime {
class RealtimeServer;
}

namespace world {

class WarHost {
 public:
  explicit WarHost(std::shared_ptr<const master::MasterData> tables);
  ~WarHost();
  // Running wars keep using the rows of the former tables.
  void UseTables(std::shared_ptr<const master::MasterData> latest) { tables = std::move(latest); }

  std::string Address() const { return "ws://" + socket.Address(); }
  // Takes all fixed steps that are due.
  void Step(int64_t milliseconds, int64_t unixNow);
  // Plays all wars that have begun to their end at once, before the world closes: their guilds would get no result.
  void Finish();

  // Tells whether the chat channel belongs to a war in which the player fights.
  bool MayChat(uint64_t playerId, const std::string& channel) const;

  // ---- for the latest war, as in WarRules
  void Meet(int attackerNo, int enemyNo);
  void Defeat(int playerNo);
  void End(gvg::eWarEndReason reason, gvg::eTeam winner);

  // Returns the battle of a war that is fought in that realtime room. Null if there is none, or it is over.
  WarFight* FindFight(const std::string& room);
  // Whether that realtime room isn't one for the battles of a war, or the player may enter it: see WarFight.
  bool AdmitsToBattle(uint64_t playerId, const std::string& room);
  // Brings the scripted players into the battles that are played, and closes the wars that nobody needs any more.
  void StepBattles(realtime::RealtimeServer& rooms);

  // ---- settings for new wars
  // Returns the player of a session; 0 for an invalid session.
  std::function<uint64_t(const std::string& session)> playerOf = [](auto&) { return 0; };
  // `termsAt` returns the war that a player can join on a battle field, if any. `onEnd` receives the result of a war
  // between guilds.
  std::function<std::optional<WarTerms>(uint64_t playerId, uint32_t battleFieldId)> termsAt;
  std::function<void(const WarRules& rules, const gvg::from_server::WarEnd& end)> onEnd;
  WarRecords records;
  int botCount = 6;
  int battleSeconds = 8;  // as in WarRules

 private:
  struct HostedWar;

  void Admit(realtime::WebSocketHost::Arrival client, const std::string& firstFrame, int64_t milliseconds,
             int64_t unixNow);
  HostedWar& Open(uint32_t battleFieldId, WarTerms terms, int64_t milliseconds, int64_t unixNow);

  std::shared_ptr<const master::MasterData> tables;
  realtime::WebSocketHost socket{0};
  std::vector<realtime::WebSocketHost::Arrival> arrivals;  // have sent no frame yet
  std::list<HostedWar> wars;
};

}  // namespace world
