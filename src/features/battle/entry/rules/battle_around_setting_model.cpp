/*
 * Prepares and keeps the settings of a run of repeat battles. A new model loads the saved options
 * and computes how many battles the player may run, from the base maximum, running boost packs,
 * VIP rank and the content's limit. During the run, AddRewards merges each victory's rewards into
 * one list, tells the observers and saves the options. Options changed on the model reach the save
 * data only through SaveCheckboxSettings.
 */
#include "features/battle/entry/rules/battle_around_setting_model.h"

#include <algorithm>

#include "app/clock/app_date_time.h"
#include "app/save_data/save_data.h"
#include "app/stored_data/stored_context.h"
#include "features/common/rewards/rules/bonus_factory.h"
#include "master/look_up.h"
#include "master/master_util.h"
#include "master/queries/missions.h"
#include "master/queries/shops.h"
#include "pmaster/shop.pb.h"
#include "proto/battle_result.pb.h"
#include "proto/stored_data.pb.h"
#include "schema/each_row.h"

namespace battle {
namespace {

using app::SaveDataKey;
using Model = BattleAroundSettingModel;

// Loading and saving both go through this table, so an option added here is handled in both
// directions.
constexpr std::pair<SaveDataKey, bool Model::*> kSavedStopOptions[] = {
    {SaveDataKey::BattleAroundDeadEnd, &Model::isDeadEnd},
    {SaveDataKey::BattleAroundCharacterMaxEnd, &Model::isCharacterMaxEnd},
    {SaveDataKey::BattleAroundAccessoryMaxEnd, &Model::isAccessoryMaxEnd},
    {SaveDataKey::BattleAroundBagMaxEnd, &Model::isBagMaxEnd},
    {SaveDataKey::BattleAroundLevelMaxEnd, &Model::isLevelMaxEnd},
};

// Bonuses count as the same if type, id and rarity match. A quantity of 3 and then 5 of one bonus
// gives a single entry of 8; another rarity gets an entry of its own. Entries keep the order in
// which they first appeared.
void AddToSums(std::vector<common::Bonus>& sums, const common::Bonus& bonus) {
  const auto same = std::ranges::find_if(sums, [&bonus](const auto& sum) {
    return sum.type == bonus.type && sum.id == bonus.id && sum.rarity == bonus.rarity;
  });
  if (same == sums.end()) return sums.push_back(bonus);
  same->quantity += bonus.quantity;
}

}  // namespace

int32_t GetAroundNumMaxShopItem() {
  constexpr uint32_t kSpecialDailyPack = 11, kMonthlyBoostPack = 19;
  int32_t extra = 0;
  for (const auto& [id, owned] : app::StoredContext::Instance().Get<proto::StoredShopItem>()) {
    const auto item = master::Find<pmaster::ShopItem>(owned->shop_item_id());
    if (!item || (item->type() != kSpecialDailyPack && item->type() != kMonthlyBoostPack)) continue;
    const auto end = app::AppDateTime::TryParseDateTime(owned->expired_at());
    // A pack ends at the exact moment of its expiry, and one whose end can't be parsed gives
    // nothing.
    if (!end || app::AppDateTime::Now() >= *end) continue;
    // Adds up over all running packs: with values of 30 and 60 the result is 90.
    for (const auto* config : master::FindSpecialItemConfigList(*item)) extra += static_cast<int32_t>(config->param4());
  }
  return extra;
}

int32_t GetAroundNumMax() {
  const auto vip = master::VipMaster::FindByCurrentRank(app::StoredContext::Instance());
  return GetAroundNumMaxShopItem() + (vip ? static_cast<int32_t>(vip->auto_battle_count_limit()) : 0);
}

BattleAroundSettingModel::BattleAroundSettingModel(std::optional<int32_t> limit) : aroundNumLimit(limit) {
  const auto& saved = app::SaveData::Instance();
  for (const auto& [key, option] : kSavedStopOptions) this->*option = saved.GetData(key, false);
  SetLowBatteryMode(saved.GetData(SaveDataKey::BattleAroundLowBatteryMode, false));
  // Comes second, so background mode wins if both flags were saved as true. If its flag is false,
  // a low battery mode that was just loaded stays.
  SetBackgroundMode(saved.GetData(SaveDataKey::BattleAroundBackgroundMode, false));
  CalculationRoundNum();
}

void BattleAroundSettingModel::CalculationRoundNum() {
  aroundNumMax = master::MasterUtil::TryGetConstantValue<int32_t>("auto_battle_count_max").value_or(360);
  // Holds the VIP rank's battles as well as those of the packs.
  aroundNumMaxShopItem = GetAroundNumMax();
  const int32_t entitled = aroundNumMax + aroundNumMaxShopItem;
  // With a base of 360 and 40 extra battles, the player is entitled to 400. A limit of 5 lowers
  // this to 5, a limit of 500 leaves 400, and without a limit the value is compared with itself.
  aroundNumMaxTotal = std::min(entitled, aroundNumLimit.value_or(entitled));
  // Sets the battles left back to the maximum, so a call in the middle of a run would start its
  // count again.
  aroundNum = aroundNumMaxTotal;
}

void BattleAroundSettingModel::SetMode(AroundMode mode, bool isOn) {
  if (isOn) {
    aroundMode = mode;
  } else if (aroundMode == mode) {
    aroundMode = AroundMode::Normal;
  }
}

void BattleAroundSettingModel::SetParty(bool isLeader) {
  isPartyLeader = isLeader;
  isPartyMember = !isLeader;
}

void BattleAroundSettingModel::AddRewards(const proto::BattleClear& clear) {
  for (const auto& [type, rewards] : clear.rewards()) {
    schema::UseEach(rewards.ok(),
                    [this](const auto& reward) { AddToSums(bonusList, common::BonusFactory::Create(reward)); });
  }
  // Emits once for each victory with rewards, after the list is complete, so observers that read
  // BonusList see the new sums.
  if (!clear.rewards().empty()) rewardsAdded.OnNext({});
  SaveCheckboxSettings();
}

void BattleAroundSettingModel::SaveCheckboxSettings() const {
  auto& saved = app::SaveData::Instance();
  for (const auto& [key, option] : kSavedStopOptions) saved.SetData(key, this->*option);
  // The mode is stored as two flags of which at most one is true; both false stand for the normal
  // mode.
  saved.SetData(SaveDataKey::BattleAroundLowBatteryMode, IsLowBatteryMode());
  saved.SetData(SaveDataKey::BattleAroundBackgroundMode, IsBackgroundMode());
}

}  // namespace battle
