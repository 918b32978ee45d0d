// The war server's socket, and the wars behind it: one for each battle field that is fought for, and one for each
// practice battle. A war begins with its first connection and is fought to its end, also when everybody has left it.

#pragma once

#include <list>
#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "features/gvg/war/rules/enums.h"
#include "realtime/messages/gvg_entry_request.h"
#include "realtime/server/web_socket_host.h"
#include "world/war/war_room.h"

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
  // From now on; running wars go on with rows of the earlier ones.
  void UseTables(std::shared_ptr<const master::MasterData> latest) { tables = std::move(latest); }

  std::string Address() const { return "ws://localhost:" + std::to_string(socket.Port()); }
  // Takes the fixed steps that are due at this time of the world.
  void Step(int64_t milliseconds, int64_t unixNow);

  // Whether the channel is that of a war in which the player fights.
  bool MayChat(uint64_t playerId, const std::string& channel) const;

  // ---- of the war that began last
  // As in WarRoom.
  void Meet(int attackerNo, int enemyNo);
  void Defeat(int playerNo);
  void End(gvg::eWarEndReason reason, gvg::eTeam winner);

  // As in WarRoom. Rooms of no war's battle are ignored.
  void OnBattle(const std::string& room, std::optional<bool> attackersWin, const WarLives& lives);
  float MonstersIn(const std::string& room) const;
  std::optional<uint32_t> TakeSupport(const std::string& room, gvg::eTeam side);
  // As in war_entries.h.
  std::optional<realtime::messages::GvgEntryRequest> EntryOf(uint64_t playerId, const std::string& room) const;
  std::optional<realtime::messages::GvgIntrudeRequest> IntrusionOf(uint64_t playerId, const std::string& room) const;
  bool IsOn(const std::string& room) const;  // whether the war of that battle goes on
  // Whether that realtime room isn't one for the battles of a war, or the player may enter it: see war_entries.h.
  bool AdmitsToBattle(uint64_t playerId, const std::string& room, bool hasBegun) const;
  // Brings the scripted players into the battles that are played.
  void StepGuests(realtime::RealtimeServer& rooms);

  // ---- of the next war
  // Whose session it is; 0: nobody's.
  std::function<uint64_t(const std::string& session)> playerOf = [](auto&) { return 0; };
  // What a player comes to, if there is a war for them, and how it ended.
  std::function<std::optional<WarTerms>(uint64_t playerId, uint32_t battleFieldId)> termsAt;
  std::function<void(const WarRoom& room, const gvg::from_server::WarEnd& end)> onEnd;
  // As in WarRoom.
  std::function<bool(uint64_t playerId)> maySurrender;
  WarRoom::Pay pay;
  std::function<uint64_t(uint64_t playerId)> guildOf;
  std::function<std::string(uint64_t playerId)> nameOf;
  int botCount = 6;
  int battleSeconds = 8;  // as in WarRoom

 private:
  struct HostedWar;

  void Admit(realtime::WebSocketHost::Arrival client, const std::string& firstFrame, int64_t milliseconds,
             int64_t unixNow);
  HostedWar& Open(uint32_t battleFieldId, WarTerms terms, int64_t milliseconds, int64_t unixNow);

  std::shared_ptr<const master::MasterData> tables;
  realtime::WebSocketHost socket{0};
  std::vector<realtime::WebSocketHost::Arrival> arrivals;  // have yet to say where they want to go
  std::list<HostedWar> wars;
  uint32_t lastNumber = 0;
};

}  // namespace world
