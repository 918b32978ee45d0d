// The bonuses to eight stats from one source, such as a skill board or the titles.
//
//   ui::OpenClosable<CombatPowerDetailDialogView>([gains](auto& view) { view.Setup(gains); });

#pragma once

#include <map>

#include "engine/ui/text.h"
#include "features/character/stats/rules/parameter_set.h"
#include "proto/enum_battle.pb.h"
#include "ui/dialogs/open_closable.h"

namespace common {

class CombatPowerDetailDialogView : public ui::InformationDialogView {
 public:
  void Setup(const character::ParameterSet& gains);
  void Setup(const std::map<proto::TargetParam::Enum, double>& gains);

 private:
  engine::RefList<engine::Text> names{this, "names", 8};
  engine::RefList<engine::Text> values{this, "values", 8};
};

}  // namespace common
