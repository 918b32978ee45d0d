/*
 * Loads, saves and evaluates the settings of repeat battles. Load combines the saved options with
 * the number of battles that the player may run, and Save writes the options and the mode back,
 * but not the number. FindReasonToStop compares the options with the player's present level and
 * inventory and names the reason to end a run. The save keys are the same as those of
 * BattleAroundSettingModel, so each reads what the other has saved.
 */
#include "features/battle/entry/rules/repeat_settings.h"

#include <algorithm>

#include "app/clock/app_date_time.h"
#include "app/save_data/save_data.h"
#include "app/stored_data/player_queries.h"
#include "app/stored_data/stored_context.h"
#include "features/items/inventory/rules/inventory_possession.h"
#include "master/look_up.h"
#include "master/master_util.h"
#include "master/queries/jobs.h"
#include "master/queries/missions.h"
#include "master/queries/shops.h"
#include "pmaster/job.pb.h"
#include "pmaster/shop.pb.h"
#include "proto/stored_data.pb.h"

namespace battle {
namespace {

using app::SaveDataKey;
using Mode = RepeatSettings::Mode;

constexpr std::pair<SaveDataKey, bool RepeatSettings::*> kStopOptions[] = {
    {SaveDataKey::BattleAroundDeadEnd, &RepeatSettings::isDeadEnd},
    {SaveDataKey::BattleAroundCharacterMaxEnd, &RepeatSettings::isCharacterMaxEnd},
    {SaveDataKey::BattleAroundAccessoryMaxEnd, &RepeatSettings::isAccessoryMaxEnd},
    {SaveDataKey::BattleAroundBagMaxEnd, &RepeatSettings::isBagMaxEnd},
    {SaveDataKey::BattleAroundLevelMaxEnd, &RepeatSettings::isLevelMaxEnd},
};
// The order matters when loading: if both flags are true, the later entry wins and the mode is
// Background. The normal mode has no key, because it is what remains when both flags are false.
constexpr std::pair<SaveDataKey, Mode> kModes[] = {
    {SaveDataKey::BattleAroundLowBatteryMode, Mode::LowBattery},
    {SaveDataKey::BattleAroundBackgroundMode, Mode::Background},
};

int32_t BattlesOfBoostPacks() {
  constexpr uint32_t kSpecialDailyPack = 11, kMonthlyBoostPack = 19;
  int32_t extra = 0;
  for (const auto& [id, owned] : app::StoredContext::Instance().Get<proto::StoredShopItem>()) {
    const auto item = master::Find<pmaster::ShopItem>(owned->shop_item_id());
    // Skips items that the master data no longer lists, and those that aren't one of the two kinds
    // of boost pack.
    if (!item || (item->type() != kSpecialDailyPack && item->type() != kMonthlyBoostPack)) continue;
    const auto end = app::AppDateTime::TryParseDateTime(owned->expired_at());
    // At the very moment of its expiry a pack already counts as ended. An end that can't be parsed
    // excludes the pack too.
    if (!end || app::AppDateTime::Now() >= *end) continue;
    for (const auto* config : master::FindSpecialItemConfigList(*item)) extra += static_cast<int32_t>(config->param4());
  }
  return extra;
}

}  // namespace

int32_t BaseRepeatBattles() {
  return master::MasterUtil::TryGetConstantValue<int32_t>("auto_battle_count_max").value_or(360);
}

// Packs and VIP rank add up: 90 battles from packs and 30 from the rank give 120. Without a VIP
// entry for the current rank, only the packs count.
int32_t ExtraRepeatBattles() {
  const auto vip = master::VipMaster::FindByCurrentRank(app::StoredContext::Instance());
  return BattlesOfBoostPacks() + (vip ? static_cast<int32_t>(vip->auto_battle_count_limit()) : 0);
}

RepeatSettingsPtr RepeatSettings::Load(std::optional<int32_t> limit) {
  const auto settings = std::make_shared<RepeatSettings>();
  const auto& saved = app::SaveData::Instance();
  for (const auto& [key, option] : kStopOptions) (*settings).*option = saved.GetData(key, false);
  // Switching a mode off has no effect on another one, so a false flag for Background keeps a
  // LowBattery mode that was loaded before it.
  for (const auto& [key, mode] : kModes) settings->Switch(mode, saved.GetData(key, false));
  const int32_t entitled = BaseRepeatBattles() + ExtraRepeatBattles();
  // The limit can only lower the number: entitled to 480, a player gets 10 with a limit of 10, but
  // still 480 with a limit of 600 or none.
  settings->maxBattles = std::min(entitled, limit.value_or(entitled));
  settings->battles = settings->maxBattles;
  return settings;
}

void RepeatSettings::Save() const {
  auto& saved = app::SaveData::Instance();
  for (const auto& [key, option] : kStopOptions) saved.SetData(key, this->*option);
  // Writes a flag for each mode, including false, so that a mode saved earlier doesn't come back
  // with the next Load.
  for (const auto& [key, each] : kModes) saved.SetData(key, mode == each);
}

void RepeatSettings::Switch(Mode value, bool isOn) {
  if (isOn) {
    mode = value;
  } else if (mode == value) {
    mode = Mode::Normal;
  }
}

// The player must have the job and the master data must list it, because both results are
// dereferenced. A level above the maximum also counts as reached.
bool IsJobLevelMax(uint32_t jobId) {
  return app::FindRecord(app::StoredContext::Instance().Get<proto::StoredJob>(), jobId)->level() >=
         master::JobMaster::MaxLevel(*master::Find<pmaster::Job>(jobId));
}

// Returns the first reason that applies, so with both the level and the bag at their maximum and
// both options on, the result is LvMax. A defeat isn't judged here: isDeadEnd plays no part.
FinishReason FindReasonToStop(const RepeatSettings& settings, uint32_t jobId) {
  // Made anew in each call, so that the checks see what the last battle added.
  const items::LightweightInventory inventory(app::StoredContext::Instance());
  // The option is tested first, so the job is looked up only if the player wants to stop at its
  // highest level.
  if (settings.isLevelMaxEnd && IsJobLevelMax(jobId)) return FinishReason::LvMax;
  if (settings.isCharacterMaxEnd && inventory.Character().IsMax()) return FinishReason::CharaMax;
  if (settings.isAccessoryMaxEnd && inventory.Accessory().IsMax()) return FinishReason::AccessoryMax;
  if (settings.isBagMaxEnd && inventory.Bag().IsMax()) return FinishReason::BagMax;
  return FinishReason::None;
}

}  // namespace battle
