#include "features/home/hub/buttons/field_important_mission_view.h"

#include "app/stored_data/player_queries.h"
#include "app/text/localized_format_string.h"
#include "engine/scene/scene_object.h"
#include "engine/task/waits.h"
#include "engine/ui/button.h"
#include "engine/ui/image.h"
#include "engine/ui/text.h"
#include "master/master_util.h"
#include "ui/buttons/badge_view.h"
#include "ui/messages/not_built.h"

namespace home {

FieldMenuButtonImportantMissionView::FieldMenuButtonImportantMissionView()
    : button(this, "button"),
      clearCountText(this, "clearCountText"),
      progress(this, "progress"),
      badge(this, "badge"),
      guide(this, "guide") {}
FieldMenuButtonImportantMissionView::~FieldMenuButtonImportantMissionView() = default;

void FieldMenuButtonImportantMissionView::Created() {
  subscriptions << button->ObserveClick().Subscribe([this](auto) {
    guide->SetActive(false);
    ui::NotBuilt("mission list dialog");
  });
}

void FieldMenuButtonImportantMissionView::SetMission(const goals::MissionSummary& summary) {
  groupId = summary.importantGroupId;
  Object().SetActive(groupId != 0);
  clearCountText->SetText(app::Term("Field/CountOf", summary.importantClearedCount, summary.importantCount));
  progress->SetFillAmount(float(summary.importantClearedCount) / float(std::max(1, summary.importantCount)));
  summary.importantCompleteCount > 0 ? badge->Show(0) : badge->Hide();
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
