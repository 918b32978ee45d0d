// The rewards of a draw, and the lotteries that decide how strongly the reveal hints at them.

#pragma once

#include <functional>

#include "features/common/rewards/rules/bonus.h"
#include "features/economy/gacha/rules/gacha_model.h"
#include "features/economy/gacha/rules/gacha_result_setting.h"

namespace proto {
class GachaResult;
}

namespace economy {

struct GachaResultEquipmentData {
  common::Bonus bonus;
  bool isNew = false;
  bool isPickup = false;
  bool hasPickupBonus = false;

  uint32_t Rarity() const { return bonus.rarity.value_or(proto::Rarity::None); }
};
using RewardDataList = std::vector<GachaResultEquipmentData>;

// The drawn equipment, in the server's order. Other rewards are logged and left out.
RewardDataList CreateRewardDataList(const proto::GachaResult& result, master::Rows<pmaster::GachaPickup> pickups);

using GachaRoll = std::function<int()>;  // 0 to 99
int RollPercent();

// The characters of the cut scenes beside the main character.
struct GachaCast {
  size_t firstLineupNum = 0;
  bool isHighRarity = false;                // another character takes over from the second cut scene on
  bool isPickup = false;                    // the titan appears
  bool isPickupAddBackgroundColor = false;  // the titan also has a second cut scene

  int CutSceneCount() const { return 4 + isPickup + isPickupAddBackgroundColor; }
};
GachaCast LotteryCast(const RewardDataList& rewards, const GachaResultAssetsSetting& setting, const GachaRoll& roll);

struct GachaSlashes {
  int count = 1;
  int trigger = 0;  // the look of the last slash
};
GachaSlashes LotteryEffectNum(const GachaResultEquipmentData& reward, const GachaResultAssetsSetting& setting,
                              const GachaRoll& roll);

}  // namespace economy
