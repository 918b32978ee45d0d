// The account page of the settings: identifier, orbs and campaign codes.

#pragma once

#include "engine/scene/component.h"
#include "engine/task/task.h"

namespace engine {
class Button;
class InputField;
class Text;
}  // namespace engine

namespace home {

// Copies the installation's identifier, which players send to the support, to the clipboard.
void CopyAccountId();

class AccountUUIDView : public engine::Component {
 public:
  AccountUUIDView();
  ~AccountUUIDView() override;

 protected:
  void Created() override;

 private:
  engine::Ref<engine::Text> textComponent{this, "textComponent"};
  engine::Ref<engine::Button> buttonToCopyToClipboard{this, "buttonToCopyToClipboard"};
};

// The number of orbs, with the paid ones apart.
class OrbDetailsView : public engine::Component {
 public:
  OrbDetailsView();
  ~OrbDetailsView() override;

 protected:
  void Created() override;

 private:
  engine::Ref<engine::Text> freeBlueOrbQuantityView{this, "freeBlueOrbQuantityView"};
  engine::Ref<engine::Text> paidBlueOrbQuantityView{this, "paidBlueOrbQuantityView"};
  engine::Ref<engine::Text> redOrbQuantityView{this, "redOrbQuantityView"};
};

class CampaignCodeForm : public engine::Component {
 public:
  CampaignCodeForm();
  ~CampaignCodeForm() override;

 protected:
  void Created() override;

 private:
  engine::Ref<engine::InputField> codeInputField{this, "codeInputField"};
  engine::Ref<engine::Button> buttonToSubmit{this, "buttonToSubmit"};
  engine::Task<> submitting;  // only one code is sent at a time
};

}  // namespace home
