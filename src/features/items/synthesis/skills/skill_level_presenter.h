// The weapon-skill level-up: a weapon, one of its skills, and one item or copy for a try that may fail.

#pragma once

#include "features/items/synthesis/rules/weapon_skills.h"
#include "features/items/synthesis/skills/skill_level_views.h"

namespace items {

class SkillLevelPresenter : public SingleBasePresenter {
 public:
  SkillLevelPresenter(BlacksmithRootBehaviour& root, BlacksmithSkillLevelView& view);

 private:
  PossessionOffer BaseOffer() const override;
  void PickBase(const LightweightEquipment& piece) override;
  void SetupMaterialItem(Record base) override;
  void ShowPreview(const puser::Equipment& base) override;
  engine::Task<> Decide() override;

  std::optional<EquipmentActiveSkill> ChosenSkill(const puser::Equipment& base) const;
  const pmaster::Item* ChosenItem() const;
  const pmaster::Item* SlotItem(size_t index, const puser::Equipment& base) const;
  SkillTry NextTry(const puser::Equipment& base) const;

  void ChooseSkill(std::optional<size_t> next);
  void ClickItem(const pmaster::Item* item);
  void OpenDetail();
  bool ShowMaterials(const puser::Equipment& base);  // returns whether the player has any
  engine::Task<> TryWithItem(ui::PriceQuestion question, const pmaster::Item& item);
  engine::Task<> TryWithCopy(ui::PriceQuestion question, uint64_t copyId);
  // `repeatedTries` is 0 for a single try.
  engine::Task<> ShowOutcome(SkillTry before, uint32_t repeatedTries, RequestLocks& locks);

  BlacksmithSkillLevelView& view;
  std::optional<size_t> slot;  // of the chosen skill
};

}  // namespace items
