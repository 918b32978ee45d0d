/*
 * Brings two kinds of skip response into one form, so that screens can show either alike.
 */
#include "features/dungeons/stages/rules/start/dungeon_skip_result.h"

#include "proto/enum_reward.pb.h"

namespace dungeons {

DungeonSkipResult::DungeonSkipResult(const proto::BattleSkipResponse& response)
    : rewards(response.rewards().begin(), response.rewards().end()),
      before(response.before()),
      after(response.after()) {
  const uint64_t coins = response.treasure_clear_dodo() + response.treasure_additional_dodo();
  // Without coins no entry is added, so the list never gains a reward of zero.
  if (coins == 0) return;
  auto& reward = rewards.emplace_back();
  reward.set_target_type(proto::RewardItemCategory::Dodo);
  reward.set_target_id(1);
  // The quantity is capped instead of wrapping: 5,000,000,000 coins become 4,294,967,295, not
  // 705,032,704.
  reward.set_quantity(static_cast<uint32_t>(std::min<uint64_t>(coins, UINT32_MAX)));
  reward.set_equipment_rarity(1);
}

DungeonSkipResult::DungeonSkipResult(const proto::BattlePurchaseSkipResponse& response)
    : rewards(response.rewards().begin(), response.rewards().end()),
      before(response.before()),
      after(response.after()) {}

}  // namespace dungeons
