// The tabs of the equipment detail: stats, skills, runes and awakening.

#pragma once

#include "engine/ui/plate.h"
#include "engine/ui/scroll_area.h"
#include "features/character/skills/active_skill_detail_view.h"
#include "features/character/skills/passive_skill_detail_view.h"
#include "features/character/stats/parameter_list_view.h"
#include "features/items/equipment/rules/equipment_information.h"
#include "features/items/equipment/runes/rune_slot_view.h"
#include "ui/tabs/tab_button_group.h"

namespace items {

class LightweightEquipment;

// Shows one piece of equipment across several tabs. Each Fill method writes one tab's widgets and
// ShowPage picks the visible tab, so filling and switching are separate calls. FillDetail has two
// private helpers, one taking the lightweight piece and one its user record. The widgets are
// references constructed with this component and a name string.
class EquipmentInformationView : public engine::Component {
 public:
  // Hands out the group itself, so that the owner of this view can react to tab changes and call
  // ShowPage.
  ui::TabButtonGroup& Tabs() const { return *tabGroup; }
  void ShowPage(EquipmentInformationTab tab);  // from its top

  void FillDetail(const LightweightEquipment& equipment);
  void FillSkills(const LightweightEquipment& equipment);
  // Takes prepared rows where its neighbours take the piece, because runes come from an observable
  // that may have to wait for a server reply.
  void FillRunes(const std::vector<RuneSlotRow>& rows);
  void FillAwakening(const LightweightEquipment& equipment);

 private:
  void FillGrowth(const LightweightEquipment& equipment);
  void FillParameters(const puser::Equipment& equipment);

  using Text = engine::Ref<engine::Text>;
  using Page = engine::Ref<engine::SceneObject>;
  using ParameterList = engine::Ref<character::ParameterListView>;
  // One alias for the skill, rune and awakening lists, which differ only in their row component.
  template <class Row>
  using Rows = engine::Nested<ui::RecyclePrefab<Row>>;

  engine::Ref<ui::TabButtonGroup> tabGroup{this, "tabGroup"};
  engine::Ref<engine::ScrollArea> scrollRect{this, "scrollRect"};

  // The detail, skill and awakening tabs each have a root object here; the rune tab is represented
  // by its list alone.
  Page detailRoot{this, "detailRoot"};
  engine::Ref<engine::Plate> categoryBackground{this, "categoryBackground"};
  Text categoryNameText{this, "categoryNameText"}, jobNameText{this, "jobNameText"};
  engine::Ref<engine::Image> jobIconImage{this, "jobIconImage"};
  engine::Ref<engine::SceneObject> specialCostumeObj{this, "specialCostumeObj"};
  Text levelText{this, "levelText"}, limitBreakText{this, "limitBreakText"};
  Text enhancementText{this, "enhancementText"}, awakeningText{this, "awakeningText"};
  ParameterList specialParameterListView{this, "specialParameterListView"};
  ParameterList basicParameterListView{this, "basicParameterListView"};
  ParameterList otherParameterListView{this, "otherParameterListView"};
  ParameterList optionParameterListView{this, "optionParameterListView"};

  Page skillRoot{this, "skillRoot"};
  Rows<character::ActiveSkillDetailView> activeSkills{this, "activeSkills"};
  Rows<character::PassiveSkillDetailView> supportSkills{this, "supportSkills"};
  // Separate from the two skill lists, as is emptyAwakeningText from the awakening widgets, so a
  // tab without content can carry a message.
  Text emptySkillText{this, "emptySkillText"};

  Rows<RuneDetailView> runes{this, "runes"};

  Page awakenRoot{this, "awakenRoot"};
  Text levelAwakeningText{this, "levelAwakeningText"}, powerAwakeningText{this, "powerAwakeningText"};
  Text emptyAwakeningText{this, "emptyAwakeningText"};
  ParameterList awakenParameterListView{this, "awakenParameterListView"};
  Rows<character::PassiveSkillDetailView> awakenSkills{this, "awakenSkills"};
};

}  // namespace items
