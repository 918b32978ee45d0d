// Buttons with a common interface, so that a window can show, hide and update them all.

#pragma once

#include "engine/rx/subject.h"
#include "engine/scene/component.h"
#include "ui/texts/localize_format_text.h"

namespace engine {
class Button;
class InputField;
}  // namespace engine

namespace ui {

class BadgeView;

class ButtonBasic : public engine::Component {
 public:
  ButtonBasic();
  ~ButtonBasic() override;

  void SetShow(bool isShown);
  bool IsShow() const;
  void SetInteractable(bool isInteractable);
  rx::Observable<rx::Unit> ObserveButtonOnClick() const;

  // Asks the button's owner to update it.
  void RequestUpdate() { updateEvent.OnNext({}); }
  rx::Observable<rx::Unit> ObserveUpdateEvent() const { return updateEvent; }

 private:
  engine::Ref<engine::Button> button{this, "button"};
  rx::Subject<rx::Unit> updateEvent;
};

class ButtonBadge : public ButtonBasic {
 public:
  ButtonBadge();
  ~ButtonBadge() override;

  void SetShowBadge(bool isShown);

 private:
  engine::Ref<BadgeView> badge{this, "badge"};
};

// A button whose label has a term with placeholders.
class ButtonLocalize : public ButtonBasic {
 public:
  template <class... T>
  void TextFormat(const T&... args) {
    text->TextFormat(args...);
  }

 private:
  engine::Ref<LocalizeFormatText> text{this, "text"};
};

// A button beside an input field.
class ButtonSearch : public ButtonBasic {
 public:
  ButtonSearch();
  ~ButtonSearch() override;

  const std::string& InputText() const;
  void SetInputText(std::string text);
  void SetCharacterLimit(size_t limit);  // 0 means no limit

 private:
  engine::Ref<engine::InputField> inputField{this, "inputField"};
};

}  // namespace ui
