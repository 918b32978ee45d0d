#include "ui/buttons/button_parts.h"

#include "engine/scene/scene_object.h"
#include "engine/ui/button.h"
#include "engine/ui/input_field.h"
#include "ui/buttons/badge_view.h"

namespace ui {

ButtonBasic::ButtonBasic() = default;
ButtonBasic::~ButtonBasic() = default;

void ButtonBasic::SetShow(bool isShown) { Object().SetActive(isShown); }
bool ButtonBasic::IsShow() const { return Object().IsActive(); }
void ButtonBasic::SetInteractable(bool isInteractable) { button->SetInteractable(isInteractable); }
rx::Observable<rx::Unit> ButtonBasic::ObserveButtonOnClick() const { return button->ObserveClick(); }

ButtonBadge::ButtonBadge() = default;
ButtonBadge::~ButtonBadge() = default;

void ButtonBadge::SetShowBadge(bool isShown) { isShown ? badge->Show(0) : badge->Hide(); }

ButtonSearch::ButtonSearch() = default;
ButtonSearch::~ButtonSearch() = default;

const std::string& ButtonSearch::InputText() const { return inputField->String(); }
void ButtonSearch::SetInputText(std::string text) { inputField->SetText(std::move(text)); }
void ButtonSearch::SetCharacterLimit(size_t limit) { inputField->SetCharacterLimit(limit); }

}  // namespace ui
