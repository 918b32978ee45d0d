// One battle's share in a raid. A party brings its raid along; who comes alone joins the one that others have begun.

#pragma once

#include <map>

#include "world/referee/battle_kind.h"

namespace world {

struct Raid;

class RaidBattle final : public BattleKind {
 public:
  using BattleKind::BattleKind;

  static bool HasBoss(const Fight& fight);

  void Begin() override;  // the boss stands there as it has been left
  void Advance(float seconds) override;
  void Report(uint64_t playerId, proto::BattleClear& result) override;
  void End(bool attackersWin) override;

 private:
  bool IsInvited(Request& request) const;
  std::vector<uint64_t> Party() const;
  void CountBlows();
  // Whether other battles have wounded the boss meanwhile.
  bool ShareWounds();
  void ShowRanking() const;
  void Save();

  Raid* raid = nullptr;
  int32_t hp = 0;
  std::map<int16_t, uint64_t> counted;  // damage by deck
  float sinceRanking = 0;               // seconds since the players last heard it
  float sinceSave = 0;
};

}  // namespace world
