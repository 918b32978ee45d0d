// A power rating with its icon.

#pragma once

#include "app/text/number_text.h"
#include "engine/scene/component.h"
#include "engine/ui/text.h"

namespace character {

// Writes a rating with its digits grouped by commas. Color and value are set independently, so
// either can change without the other.
class CombatPowerValueView : public engine::Component {
 public:
  void SetValue(int64_t power) { valueText->SetText(app::ToCommaString(power)); }
  void SetColor(const engine::Color& color) { valueText->SetColor(color); }

 private:
  engine::Ref<engine::Text> valueText{this, "valueText"};
};

}  // namespace character
