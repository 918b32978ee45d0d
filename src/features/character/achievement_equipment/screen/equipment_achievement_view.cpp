/*
 * Fills an achievement's card and the steps in it. The card sets its own heading and progress,
 * then lets each step view show its row and ties that view's button to the row for as long as the
 * card shows this achievement.
 */
#include "features/character/achievement_equipment/screen/equipment_achievement_view.h"

#include "app/text/localized_format_string.h"
#include "app/text/number_text.h"
#include "engine/scene/scene_object.h"
#include "features/character/stats/rules/parameter_factory.h"
#include "features/common/icons/equipment_slot_views.h"
#include "pmaster/achievement.pb.h"

namespace character {

void EquipmentAchievementStepView::Show(const AchievementStep& step) {
  const auto& row = *step.row;
  requirement->SetText(AchievementEquipmentUtility::TypeName(AchievementKey::Of(row).type, row.type_value()));
  // A step without stamp points hides the whole mark, so the text set below isn't seen as a zero.
  stamp->SetActive(row.stamp_point() != 0);
  stampPoint->SetText(app::Term("AchievementEquipment/StampPoint", row.stamp_point()));
  receivedRoot->SetActive(step.status == ReceiveStatus::Received);
  buttonToReceive->Object().SetActive(step.status == ReceiveStatus::CanReceive);
  const uint32_t ids[] = {row.passive_skill_id_1(), row.passive_skill_id_2(), row.passive_skill_id_3()};
  gains->ForEach(ParameterFactory::CreateByPassiveSkillIds(ids).Parameter(),
                 [](ParameterElementView& view, const auto& gain) { view.Set(gain.first, gain.second, true); });
}

void EquipmentAchievementView::Show(const EquipmentAchievement& achievement, const ReceiveStep& onReceive) {
  const float rate = achievement.AchievementRate();
  icon->SetSprite(common::EquipmentPositionIconSettings::Find(achievement.key.position));
  title->SetText(AchievementEquipmentUtility::CategoryName(achievement.key));
  progressValue->SetText(app::Term("AchievementEquipment/Percentage", app::WholePercent(rate)));
  progressGauge->SetValue(rate);
  // Step views are reused. Without this, a second Show would leave the old subscriptions on their
  // buttons, and one tap would also report a step shown earlier.
  clicks.Clear();
  steps->ForEach(achievement.steps, [&](EquipmentAchievementStepView& view, const AchievementStep& step) {
    view.Show(step);
    // Keeps the row pointer and a copy of the callback, because the step and the achievement may
    // be gone by the time of the tap.
    clicks << view.ObserveReceive().Subscribe([onReceive, row = step.row](auto) { onReceive(*row); });
  });
}

}  // namespace character
