// A rune's name, rarity, power and stats. A material rune says what it is good for instead of its power.

#pragma once

#include "features/character/stats/combat_power_value_view.h"
#include "features/character/stats/parameter_element_view.h"
#include "features/common/icons/rarity_mark_view.h"
#include "ui/lists/recycle_prefab.h"

namespace pmaster {
class Rune;
}
namespace puser {
class Rune;
}

namespace items {

class RuneDetailsView : public engine::Component {
 public:
  // A rune that isn't owned has no options.
  void Setup(const pmaster::Rune& rune, uint32_t level);
  // Shows the options, too.
  void Setup(const pmaster::Rune& rune, const puser::Rune& owned);
  void Show() { Object().SetActive(true); }
  void Hide() { Object().SetActive(false); }

 private:
  engine::Ref<common::RarityMarkViewLight> rareMarkView{this, "rareMarkView", engine::Optional};
  engine::Ref<engine::Text> runeNameView{this, "runeNameView"};
  engine::Ref<character::CombatPowerValueView> runePowerView{this, "runePowerView"};
  engine::Ref<engine::Text> descriptionText{this, "descriptionText"};
  engine::Nested<ui::RecyclePrefab<character::ParameterElementView>> parameterViews{this, "parameterViews"};
};

}  // namespace items
