/*
 * Converts between the state of a control and the text that is saved for its setting. Import()
 * puts a text into the control and Export() reads it back, so callers can treat all rows alike
 * through the base class. The key from the layout identifies the setting and also selects its
 * label.
 */
#include "features/home/settings/configuration_items.h"

#include <cstdlib>

#include "app/text/localized_format_string.h"
#include "engine/text/format.h"
#include "engine/ui/text.h"
#include "engine/ui/toggle.h"
#include "ui/controls/radio_button_group.h"
#include "ui/controls/slider_with_button.h"

namespace home {

using app::Term;
using engine::Format;

ConfigurationItem::ConfigurationItem() = default;
ConfigurationItem::~ConfigurationItem() = default;
// The key "BattleResultAuto" gives the term "Settings/BattleResultAuto", so each key in the layout
// needs a term of that form.
void ConfigurationItem::Created() { label->SetText(Term(Format("Settings/{0}", Key()))); }

ConfigurationItemBySlider::ConfigurationItemBySlider() = default;
ConfigurationItemBySlider::~ConfigurationItemBySlider() = default;
void ConfigurationItemBySlider::Import(const std::string& value) {
  // A text that doesn't start with a number sets the slider to 0, because strtof() then returns 0.
  slider->SetValue(std::strtof(value.c_str(), nullptr));
}
std::string ConfigurationItemBySlider::Export() const { return engine::ToString(slider->Value()); }
ui::SliderWithButton& ConfigurationItemBySlider::Slider() const { return *slider; }

ConfigurationItemByRadioButton::ConfigurationItemByRadioButton() = default;
ConfigurationItemByRadioButton::~ConfigurationItemByRadioButton() = default;
void ConfigurationItemByRadioButton::Import(const std::string& value) { radioButtonGroup->SelectByValue(value); }
std::string ConfigurationItemByRadioButton::Export() const { return radioButtonGroup->SelectedValue(); }
rx::Observable<std::string> ConfigurationItemByRadioButton::ObserveSelectedValue() const {
  return radioButtonGroup->ObserveSelectedValue();
}

ConfigurationItemByToggle::ConfigurationItemByToggle() = default;
ConfigurationItemByToggle::~ConfigurationItemByToggle() = default;
// The comparison is exact: "on" or an empty text switches the toggle off, and Export() then
// returns "Off".
void ConfigurationItemByToggle::Import(const std::string& value) { toggle->SetOn(value == "On"); }
std::string ConfigurationItemByToggle::Export() const { return toggle->IsOn() ? "On" : "Off"; }

}  // namespace home
