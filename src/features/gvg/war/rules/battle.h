// A battle on the war field. It is fought in a realtime room; the model knows its players and its target.

#pragma once

#include <array>
#include <map>
#include <string>
#include <vector>

#include "features/gvg/war/rules/beast.h"
#include "features/gvg/war/rules/facility.h"
#include "features/gvg/war/rules/player/player.h"

namespace gvg {

class Battle {
 public:
  struct Side {
    engine::DateTime lastCheeredTime;  // when the cool-down of the last cheer ends
    // All players who have ever joined, including those who left: they can't rejoin, and their places stay taken.
    std::array<int32_t, kBattleJoinMax> joinPlayerHistory{kEmptyPlayerNo, kEmptyPlayerNo, kEmptyPlayerNo};
  };

  // Creates a battle without players. Don't use it after its war is destroyed.
  Battle(const War& war, int battleId, std::string multiplayRoomId, eBattleType type, int attackerNo,
         eTeam attackerTeam);

  // Only the attacker's side can join battles against beasts and neutral facilities.
  BattleErr CanJoin(const Player& player) const;
  bool Join(const PlayerPtr& player);
  int GetJoinCellId() const;
  // Returns how many players of that side remain.
  int Leave(const Player& player);

  void Cheer(eTeam team);
  int RemainCheerCoolDownTime(eTeam team) const;  // in seconds; negative after the cool-down

  bool IsPreapared() const { return multiplayRoomId.empty(); }
  // The name of the attacker, or of the first player of that side if the attacker has left.
  std::string GetBattleMasterName() const;
  std::string GetTeamMasterName(eTeam team) const;

  const int battleId;
  const std::string multiplayRoomId;
  const eBattleType battleType;
  const int battleMasterNo;
  const ConstPlayerPtr battleMaster;  // null if the attacker had left the war before the snapshot
  const eTeam battleMasterTeam;
  const std::string battleMasterName;
  Pos battleFieldPos;
  std::vector<Part<Player>> inPlayers;
  std::map<eTeam, Side> sides;
  Part<Facility> facility;
  Part<Beast> beast;

 private:
  ConstPlayerPtr LeaderOf(eTeam team) const;

  const War& war;
};
using BattlePtr = engine::CheckedShared<Battle>;
using ConstBattlePtr = engine::CheckedShared<const Battle>;

}  // namespace gvg
