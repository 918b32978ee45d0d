#include "world/referee/treasure.h"

#include <algorithm>

#include "master/look_up.h"
#include "master/queries/stages.h"
#include "pmaster/dungeon.pb.h"
#include "pmaster/stage.pb.h"
#include "world/referee/skill_effects.h"

namespace world {

using Operation = messages::OperationType;

constexpr int32_t kShareForWounds = 4;      // of the best clear reward
constexpr int32_t kShareForCriticals = 10;  // of a monster's reward

TreasureCoins::TreasureCoins(const pmaster::Stage& stage) {
  if (master::GetContentType(stage) != proto::ContentsType::Treasure) return;
  row = &*master::FirstWith<&pmaster::TreasureBattleReward::difficulty>(stage.difficulty());
}

void TreasureCoins::Count(const Fighter& target, int32_t damage, size_t firstHit, Hits& hits) {
  if (!row || !target.monster || damage <= 0) return;
  const auto forMonster = static_cast<int32_t>(row->normal_monster_defeat_dodo());
  const auto isCritical = [](const auto& hit) { return hit.rating == messages::HitRating::Critical; };
  const auto criticals = static_cast<int32_t>(
      std::ranges::count_if(hits.begin() + static_cast<ptrdiff_t>(firstHit), hits.end(), isCritical));
  const auto pay = [&](int32_t& total, Operation how, int64_t coins) {
    if (coins == 0) return;
    total += static_cast<int32_t>(coins);
    hits.push_back(HitOn(target, how, static_cast<int32_t>(coins)));
  };
  if (target.look.bossType != 0)
    pay(status.bossDodo, Operation::BossDodo,
        int64_t{row->max_rank_clear_dodo() / kShareForWounds} * damage / target.MaxHp());
  else if (!target.IsAlive())
    pay(status.enemyDodo, Operation::EnemyDodo, forMonster);
  pay(status.criticalDodo, Operation::CriticalDodo, criticals * forMonster / kShareForCriticals);
}

uint64_t TreasureCoins::Total() const {
  return static_cast<uint64_t>(status.bossDodo) + static_cast<uint64_t>(status.enemyDodo) +
         static_cast<uint64_t>(status.criticalDodo);
}

}  // namespace world
