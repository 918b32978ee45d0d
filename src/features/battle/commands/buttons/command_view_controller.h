// The command panel of one character: its switch button and its skill slots.

#pragma once

#include <deque>
#include <map>
#include <optional>

#include "engine/scene/component.h"
#include "features/battle/commands/skill_icon_loader.h"
#include "features/battle/state/rules/commands/button_models.h"

namespace engine {
class Button;
}

namespace battle {

class CommandSkillEmptyView;
class CommandSkillView;
class CommandSwitchView;
class SkillDescriptionView;

class CommandViewController : public engine::Component {
 public:
  CommandViewController();
  ~CommandViewController() override;

  // Call once. The character and `share` must outlive the updates of the panel.
  void Initialize(const BattleCharacterData& character, const SkillIcons& icons, SwitchReserveShare& share);
  void UpdateButtons();

  int MaxSkillNum() const { return static_cast<int>(skillViewRoots.size()); }
  CommandSwitchView& SwitchView() const;
  engine::Button* FindSkillButton(int number) const;  // null for an empty slot

  rx::Observable<const CommandDataSkill*> ObserveSkillClick() const { return skillClick; }

 private:
  void PlaceSkill(const CommandDataSkill& skill, const SkillIcons& icons, int slot);
  void PlaceEmptySlot(int slot, bool isLocked);

  engine::RefList<engine::SceneObject> skillViewRoots{this, "skillViewRoots", 3};
  engine::Template<CommandSkillView> skillViewTemplate{this, "skillViewTemplate"};
  engine::Template<CommandSkillEmptyView> skillEmptyTemplate{this, "skillEmptyTemplate"};
  engine::Ref<SkillDescriptionView> skillDescriptionView{this, "skillDescriptionView"};
  engine::Ref<CommandSwitchView> switchView{this, "switchView"};

  std::deque<SkillModel> skillModels;
  std::optional<SwitchModel> switchModel;
  std::map<int, engine::Weak<CommandSkillView>> skillViews;  // key: slot
  rx::Subject<const CommandDataSkill*> skillClick;
};

}  // namespace battle
