// The dialog in which the leader sets the minimum power and job level for joining.

#pragma once

#include "engine/ui/input_field.h"
#include "engine/ui/text.h"
#include "engine/ui/toggle.h"
#include "features/social/party_menu/rules/required_stats.h"
#include "ui/dialogs/open_closable.h"

namespace social {

class ParticipationConditionView : public ui::ClosableDialogView<std::optional<RequiredStats>> {
 public:
  // `current` are the party's conditions. The numbers default to those last confirmed on this device.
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
