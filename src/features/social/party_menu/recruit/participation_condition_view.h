// Where the leader says how strong a player must be to join.

#pragma once

#include "engine/ui/input_field.h"
#include "engine/ui/text.h"
#include "engine/ui/toggle.h"
#include "features/social/party_menu/rules/required_stats.h"
#include "ui/dialogs/open_closable.h"

namespace social {

class ParticipationConditionView : public ui::ClosableDialogView<std::optional<RequiredStats>> {
 public:
  // What the party requires now. The numbers are those that the device confirmed last.
  void Setup(const RequiredStats& current);

 private:
  void Created() override;
  void Decide();

  engine::Ref<engine::Toggle> powerToggle{this, "powerToggle"}, jobLvToggle{this, "jobLvToggle"};
  engine::Ref<engine::InputField> requiredPower{this, "requiredPower"}, requiredJobLv{this, "requiredJobLv"};
  engine::Ref<engine::Text> yourPower{this, "yourPower"}, yourJobLv{this, "yourJobLv"};
  engine::Ref<engine::Button> okButton{this, "okButton"};
};

}  // namespace social
