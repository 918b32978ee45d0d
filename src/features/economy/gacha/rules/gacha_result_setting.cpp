/*
 * Fetches the preset with the values that the lotteries of the reveal read.
 */
#include "features/economy/gacha/rules/gacha_result_setting.h"

#include "figures/data/preset.h"

namespace economy {

GachaResultAssetsSetting GachaResultAssetsSetting::Load() {
  return figures::LoadPreset<GachaResultAssetsSetting>("Gacha/ResultSetting");
}

}  // namespace economy
