// Selects the font size of a text by rules: smaller if it would overflow or if it is long.

#pragma once

#include <map>
#include <vector>

#include "engine/scene/component.h"
#include "engine/ui/text_metrics.h"

namespace engine {
class Text;
}

namespace ui {

struct FontSizeRule {
  enum class Mode { Disabled = 0, OverflowHorizontal = 1, OverflowVertical = 2, MinLength = 3 };
  Mode mode = Mode::Disabled;
  int minLength = 0;  // in characters
  int size = 0;
  bool operator==(const FontSizeRule&) const = default;
};
void ReadValue(const engine::Layout& layout, FontSizeRule& rule);

// Sets the size each frame. The choice for a text is kept, even if its rectangle changes later.
class FontSizeSwitcher : public engine::Component {
 public:
  // The first matching rule applies, tested with the text at the default size.
  void SetRules(int defaultSize, std::vector<FontSizeRule> rules);

 protected:
  void Created() override;
  void LateUpdate() override;

 private:
  int Decide() const;

  engine::Setting<int> defaultSize{this, "defaultSize"};
  engine::Setting<std::vector<FontSizeRule>> rules{this, "rules"};
  engine::Weak<engine::Text> text;
  std::map<std::pair<std::string, engine::TextStyle>, int> decided;
};

}  // namespace ui
