#include "features/home/hub/buttons/field_important_mission_view.h"

#include "app/stored_data/player_queries.h"
#include "app/text/localized_format_string.h"
#include "engine/scene/scene_object.h"
#include "engine/task/waits.h"
#include "engine/ui/button.h"
#include "engine/ui/image.h"
#include "engine/ui/text.h"
#include "features/goals/missions/requests/mission.h"
#include "master/master_util.h"
#include "ui/buttons/badge_view.h"

namespace home {

FieldMenuButtonImportantMissionView::FieldMenuButtonImportantMissionView() = default;
FieldMenuButtonImportantMissionView::~FieldMenuButtonImportantMissionView() = default;

void FieldMenuButtonImportantMissionView::Created() {
  subscriptions << button->ObserveClick().Subscribe([this](auto) { guide->SetActive(false); });
}

rx::Observable<rx::Unit> FieldMenuButtonImportantMissionView::ObserveClick() const { return button->ObserveClick(); }

void FieldMenuButtonImportantMissionView::SetMission(const goals::Mission& mission) {
  const auto list = mission.List(goals::MissionType::Important);
  groupId = list.empty() ? 0 : list.front()->GetGroupId();
  Object().SetActive(groupId != 0);
  if (groupId == 0) return;

  const auto cleared = std::ranges::count_if(
      list, [](const auto& each) { return each->IsComplete() || each->GetStatus() == goals::MissionStatus::Received; });
  clearCountText->SetText(app::Term("Field/CountOf", int(cleared), int(list.size())));
  progress->SetFillAmount(float(cleared) / float(list.size()));
  mission.CountUnreceived(goals::MissionType::Important) > 0 ? badge->Show(0) : badge->Hide();
}

void FieldMenuButtonImportantMissionView::SetGuide() {
  using master::MasterUtil;
  const auto& stored = app::StoredContext::Instance();
  if (groupId == 0 || !app::IsFunctionalTutorialDone(stored, proto::FunctionalTutorialID::ImportantMission)) return;

  guide->SetActive(true);
  if (groupId <= MasterUtil::GetConstantValue<uint32_t>("navigation_disable_important_mission_group_id")) return;
  Run(HideGuideAfter(MasterUtil::GetConstantValue<float>("navigation_important_mission_disable_time")));
}

engine::Task<> FieldMenuButtonImportantMissionView::HideGuideAfter(float seconds) {
  co_await engine::Seconds(seconds);
  guide->SetActive(false);
}

}  // namespace home
