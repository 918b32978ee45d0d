// One battle of a war, from its start to its end.
//
// It starts when a player attacks, and waits for those who start it: the attacker, and in a duel also the attacked
// player. Once they have entered its realtime room it begins: the battle server plays it (WarBattle) and reports to it,
// first at once and at last with the result. Before, the battle is void if one of them leaves or doesn't come in time,
// or if another battle takes its building. A player who makes a duel with another player void can't attack for half a
// minute. A battle among bots is won by the larger side after a while. If a player joins it, it gets a room and waits
// for that player.

#pragma once

#include <optional>
#include <set>
#include <vector>

#include "features/gvg/war/rules/war.h"
#include "realtime/messages/gvg_entry_request.h"
#include "world/war/war_terms.h"

namespace realtime {
struct Room;
}

namespace world {

class WarRules;

class WarFight {
 public:
  // The battle is in the model already, and waits for that long.
  WarFight(WarRules& rules, gvg::War& war, int battleId, int seconds);

  const gvg::Battle& Battle() const { return *battle; }  // as the model has it
  bool IsOver() const { return phase == Phase::Over; }
  bool IsStarter(const gvg::Player& player) const;

  // ---- for the battle server, which takes all its facts from here, none from the clients

  // Whether the player may enter the realtime room. Players who join the battle wait until it has begun there, or until
  // its bots expect them.
  bool Admits(uint64_t playerId) const;
  // Whether all who start the battle are in its realtime room, so that nobody is beaten before their client is there.
  bool MayBegin(const realtime::Room& room) const;
  void NoteArrivals(const realtime::Room& room);      // in each step
  realtime::messages::GvgEntryRequest Entry() const;  // how it begins
  // Null if the player isn't in this battle, or not any more.
  gvg::ConstPlayerPtr Find(uint64_t playerId) const;
  realtime::messages::GvgIntrudeRequest Intrusion(const gvg::Player& player) const;  // how the player joins it
  bool IsWarOn() const { return war.state != gvg::eWarState::WarIsOver; }
  // The share of their health with which the monsters start, as earlier battles may have hurt them.
  float MonstersLeft() const;
  // Returns the skill of the next cheer or artillery shot for a side, each of them once.
  std::optional<uint32_t> TakeSupport(gvg::eTeam side);
  void Report(const WarLives& lives);  // once a second
  void End(bool attackersWin, const WarLives& lives);

  // ---- for the war

  void AddSupport(gvg::eTeam side, uint32_t skillId) { supports.push_back({side, skillId}); }  // 0: an artillery shot
  void ExpectPlayers();  // a player is about to join the bots
  bool IsFought() const { return phase == Phase::Fought; }
  void Step();  // once a second
  // The player can't enter, retreats or has lost the connection. That is a defeat once the battle has begun with them,
  // even if companions fight on, and free before.
  void Leave(const gvg::Player& player);
  void Decide(bool attackersWin);  // without the battle server
  void CancelIfLate();             // its building has fallen or changed hands

 private:
  enum class Phase {
    Waiting,  // for those who start it
    Joined,   // its bots wait for the player who joins them
    Fought,   // on the battle server
    Over,
  };

  bool IsAhead() const { return phase == Phase::Waiting || phase == Phase::Joined; }
  bool IsBot(int playerNo) const;
  bool IsBetweenPlayers() const;  // a duel without bots
  bool IsTooLate() const;
  std::vector<int> Starters() const;
  void NoteFighters(const WarLives& lives);
  void GiveUp(const gvg::Player& player);
  void HoldBackAbsent();
  void Cancel(int32_t message);  // a WarMessage that tells its players why
  void Settle(bool attackersWin, const WarLives& lives);

  WarRules& rules;
  gvg::War& war;
  const gvg::BattlePtr battle;
  const int patience;  // in frames, as the next
  int deadline;        // for the battle to begin
  const int revives;   // `reviveCount` of the building at the start
  Phase phase = Phase::Waiting;
  bool wasTooLate = false;  // when it ended, another battle had decided about its building
  std::set<int> fighters;   // numbers of the players who have entered it
  std::vector<int> absent;  // numbers of those who start it, but aren't ready in its room
  struct Support {
    gvg::eTeam side;
    uint32_t skillId;
  };
  std::vector<Support> supports;  // not taken yet
};

}  // namespace world
