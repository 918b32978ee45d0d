#include "features/home/review/rules/app_review.h"

#include "app/clock/app_date_time.h"
#include "app/save_data/save_data.h"
#include "app/stored_data/player_queries.h"
#include "master/look_up.h"
#include "master/master_util.h"
#include "master/queries/stages.h"
#include "pmaster/dungeon.pb.h"
#include "pmaster/stage.pb.h"

namespace home {
namespace {

using app::SaveData;
using app::SaveDataKey;

bool IsReviewPending() { return SaveData::Instance().GetData(SaveDataKey::AppReviewChecFlagkKey, false); }

bool MayAskForReview() {
  constexpr int64_t kSecondsADay = 86400;
  if (IsReviewPending()) return false;
  const auto last = SaveData::Instance().GetData(SaveDataKey::AppReviewLastCheckKey, int64_t(0));
  if (last == 0) return true;
  const auto days = master::MasterUtil::GetConstantValue<int64_t>("appreview_interval", 100);
  return last + days * kSecondsADay < app::AppDateTime::ToUnixTime();
}

void RequestReviewIf(bool isSuccess) {
  if (isSuccess && MayAskForReview()) SaveData::Instance().SetData(SaveDataKey::AppReviewChecFlagkKey, true);
}

}  // namespace

void AppReview::CheckJobLevel(uint32_t after, uint32_t before) { RequestReviewIf(before < 15 && 15 <= after); }

void AppReview::CheckWeaponLevel(uint32_t before, uint32_t after) {
  RequestReviewIf((before < 10 && 10 <= after) || (before < 20 && 20 <= after));
}

void AppReview::CheckTowerFloor(uint32_t stageId) {
  const auto stage = master::Find<pmaster::Stage>(stageId);
  if (!stage) return;
  const auto tower = master::FindAncientTowerConfig(*stage);
  RequestReviewIf(tower && tower->floor_no() >= 70);
}

void AppReview::CheckCompleteTutorialRoriz() {
  constexpr uint32_t kLastStep = 7;
  auto& saved = SaveData::Instance();
  if (saved.IsExistData(SaveDataKey::AppReviewCompleteRorizTrigger) || !MayAskForReview()) return;
  const auto step = app::GetFunctionalTutorialStep(app::StoredContext::Instance(), proto::FunctionalTutorialID::Roriz);
  if (step != kLastStep) return;
  saved.SetData(SaveDataKey::AppReviewCompleteRorizTrigger, true);
  RequestReviewIf(true);
}

bool AppReview::TakeFlag() {
  if (!IsReviewPending()) return false;
  SaveData::Instance().SetData(SaveDataKey::AppReviewChecFlagkKey, false);
  SaveData::Instance().SetData(SaveDataKey::AppReviewLastCheckKey, app::AppDateTime::ToUnixTime());
  return true;
}

}  // namespace home
