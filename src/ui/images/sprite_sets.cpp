#include "ui/images/sprite_sets.h"

#include "engine/errors.h"
#include "engine/text/format.h"

namespace ui {
namespace {

auto FindSprite(const std::vector<engine::SpritePtr>& sprites, std::string_view name) {
  return std::ranges::find_if(sprites, [name](const auto& sprite) { return sprite && sprite->name == name; });
}

}  // namespace

const engine::SpritePtr& SpriteNumber::Get(size_t digit) const {
  if (digit < sprites.size()) return sprites[digit];
  throw engine::ArgumentOutOfRange(engine::Format("Number out of range {0}/{1}.", digit, sprites.size()), "index");
}

const engine::SpritePtr& SpriteArray::Get(size_t index) const {
  if (index < sprites.size()) return sprites[index];
  throw engine::ArgumentOutOfRange(engine::Format("Out of range. {0}/{1}.", index, sprites.size()), "index");
}

bool Atlas::ContainsSpriteKey(std::string_view key) const { return FindSprite(sprites, key) != sprites.end(); }

const engine::SpritePtr& Atlas::Get(std::string_view key) const {
  if (const auto found = FindSprite(sprites, key); found != sprites.end()) return *found;
  throw engine::ArgumentError(engine::Format("Atlas {0} Key not found {1}", name, key), "key");
}

void ReadValue(const engine::Layout& layout, SpriteNumber& value) { layout.Read(value.sprites); }
void ReadValue(const engine::Layout& layout, SpriteArray& value) { layout.Read(value.sprites); }

void ReadValue(const engine::Layout& layout, Atlas& value) {
  engine::ReadIfGiven(layout, "name", value.name);
  engine::ReadIfGiven(layout, "sprites", value.sprites);
}

}  // namespace ui
