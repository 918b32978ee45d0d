// The job, power, equipment and skills of another player, shown while their status panel is held.

#pragma once

#include "engine/ui/plate.h"
#include "features/battle/hud/hud_widget.h"
#include "features/common/icons/equipment_icon_view.h"
#include "ui/images/asset_bundle_image.h"

namespace realtime::messages {
struct ProfileLine;
}

namespace battle {

class BattleCharacterData;
class BattleDeckData;
struct SkillData;

// A skill with its level. Hidden if there is no skill.
class ProfileIconView : public HudWidget {
 public:
  void Show(const SkillData* skill);

 private:
  engine::Ref<ui::AssetBundleImage> image{this, "image"};
  engine::Ref<engine::Text> level{this, "level"};
};

class ProfileDeckLine : public HudWidget {
 public:
  void Show(const BattleCharacterData& character, const realtime::messages::ProfileLine& line);

 private:
  engine::Ref<common::EquipmentIconView> frontEquipment{this, "frontEquipment"};
  engine::Ref<common::EquipmentIconView> rearEquipment{this, "rearEquipment"};
  engine::RefList<ProfileIconView> skillIcons{this, "skillIcons", 4};
};

class BattlePlayerProfileView : public HudWidget {
 public:
  void Show(const BattleDeckData& deck);  // does nothing until the profile has arrived
  void Hide() { SetActive(false); }

 private:
  void Update() override;

  engine::Ref<engine::Text> nickname{this, "nickname"};
  engine::Ref<engine::Image> jobIcon{this, "jobIcon"};
  engine::Ref<engine::Text> jobLevel{this, "jobLevel"};
  engine::Ref<engine::Text> power{this, "power"};
  engine::Ref<engine::SceneObject> beginnerIcon{this, "beginnerIcon"};
  engine::RefList<ProfileDeckLine> deckLines{this, "deckLines", 3};
};

}  // namespace battle
