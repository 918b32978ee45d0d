// One battle of a raid. A party continues its own raid, and a single player joins an open one.

#pragma once

#include <map>

#include "world/referee/battle_kind.h"

namespace world {

class Request;
struct Raid;

class RaidBattle final : public BattleKind {
 public:
  using BattleKind::BattleKind;

  static bool HasBoss(const Fight& fight);

  void Begin() override;  // the boss has the HP that earlier battles have left
  void Advance(float seconds) override;
  void Report(uint64_t playerId, proto::BattleClear& result) override;
  void End(bool attackersWin) override;

 private:
  bool IsInvited(Request& request) const;
  std::vector<uint64_t> Party() const;
  void CallNeighbours(Request& request);
  void CountBlows();
  void LetNeighboursHit();
  // Takes over damage from other battles; returns whether there was any.
  bool ShareWounds();
  void ShowRanking() const;
  void Save();
  void Win();

  Raid* raid = nullptr;
  int32_t hp = 0;
  std::map<int16_t, uint64_t> counted;  // damage by deck
  std::vector<uint64_t> neighbours;     // bots who hit the boss of a public raid from elsewhere
  int64_t dealt = 0;                    // the party's damage since the neighbours' last blows
  float sinceRanking = 0;               // seconds since it was last sent
  float sinceSave = 0;
};

}  // namespace world
