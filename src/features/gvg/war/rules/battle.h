// A fight on the war field. It is fought in a realtime room; the model knows who is in it and what it is about.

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
    engine::DateTime lastCheeredTime;  // when its cool-down ends
    // Everybody who has ever joined: those who left can't come back, and keep their place.
    std::array<int32_t, kBattleJoinMax> joinPlayerHistory{kEmptyPlayerNo, kEmptyPlayerNo, kEmptyPlayerNo};
  };

  // Without players. Must not be used after its war is destroyed.
  Battle(const War& war, int battleId, std::string multiplayRoomId, eBattleType type, int attackerNo,
         eTeam attackerTeam);

  // Battles against beasts and neutral facilities are open to the attacker's side only.
  BattleErr CanJoin(const Player& player) const;
  bool Join(const PlayerPtr& player);
  int GetJoinCellId() const;
  // Returns how many of the leaver's side remain.
  int Leave(const Player& player);

  void Cheer(eTeam team);
  int RemainCheerCoolDownTime(eTeam team) const;  // seconds; negative once it is over

  bool IsPreapared() const { return multiplayRoomId.empty(); }
  // The attacker while it is in the battle, else the first of its side.
  std::string GetBattleMasterName() const;
  std::string GetTeamMasterName(eTeam team) const;

  const int battleId;
  const std::string multiplayRoomId;
  const eBattleType battleType;
  const int battleMasterNo;
  const ConstPlayerPtr battleMaster;  // empty if the attacker had left the war before the snapshot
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
