// Lists of sprites in a layout, which code accesses by digit, index or name.

#pragma once

#include "engine/ui/layout_values.h"

namespace ui {

struct SpriteNumber {
  std::vector<engine::SpritePtr> sprites;
  const engine::SpritePtr& Get(size_t digit) const;  // throws ArgumentOutOfRange
};

struct SpriteArray {
  std::vector<engine::SpritePtr> sprites;
  const engine::SpritePtr& Get(size_t index) const;  // throws ArgumentOutOfRange
};

struct Atlas {
  std::string name;
  std::vector<engine::SpritePtr> sprites;
  bool ContainsSpriteKey(std::string_view key) const;
  const engine::SpritePtr& Get(std::string_view key) const;  // throws ArgumentError
};

// Reads a list of sprites; an atlas is { "name": …, "sprites": [ … ] }.
void ReadValue(const engine::Layout& layout, SpriteNumber& value);
void ReadValue(const engine::Layout& layout, SpriteArray& value);
void ReadValue(const engine::Layout& layout, Atlas& value);

}  // namespace ui
