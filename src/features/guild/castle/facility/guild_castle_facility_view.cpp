#include "features/guild/castle/facility/guild_castle_facility_view.h"

#include "app/text/localized_format_string.h"
#include "engine/scene/scene_object.h"
#include "engine/task/waits.h"
#include "features/guild/castle/facility/facility_status_view.h"
#include "features/guild/hall/rules/guild_utils.h"
#include "ui/sounds/in_build_se.h"
#include "ui/texts/time_utils.h"

namespace guild {

using app::Term;

void GuildCastleFacilityView::Show(const GuildCastle& castle, Facility facility) const {
  const bool isLocked = castle.GetReleaseFacilityLv(facility) != 0;
  const bool isBuilding = castle.IsBuilding(facility);
  picture->SetSprite(PictureOf(facility));
  facilityName->SetText(GuildCastle::GetFacilityName(facility));
  lv->Object().SetActive(!isLocked);
  lv->SetText(Term("Guild/Level", castle.GetFacilityLv(facility)));
  rootLock->SetActive(isLocked);
  textReleaseLv->SetText(Term("Guild/FacilityReleaseInfo", castle.GetReleaseFacilityLv(facility)));
  castle.HasBadge(facility, GuildUtils::OwnRole()) ? badge->Show(0) : badge->Hide();

  rootRemainingTimeGauge->SetActive(isBuilding);
  remainingTimeGauge->SetValue(castle.BuildProgress(facility));
  const double seconds = castle.RemainingBuildSeconds(facility).value_or(0);
  textRemainingTimeGauge->SetText(ui::TimeUtils::RemainingTimeToText(static_cast<uint32_t>(seconds)));

  const bool isTraining = facility == proto::GuildFacilityType::TrainingCenter && !isLocked;
  rootTrainingGauge->SetActive(isTraining);
  if (isTraining) ShowTraining(castle.GetTraining());
}

void GuildCastleFacilityView::ShowTraining(const Training& training) const {
  trainingGauge->SetValue(training.progress);
  spQuantity->SetText(Term("Guild/SkillPoints", training.points));
  buttonSPIcon->SetInteractable(training.points > 0);
}

engine::Task<> GuildCastleFacilityView::PlayLevelUp() {
  lvupDoneEffect->Object().SetActive(true);
  ui::Play(ui::InBuildSe::FacilityLevelUp);
  co_await engine::Seconds(1.4);
  co_await lvupDoneEffect->PlayAnimationForExit();
  lvupDoneEffect->Object().SetActive(false);
}

}  // namespace guild
