// What the settings screen tells of the account, and where its campaign codes go in.

#pragma once

#include "engine/scene/component.h"
#include "engine/task/task.h"

namespace engine {
class Button;
class InputField;
class Text;
}  // namespace engine

namespace home {

// The installation's identifier, which the support asks for.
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

// How many orbs the player has, and which of them were paid for.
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
  engine::Task<> submitting;  // one at a time
};

}  // namespace home
