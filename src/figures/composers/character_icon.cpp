/*
 * Loads a portrait as soon as its CharacterIcon is constructed, with the icon id's digits naming
 * both the bundle and the texture.
 */
#include "figures/composers/character_icon.h"

#include "engine/ui/layout_values.h"
#include "figures/data/bundle_request.h"

namespace figures {
namespace {

// Takes the name by value, because the constructor's temporary string is gone before loading ends.
engine::Task<engine::TexturePtr> LoadIconTexture(std::string name) {
  const BundleRequest request(name, {name}, assets::CacheLevel::Temporary);
  co_await request;
  const engine::TexturePtr icon = request.Get<engine::Texture>(name);
  if (!icon) engine::LogWarning("There is no character icon " + name + ".");
  co_return icon;
}

}  // namespace

CharacterIcon::CharacterIcon(uint32_t iconId) : loading(LoadIconTexture(std::to_string(iconId))) {}

}  // namespace figures
