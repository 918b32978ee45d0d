/*
 * Fills the command panel of one character. Initialize walks the character's skills in order, puts
 * a skill view or an empty view into each slot, and binds the switch button last. The views are
 * bound to models that are stored here, and UpdateButtons updates those models. A skill click
 * leaves as a pointer to the character's own skill data.
 */
#include "features/battle/commands/buttons/command_view_controller.h"

#include <set>

#include "engine/log.h"
#include "engine/scene/instantiate.h"
#include "engine/text/format.h"
#include "engine/ui/button.h"
#include "features/battle/commands/buttons/command_messages.h"
#include "features/battle/commands/buttons/command_skill_view.h"
#include "features/battle/commands/buttons/command_switch_view.h"

namespace battle {

CommandViewController::CommandViewController() = default;
CommandViewController::~CommandViewController() = default;

void CommandViewController::Initialize(const BattleCharacterData& character, const SkillIcons& icons,
                                       SwitchReserveShare& share) {
  // `slot` is the next free slot and only grows. With 3 slots, skillCommandSlotNum 2 and one skill
  // of number 1, slot 0 becomes empty but unlocked, the skill takes slot 1, and slot 2 becomes
  // empty and locked. The cap keeps a large skill number from reaching past the last root.
  int slot = 0;
  const auto leaveEmptyUntil = [&](int end) {
    for (; slot < std::min(end, MaxSkillNum()); ++slot) PlaceEmptySlot(slot, slot >= character.skillCommandSlotNum);
  };

  std::set<int> ids;
  for (const CommandDataSkill& skill : character.commandDataSkills) {
    if (skill.data.normal) continue;
    // If the number is below `slot`, this places nothing and the skill takes the next free slot.
    leaveEmptyUntil(skill.data.number);
    if (slot >= MaxSkillNum()) {
      engine::LogError(engine::Format("Over limit skill command slot view. count:{0}, max:{1}.", slot, MaxSkillNum()));
      break;
    }
    // A duplicate is only logged and still gets its slot.
    if (!ids.insert(skill.data.id).second)
      engine::LogWarning(engine::Format("Duplicate skill id. id:{0}.", skill.data.id));
    PlaceSkill(skill, icons, slot++);
  }
  leaveEmptyUntil(MaxSkillNum());

  // The model is built inside the optional first, so the view is bound to the stored object. A
  // second emplace would destroy a model that is still bound.
  switchView->BindTo(switchModel.emplace(character.switchCommand, share), subscriptions);
}

void CommandViewController::UpdateButtons() {
  for (SkillModel& model : skillModels) model.Update();
  // A panel that got no character has no switch model, yet the command bar updates it too.
  if (switchModel) switchModel->Update();
}

CommandSwitchView& CommandViewController::SwitchView() const { return *switchView; }

engine::Button* CommandViewController::FindSkillButton(int number) const {
  const auto found = skillViews.find(number);
  return found == skillViews.end() ? nullptr : &found->second->Button();
}

void CommandViewController::PlaceSkill(const CommandDataSkill& skill, const SkillIcons& icons, int slot) {
  const auto icon = icons.find(skill.data.iconName);
  // A missing icon doesn't drop the skill: the view gets null for the texture.
  if (icon == icons.end()) engine::LogWarning(engine::Format("Texture not found. id:{0}.", skill.data.id));

  CommandSkillView& view = engine::InstantiateChild(*skillViewTemplate, *skillViewRoots[static_cast<size_t>(slot)]);
  skillViews[slot] = &view;
  view.Initialize(skill.RelatedNumber(), skill.data.level, icon == icons.end() ? nullptr : icon->second);
  // Growing a deque at its end leaves references to its elements valid, so earlier views keep
  // their models.
  view.BindTo(skillModels.emplace_back(skill), subscriptions);
  // Both handlers refer to the skill inside the character's list, so its elements must not move
  // while the panel is subscribed.
  subscriptions << view.ObserveClick().Subscribe([this, &skill](rx::Unit) { skillClick.OnNext(&skill); });
  subscriptions << view.ObserveLongPress().Subscribe([this, &skill](bool isHeld) {
    if (!isHeld) return skillDescriptionView->Hide();
    skillDescriptionView->SetDescription(skill.data.name, skill.data.detail);
    skillDescriptionView->Show();
  });
}

void CommandViewController::PlaceEmptySlot(int slot, bool isLocked) {
  engine::InstantiateChild(*skillEmptyTemplate, *skillViewRoots[static_cast<size_t>(slot)]).Initialize(isLocked);
}

}  // namespace battle
