/*
 * Captures views for stats, skills and buffs, filled by hand with sample values and master rows.
 * PanelAt gives several of them the same plate in different corners, so that one picture can hold
 * them all. The buff list is also closed with the back key, which is checked and not just
 * pictured.
 */
#include "features/character/skills/active_skill_detail_view.h"
#include "features/character/skills/passive_skill_detail_view.h"
#include "features/character/stats/buff_list/buff_list_view.h"
#include "features/character/stats/combat_power_value_view.h"
#include "features/character/stats/efficiency_views.h"
#include "features/character/stats/parameter_list_view.h"
#include "features/character/stats/rules/parameter_factory.h"
#include "gallery/gallery.h"
#include "master/master_repository.h"
#include "pmaster/passive_skill.pb.h"
#include "scene/back_key_event.h"

namespace character {
namespace {

// The raw text stops right after an opening quote, and the tail closes both the quote and the
// object, so "UpperLeft" ends the JSON with "@at": "UpperLeft" }. The place is inserted as it is
// and must not contain quotes or backslashes.
std::string PanelAt(const std::string& place) {
  return R"({ "@plate": { "color": "panel", "radius": 24 }, "@padding": "medium", "@margin": "large", "@width": 860, "@at": ")" +
         place + "\" }";
}

TEST_F(Gallery, StatLists) {
  Open();
  const auto total = ParameterFactory::CreateByTotal();
  auto enhanced = total->Parameter();
  // Adds to a separate copy, so the original totals remain for comparison: the list gets Hp with a
  // difference of 420 and PhyAtk with one of 85.
  enhanced += {{Parameter::Hp, 420}, {Parameter::PhyAtk, 85}};
  Show<ParameterListView>(PanelAt("UpperLeft"))
      .SetParameters(DisplayParameter::Basics(), total->Parameter(), enhanced, true);
  Show<ParameterListView>(PanelAt("UpperRight"))
      .SetParameters(DisplayParameter::Others(), {{Parameter::FireAtk, 0.12},
                                                  {Parameter::WaterResist, 0.05},
                                                  {Parameter::PoisonResist, 0.3},
                                                  {Parameter::ExpUp, 0.025}});
  Show<CombatPowerValueView>(R"({ "@at": "MiddleCenter", "@offset": [0, -60] })").SetValue(total->Power());

  const auto& items = BattleEfficiencyItemDefinitionRepositoryByMaster::Instance();
  // The pairs cover three cases: 1200 and 1500 differ, 40 and 40 are equal, and 0 and 0.05 start
  // from nothing. Both efficiency views below get this same snapshot.
  const BattleEfficiencyModificationSnapshot granted(
      {{items.Find(2), 1200, 1500}, {items.Find(7), 40, 40}, {items.Find(63), 0, engine::Decimal(0.05f)}});
  Show<BattleEfficiencyDifferenceView>(PanelAt("LowerLeft")).SetDifference(granted);
  Show<BattleEfficiencyModificationSnapshotView>(PanelAt("LowerRight")).SetSnapshot(granted);
  Look();
}

TEST_F(Gallery, SkillDetails) {
  Open();
  auto& active = Show<ActiveSkillDetailView>(PanelAt("UpperLeft"));
  // This is a copy, so replacing the tags below doesn't change the repository's skill.
  auto skill = MasterActiveSkillRepository::Find(10303);
  skill.skillMetaTagIds = {1, 0, 2};
  active.SetMaster(skill);
  active.SetCurrentLevel(3);
  active.SetMaxLevel(10);

  // Takes the last row, so the table must not be empty.
  const auto& passive = *master::MasterRepository::Get<pmaster::PassiveSkill>().back();
  auto& locked = Show<PassiveSkillDetailView>(PanelAt("UpperRight"));
  locked.SetDescription("Support skill 1", PassiveSkillDescription::Create(passive));
  locked.SetLock("Unlocks at rarity UR");
  Show<SkillDetailContent>(PanelAt("LowerLeft")).SetModule(MasterActiveSkillRepository::Find(11201).GetSkillModule());
  Show<SkillDetailContent>(PanelAt("LowerRight")).SetModule(MasterActiveSkillRepository::Find(10601).GetSkillModule());
  Look();
}

TEST_F(Gallery, StatBuffList) {
  Open();
  auto& list = Show<BuffListViwe>(R"({ "@at": "UpperLeft", "@margin": "large" })");
  list.Setup();
  Press("button");
  Look();
  scene::BackKeyEvent::Press();
  // The button above opened the panel, and the back key must have hidden it again.
  EXPECT_FALSE(engine::Part<engine::SceneObject>(list, "panel").IsActive());
}

}  // namespace
}  // namespace character
