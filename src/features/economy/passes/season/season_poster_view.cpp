/*
 * Shows the season's poster in three independent steps: fixed content once, the remaining time on
 * each clock tick, and the mission counts when they are known. Clicks on the detail button are
 * handled here, while those on the challenge button are passed to the owner.
 */
#include "features/economy/passes/season/season_poster_view.h"

#include "app/text/localized_format_string.h"
#include "engine/ui/button.h"
#include "engine/ui/text.h"
#include "features/economy/passes/rules/season_pass.h"
#include "master/master_util.h"
#include "pmaster/mission.pb.h"
#include "ui/alerts/alert_dialog.h"
#include "ui/images/asset_bundle_image.h"

namespace economy {
namespace {

std::string CountText(const goals::MissionList& missions) {
  // Missions in a status other than Received add to the total alone: 2 received out of 5 gives 2
  // and 5.
  const auto received =
      std::ranges::count(missions, goals::MissionStatus::Received, [](const auto& each) { return each->GetStatus(); });
  return app::Term("Field/CountOf", received, missions.size());
}

}  // namespace

SeasonPosterView::SeasonPosterView() = default;
SeasonPosterView::~SeasonPosterView() = default;

void SeasonPosterView::Show(const pmaster::SeasonPass& season) {
  titleText->SetText(master::MasterUtil::GetText(season.text_name()));
  poster->SetAssetPath(std::to_string(season.resource_id()));
  subscriptions << detailButton->ObserveClick().Subscribe(
      [text = master::MasterUtil::GetText(season.text_introduce())](auto) { ui::OpenOk(text); });
}

void SeasonPosterView::ShowRemaining(engine::TimeSpan remaining) {
  remainingText->SetText(SeasonPassUtil::RemainingText(remaining));
  // Zero and negative spans both lock the button, so missions can't be opened from here once the
  // season has ended.
  challengeButton->SetInteractable(remaining > engine::TimeSpan());
}

void SeasonPosterView::ShowMissionCounts(const goals::Mission& missions) {
  dailyText->SetText(CountText(missions.List(goals::MissionType::SeasonDaily)));
  weeklyText->SetText(CountText(missions.List(goals::MissionType::SeasonWeekly)));
}

rx::Observable<rx::Unit> SeasonPosterView::ObserveChallengeClicked() const { return challengeButton->ObserveClick(); }

}  // namespace economy
