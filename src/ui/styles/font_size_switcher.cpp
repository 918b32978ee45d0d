#include "ui/styles/font_size_switcher.h"

#include "engine/scene/scene_object.h"
#include "engine/text/characters.h"
#include "engine/ui/rect_transform.h"
#include "engine/ui/text.h"

namespace ui {
namespace {

using Mode = FontSizeRule::Mode;

bool Fits(const FontSizeRule& rule, const engine::Text& text, const engine::TextStyle& style) {
  const auto room = text.Rectangle().Size();
  switch (rule.mode) {
    case Mode::OverflowHorizontal:
      return engine::MeasureText(text.String(), style).x > room.x;
    case Mode::OverflowVertical:
      return engine::MeasureText(text.String(), style, room.x).y > room.y;
    case Mode::MinLength:
      return std::cmp_greater_equal(engine::CountCharacters(text.String()), rule.minLength);
    default:
      return false;
  }
}

}  // namespace

void ReadValue(const engine::Layout& layout, FontSizeRule& rule) {
  if (const auto given = layout["mode"]) given.Read(rule.mode);
  if (const auto given = layout["minLength"]) given.Read(rule.minLength);
  layout["size"].Read(rule.size);
}

void FontSizeSwitcher::SetRules(int size, std::vector<FontSizeRule> next) {
  defaultSize = size;
  rules = std::move(next);
  decided.clear();
}

void FontSizeSwitcher::Created() { text = Object().Get<engine::Text>(); }

int FontSizeSwitcher::Decide() const {
  auto style = text->Style();
  style.size = defaultSize;
  for (const auto& rule : rules.Get()) {
    if (Fits(rule, *text, style)) return rule.size;
  }
  return defaultSize;
}

void FontSizeSwitcher::LateUpdate() {
  if (!text) return;
  auto style = text->Style();
  style.size = 0;  // ignored in the comparison, as this component sets it
  const auto [size, isNew] = decided.try_emplace({text->String(), style});
  if (isNew) size->second = Decide();
  text->SetFontSize(size->second);
}

}  // namespace ui
