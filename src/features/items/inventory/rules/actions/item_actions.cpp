/*
 * Derives the actions offered for an item from its category and flags, and does the sums for items
 * that lower a dungeon's risk. The two meet in the use action, which for a risk item depends on
 * the stored record of its dungeon. The answer can therefore change while the item stays the same.
 */
#include "features/items/inventory/rules/actions/item_actions.h"

#include "app/stored_data/table_changes.h"
#include "features/character/jobs/rules/player_job.h"
#include "features/dungeons/risk/rules/dungeon_risk_util.h"
#include "features/items/inventory/rules/fragment_exchanges.h"
#include "master/master_util.h"
#include "pmaster/item.pb.h"
#include "proto/stored_data.pb.h"

namespace items {

using dungeons::DungeonRiskConstant;

ShowObjectPreview GetShowObjectPreview(const MasterItem& item) {
  using Category = proto::ItemCategory;
  const auto category = item.itemCategory;
  // Boxes and donations have actions of their own, so they don't get the plain one even if they
  // are usable.
  const bool isUsable = item.canUse && !item.IsBox() && !item.CanDonation();
  return {
      .showSell = item.IsSell(),
      .showExchange = category == Category::Fragment && FragmentExchangeRepository::FindByFragmentItemId(item.id),
      .showOpen = item.IsBox() && category != Category::ChoiceBox,
      .showSelectBoxInfo = category == Category::ChoiceBox,
      .showDonation = item.CanDonation(),
      .showUse = isUsable && (category != Category::DecreaseRiskValue || RiskReduceItemUtil::CanUse(item)),
      .showRandomBoxEmissionRate = category == Category::RandomBox &&
                                   master::MasterUtil::GetConstantValue<uint32_t>("random_box_emission_rate_flag") != 0,
  };
}

// At job level 50 an item for level 50 is outgrown already; at 49 it isn't.
bool IsOutgrownJobLevelSkip(const MasterItem& item) {
  return item.itemCategory == proto::ItemCategory::JobLevelSkip &&
         item.row.value() <= static_cast<float>(character::PlayerJob::CurrentJob().Level());
}

// Without a record for the area, the risk is the minimum.
int32_t RiskReduceItemUtil::GetCurrentRisk(uint32_t areaId) {
  const auto record = app::FindRecord(app::StoredContext::Instance().Get<proto::StoredContentsRiskDungeon>(), areaId);
  return record ? GetCurrentRisk(*record) : DungeonRiskConstant::MinRisk;
}

int32_t RiskReduceItemUtil::GetCurrentRisk(const puser::ContentsRiskDungeon& record) {
  const int32_t decrease = dungeons::DungeonRiskUtil::GetDecreaseRisk(record);
  // The risk is made signed before the subtraction, so a larger decrease gives a negative number,
  // which is raised to the minimum.
  return std::max(static_cast<int32_t>(record.risk()) - decrease, DungeonRiskConstant::MinRisk);
}

int32_t RiskReduceItemUtil::GetRiskAfterUse(const pmaster::Item& item, int32_t risk) {
  return std::max(risk - static_cast<int32_t>(item.value()), DungeonRiskConstant::MinRisk);
}

// The risk before the use counts here, not the one that would be left.
bool RiskReduceItemUtil::CanUse(const MasterItem& item) {
  return GetCurrentRisk(item.row.sub_category()) >= DungeonRiskConstant::MinRiskUseItem;
}

}  // namespace items
