/*
 * Turns a navigator's id into a localized name and a portrait file name, and rejects ids out of
 * range.
 */
#include "features/story/tutorials/screen/navigator.h"

#include "engine/errors.h"

namespace story {
namespace {

void RequireNavigator(uint32_t id) {
  constexpr uint32_t kCompanions = 4;
  if (id < 1 || id > kCompanions) throw engine::ArgumentError(engine::Format("Invalid navigator id {0}", id), "id");
}

}  // namespace

NavigatorPreset NavigatorPreset::Of(uint32_t id) {
  RequireNavigator(id);
  return {id, app::Term(engine::Format("Tutorial/Navigator{0}", id))};
}

std::string NavigatorPreset::Portrait() const {
  constexpr uint32_t kPortraits = 360000000;
  // The default id 0 throws here, so check for it first. Id 3 gives "360000003".
  RequireNavigator(id);
  return std::to_string(kPortraits + id);
}

}  // namespace story
