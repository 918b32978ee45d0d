#include "features/dungeons/risk/dungeon_risk_views.h"

#include "app/clock/app_date_time.h"
#include "app/text/localized_format_string.h"
#include "engine/scene/scene_object.h"
#include "features/dungeons/risk/rules/dungeon_risk_util.h"
#include "features/dungeons/stages/rules/time/dungeon_remain_time.h"
#include "features/dungeons/stages/start/dungeon_refresh.h"
#include "features/items/inventory/rules/actions/item_actions.h"
#include "master/queries/dungeons.h"
#include "pmaster/dungeon.pb.h"

namespace dungeons {

void DungeonRiskView::SetArea(uint32_t areaId) {
  ticks = ObserveStartConditions().Subscribe([this, areaId](auto) { Refresh(areaId); });
}

void DungeonRiskView::Refresh(uint32_t areaId) const {
  riskText->SetText(std::to_string(items::RiskReduceItemUtil::GetCurrentRisk(areaId)));

  const auto config = master::RiskDungeonMaster::FindRiskDungeonConfigByAreaId(areaId);
  const auto now = app::AppDateTime::Now();
  const auto reset = config ? DungeonRiskUtil::GetNextResetDateTime(*config, now) : engine::DateTime::Max();
  resetTimeRoot->SetActive(reset != engine::DateTime::Max());
  if (reset == engine::DateTime::Max()) return;
  const auto left = reset - now;
  const DungeonRemainTime text(left);
  resetTimeText->SetText(text.IsOverDay() ? app::Term("Days", left.Days()).ToString() : text.GetFormatTimeString());
}

void DungeonRiskAreaListItemView::SetDungeonArea(AreaPtr value) {
  riskView->Object().SetActive(value->Lock()->IsUnlocked());
  riskView->SetArea(value->Id());
  DungeonAreaListItemView::SetDungeonArea(std::move(value));
}

}  // namespace dungeons
