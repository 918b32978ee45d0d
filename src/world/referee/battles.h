// The world's battle server: the services that all referees share, and the controls for tests. See docs/world.md.

#pragma once

#include <functional>
#include <map>
#include <memory>
#include <optional>

#include "world/referee/fight.h"
#include "world/referee/raids.h"

namespace realtime {
class RealtimeServer;
}

namespace world {

class Api;
class Lineup;
class Request;
class WarFight;
struct Battle;

class Battles {
 public:
  Battles(Api& api, std::function<int64_t()> unixNow, uint64_t seed)
      : api(api), unixNow(std::move(unixNow)), random(seed) {}

  void Serve(realtime::RealtimeServer& rooms);

  // ---- for tests: orders may be given before a battle, and take effect once a wave runs. In battles between players,
  // the defenders are the enemies.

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

  bool isFrozen = false;       // fighters only carry out players' orders
  bool ignoresEvents = false;  // referees get no events from clients
  // Seconds that players have to choose a continue after a defeat.
  float continueOffer = 120;

  // ---- for the parties and the guild war around a battle

  struct Party {
    uint64_t leaderId = 0;
    uint32_t stageId = 0;    // that the leader has chosen
    bool isMatched = false;  // put together by automatic matching
    std::vector<uint64_t> memberIds = {};
  };
  // Returns the party that uses the room, if any.
  std::function<std::optional<Party>(const std::string& room)> findParty = [](auto&) { return std::nullopt; };

  // Returns the battle of a war that is fought in the room. Null if there is none, or the war has ended it.
  // It stays valid while the room exists.
  std::function<WarFight*(const std::string& room)> findWarFight = [](auto&) { return nullptr; };

  // ---- for the referees

  // A fight against the stage's own waves, or against `waveIds` if there are any.
  std::shared_ptr<Fight> NewFight(uint32_t stageId, const std::vector<uint32_t>& waveIds = {});
  // Edits a player's records. After a Refusal, which reaches the caller, they are unchanged.
  void Edit(uint64_t playerId, const std::function<void(Request&)>& edit);
  // False for players who have deleted their data. Their clients may still be in the room.
  bool HasPlayer(uint64_t playerId);
  // Edits a player's records after a battle. Players who have deleted their data are skipped, and errors are logged, so
  // that the others are still paid.
  void Settle(uint64_t playerId, const std::function<void(Request&)>& edit);
  // The player's deck with its bonuses on that stage.
  FightingDeck DeckOf(uint64_t playerId, int16_t deckId, const pmaster::Stage& stage);
  // Null if the raid is over. The pointer stays valid.
  Raid* FindRaid(Request& request, uint32_t raidId);
  void EndEscapedRaids();  // raids whose time is up
  messages::RaidStatsResponse RaidStats(uint64_t playerId, uint32_t raidId);
  int64_t UnixNow() const { return unixNow(); }
  void FollowOrders(Battle& battle, Lineup& lineup);
  // Players who have won their last battle in semi-auto mode without an order, with its stage.
  std::map<uint64_t, uint32_t> unattended;
  // Runs `work` with the clock set to that earlier time.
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
  std::map<uint32_t, Raid> raids;  // loaded so far, by id
  int64_t raidsCheckedAt = 0;
};

}  // namespace world
