#include "features/gvg/war/rules/war_texts.h"

#include <charconv>

#include "engine/text/format.h"
#include "engine/text/names.h"
#include "master/look_up.h"
#include "pmaster/system.pb.h"

namespace gvg {
namespace {

// An id is the group followed by the number with at least three digits.
std::optional<std::string> TextOfGroup(int group, int32_t number) {
  const auto digits = engine::Format("{0}{1:D3}", group, number);
  uint32_t id = 0;
  if (number < 0 || std::from_chars(digits.data(), digits.data() + digits.size(), id).ec != std::errc()) return {};
  const auto row = master::FirstWith<&pmaster::TextLang::id>(id);
  return row ? std::optional(row->text()) : std::nullopt;
}

}  // namespace

std::string FacilityName(eMapObjType type) {
  return TextOfGroup(71, static_cast<int32_t>(type)).value_or(engine::EnumName(type));
}

std::optional<std::string> GeneralMessageText(int32_t number) { return TextOfGroup(73, number); }

}  // namespace gvg
