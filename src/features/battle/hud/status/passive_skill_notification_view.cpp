/*
 * Fills one notification with an icon and the skill's name, then calls Restart to begin its
 * display again, even if it was still showing an earlier skill.
 */
#include "features/battle/hud/status/passive_skill_notification_view.h"

#include "master/look_up.h"
#include "master/master_util.h"
#include "pmaster/all.pb.h"
#include "pmaster/equipment.pb.h"
#include "pmaster/passive_skill.pb.h"

namespace battle {

void PassiveSkillNotificationDisplay::Show(uint32_t passiveId, uint32_t equipmentId) {
  const auto skill = master::Find<pmaster::PassiveSkill>(passiveId);
  const uint32_t iconId =
      equipmentId != 0 ? master::Find<pmaster::Equipment>(equipmentId)->icon_m() : skill->resource_id();
  // An icon id of 0 hides the icon, and the text appears alone.
  icon->Object().SetActive(iconId != 0);
  if (iconId != 0) icon->SetAssetPath(std::to_string(iconId));
  text->SetText(master::MasterUtil::GetText(skill->text_name()));
  Restart();
}

}  // namespace battle
