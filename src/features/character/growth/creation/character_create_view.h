// The form in which a new player picks the first job and a name, and its confirmation.

#pragma once

#include "engine/rx/subject.h"
#include "engine/ui/image.h"
#include "engine/ui/input_field.h"
#include "engine/ui/text.h"
#include "ui/dialogs/confirm_dialog.h"

namespace pmaster {
class Job;
}

namespace character {

class JobSelectionIconView : public engine::Component {
 public:
  void Show(const pmaster::Job& job);
  void SetSelected(bool isSelected) { selectedFrame->SetActive(isSelected); }
  rx::Observable<rx::Unit> ObserveClicked() const { return button->ObserveClick(); }

 private:
  engine::Ref<engine::Button> button{this, "button"};
  engine::Ref<engine::Image> icon{this, "icon"};
  engine::Ref<engine::Text> jobName{this, "jobName"};
  engine::Ref<engine::SceneObject> selectedFrame{this, "selectedFrame"};
};

class CharacterCreateConfirmationDialogView : public ui::ConfirmDialogView<> {
 public:
  static engine::Task<bool> Ask(const pmaster::Job& job, std::string nickname);

 private:
  void Created() override;

  engine::Ref<engine::Image> icon{this, "icon"};
  engine::Ref<engine::Text> jobName{this, "jobName"}, playerName{this, "playerName"};
};

class CharacterCreateView : public engine::Component {
 public:
  // Offers the first jobs of the master data, one for each icon, and selects the first.
  void Setup();

  const pmaster::Job& Job() const { return *job; }
  const std::string& Nickname() const { return inputField->String(); }
  // Only with a name of a valid length.
  rx::Observable<rx::Unit> ObserveCreateClicked() const;
  void SetInteractive(bool isInteractive) { createButton->SetInteractable(isInteractive); }

 private:
  void Created() override;
  void Select(size_t index, const pmaster::Job& selected);

  engine::RefList<JobSelectionIconView> jobIcons{this, "jobIcons", 3};
  engine::Ref<engine::Text> jobDescriptionText{this, "jobDescriptionText"}, nameRule{this, "nameRule"};
  engine::Ref<engine::InputField> inputField{this, "inputField"};
  engine::Ref<engine::SceneObject> promptMessage{this, "promptMessage"};
  engine::Ref<engine::Button> createButton{this, "createButton"};
  engine::Ref<engine::SceneObject> active{this, "active"}, inactive{this, "inactive"};  // the button's two looks
  engine::Checked<const pmaster::Job> job;
};

}  // namespace character
