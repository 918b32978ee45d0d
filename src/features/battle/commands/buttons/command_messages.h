// Messages above the command buttons: the description of a skill whose button is held, and the reason why a command was
// refused.

#pragma once

#include <string>

#include "engine/scene/component.h"

namespace engine {
class Text;
}

namespace ui {
class TweenInvokerForWindow;
}

namespace battle {

// A message that fades in and out. Showing it again cancels a pending Hide.
class CommandPopup : public engine::Component {
 public:
  CommandPopup();
  ~CommandPopup() override;

  void Show();
  void Hide(double afterSeconds = 0);

 private:
  engine::Task<> FadeOut(double afterSeconds);

  engine::Ref<ui::TweenInvokerForWindow> invoker{this, "invoker", engine::OnSelf};
  engine::Task<> transition;
};

class SkillDescriptionView : public CommandPopup {
 public:
  SkillDescriptionView();
  ~SkillDescriptionView() override;

  void SetDescription(const std::string& name, const std::string& detail);

 private:
  engine::Ref<engine::Text> skillName{this, "skillName"}, skillDetail{this, "skillDetail"};
};

class CancelMessageDisplay : public CommandPopup {
 public:
  CancelMessageDisplay();
  ~CancelMessageDisplay() override;

  void ShowBriefly(const std::string& text);

 private:
  engine::Ref<engine::Text> label{this, "label"};
};

// Shows messages in several displays in turn, with the newest on top.
class CancelMessageView : public engine::Component {
 public:
  void Show(const std::string& text);

 private:
  engine::RefList<CancelMessageDisplay> displays{this, "displays", 3};
  size_t index = 0;
};

}  // namespace battle
