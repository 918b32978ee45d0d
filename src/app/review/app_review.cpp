#include "app/review/app_review.h"

#include "app/clock/app_date_time.h"
#include "app/save_data/save_data.h"
#include "app/stored_data/player_queries.h"

namespace app {
namespace {

constexpr int64_t kSecondsADay = 86400;

bool IsFlag() { return SaveData::Instance().GetData(SaveDataKey::AppReviewChecFlagkKey, false); }

}  // namespace

bool AppReview::CanFlag() const {
  const auto last = SaveData::Instance().GetData(SaveDataKey::AppReviewLastCheckKey, int64_t(0));
  return !IsFlag() && (last == 0 || last + intervalDays * kSecondsADay < AppDateTime::ToUnixTime());
}

void AppReview::Check(bool isSuccess) {
  if (isSuccess && CanFlag()) SaveData::Instance().SetData(SaveDataKey::AppReviewChecFlagkKey, true);
}

void AppReview::CheckCompleteTutorialRoriz(const StoredContext& stored) {
  constexpr uint32_t kLastStep = 7;
  auto& saved = SaveData::Instance();
  if (saved.IsExistData(SaveDataKey::AppReviewCompleteRorizTrigger) || !CanFlag()) return;
  if (GetFunctionalTutorialStep(stored, proto::FunctionalTutorialID::Roriz) != kLastStep) return;
  saved.SetData(SaveDataKey::AppReviewCompleteRorizTrigger, true);
  Check(true);
}

bool AppReview::TakeFlag() {
  if (!IsFlag()) return false;
  SaveData::Instance().SetData(SaveDataKey::AppReviewChecFlagkKey, false);
  SaveData::Instance().SetData(SaveDataKey::AppReviewLastCheckKey, AppDateTime::ToUnixTime());
  return true;
}

}  // namespace app
