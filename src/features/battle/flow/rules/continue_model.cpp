#include "features/battle/flow/rules/continue_model.h"

#include "app/clock/app_date_time.h"
#include "app/clock/game_day.h"
#include "app/stored_data/stored_context.h"
#include "engine/errors.h"
#include "engine/text/format.h"
#include "features/battle/state/rules/stage/stage_data.h"
#include "features/common/rewards/rules/currency_quantities.h"
#include "master/queries/missions.h"
#include "pmaster/shop.pb.h"
#include "puser/player.pb.h"

namespace battle {

ContinueModel::ContinueModel(const StageData& stage, uint32_t price)
    : isOffered(stage.continueFlag == 1), price(price), count{.limit = stage.continueCount} {}

int64_t FreeContinuesLeft(const puser::Vip& player, engine::DateTime now) {
  const auto rank = master::VipMaster::FindByRank(player.rank());
  if (!rank) return 0;
  const bool hasUsedToday = app::IsSameAppdate(player.free_continue_used_at(), now);
  return int64_t{rank->continue_()} - (hasUsedToday ? player.free_continue_use() : 0);
}

int64_t ContinueModel::FreeRemain() const {
  const auto player = app::StoredContext::Instance().Get<puser::Vip>();
  return player ? FreeContinuesLeft(*player, app::AppDateTime::Now()) : 0;
}

uint64_t ContinueModel::Orbs() const {
  return common::OrbQuantitiesByStoredContext(app::StoredContext::Instance()).GetOrbQuantity().Total();
}

void ContinueModel::Consume() {
  if (!isOffered) throw engine::InvalidOperation(engine::Format("Can not continue {0}.", isOffered));
  if (!count.CanContinue()) {
    throw engine::InvalidOperation(engine::Format("Can not continue {0}/{1}.", count.count, count.limit));
  }
  ++count.count;
}

}  // namespace battle
