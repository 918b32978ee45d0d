// The world's battle server: what all its referees share, and how a test steers them. See docs/world.md.

#pragma once

#include <functional>
#include <map>
#include <memory>

#include "realtime/messages/gvg_entry_request.h"
#include "world/referee/fight.h"
#include "world/referee/raids.h"

namespace realtime {
class RealtimeServer;
}

namespace world {

class Api;
class Lineup;
class Request;
struct Battle;

class Battles {
 public:
  Battles(Api& api, std::function<int64_t()> unixNow, uint64_t seed)
      : api(api), unixNow(std::move(unixNow)), random(seed) {}

  void Serve(realtime::RealtimeServer& rooms);

  // ---- for tests. Orders wait until a wave is running, so they may be given before the entry. Between players,
  // the attacked ones are the enemies.

  void ForceWin() { orders.winsEveryWave = true; }  // from now on, enemies fall as soon as their wave starts
  void WinWave() { orders.winsWave = true; }
  void ForceLoss() { orders.loses = true; }     // all allies fall, once; they may continue if the stage allows it
  void AddGuest() { orders.addsGuest = true; }  // a copy of the first player's deck joins midway, played by the referee
  // Sends any event to the players once the battle has been fought for that long.
  void Script(float seconds, realtime::EvCode code, realtime::Content content) {
    orders.script.emplace(seconds, std::pair(code, std::move(content)));
  }
  void HangUp(uint64_t playerId);  // cuts the realtime connection; the player may resume

  // The battle that began last, also after its end; null before the first.
  const Fight* LastFight() const { return lastFight.get(); }

  bool isFrozen = false;       // nobody does what a player hasn't ordered
  bool ignoresEvents = false;  // the referees hear nothing
  // Seconds in which the fallen may choose to continue. Long enough to read, and to agree to the price.
  float continueOffer = 120;

  // ---- for the parties and the guild war around a battle

  // Of the party whose room this is.
  std::function<bool(uint64_t playerId, const std::string& room)> isPartyLeader = [](auto&&...) { return false; };
  // By the service, with strangers.
  std::function<bool(uint64_t playerId)> isMatched = [](auto) { return false; };

  // When it begins, every second, and with whether its attackers won at its end.
  std::function<void(const std::string& room, std::optional<bool> attackersWin, const Fight& fight)> onWarBattle =
      [](auto&&...) {};
  // The share of their health that earlier battles have left its monsters.
  std::function<float(const std::string& room)> monstersOfWar = [](auto&) { return 1.f; };

  // What the war knows of a player's battle in that room. None outside the battles of a running war.
  std::function<std::optional<messages::GvgEntryRequest>(uint64_t playerId, const std::string& room)> warEntryOf =
      [](auto&&...) { return std::nullopt; };
  std::function<std::optional<messages::GvgIntrudeRequest>(uint64_t playerId, const std::string& room)> warIntrusionOf =
      [](auto&&...) { return std::nullopt; };
  std::function<bool(const std::string& room)> isWarOn = [](auto&) { return false; };
  // The skill of a cheer or shot that the war has sent into the battle for that side; none if there is no other left.
  std::function<std::optional<uint32_t>(const std::string& room, bool isForRed)> takeWarSupport = [](auto&&...) {
    return std::nullopt;
  };

  // ---- for the referees

  // Against the stage's waves, or in their place against others.
  std::shared_ptr<Fight> NewFight(uint32_t stageId, const std::vector<uint32_t>& waveIds = {});
  // A Refusal reaches the caller, and then nothing has changed.
  void Edit(uint64_t playerId, const std::function<void(Request&)>& edit);
  // The same when a battle is over, for those who haven't deleted their data meanwhile. What fails for one player is
  // logged, and costs the others nothing.
  void Settle(uint64_t playerId, const std::function<void(Request&)>& edit);
  // As it fights on that stage.
  FightingDeck DeckOf(uint64_t playerId, int16_t deckId, const pmaster::Stage& stage);
  // Null when it's over. Stays where it is.
  Raid* FindRaid(Request& request, uint32_t raidId);
  void EndEscapedRaids();  // whose time has passed
  messages::RaidStatsResponse RaidStats(uint64_t playerId, uint32_t raidId);
  int64_t UnixNow() const { return unixNow(); }
  void FollowOrders(Battle& battle, Lineup& lineup);
  // For what was due earlier: while `work` runs, it is that time.
  void At(int64_t unixTime, const std::function<void()>& work);

  struct {
    bool winsEveryWave = false;
    bool winsWave = false;
    bool loses = false;
    bool addsGuest = false;
    std::multimap<float, std::pair<realtime::EvCode, realtime::Content>> script;
  } orders;

 private:
  bool TakePotion(uint64_t playerId, uint32_t itemId);

  Api& api;
  std::function<int64_t()> unixNow;
  engine::Random random;
  realtime::RealtimeServer* server = nullptr;
  std::shared_ptr<const Fight> lastFight;
  std::map<uint32_t, Raid> raids;  // those that somebody has looked at
  int64_t raidsCheckedAt = 0;
};

}  // namespace world
