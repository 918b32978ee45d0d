#include "app/save_data/save_text.h"

#include <limits>

#include "engine/text/format.h"

namespace app {

std::string ToSaveText(engine::DateTime value) { return value.ToString(); }
std::string ToSaveText(const glm::vec3& value) {
  return engine::Format("({0}, {1}, {2})", ToSaveText(value.x), ToSaveText(value.y), ToSaveText(value.z));
}

engine::DateTime FromSaveText(std::string_view text, engine::DateTime otherwise) {
  return engine::DateTime::Parse(text).value_or(otherwise);
}

glm::vec3 FromSaveText(std::string_view text, const glm::vec3& otherwise) {
  constexpr float none = std::numeric_limits<float>::quiet_NaN();
  const size_t first = text.find(", "), second = text.find(", ", first + 1);
  if (!text.starts_with('(') || !text.ends_with(')') || second >= text.size()) return otherwise;
  const glm::vec3 value(FromSaveText(text.substr(1, first - 1), none),
                        FromSaveText(text.substr(first + 2, second - first - 2), none),
                        FromSaveText(text.substr(second + 2, text.size() - second - 3), none));
  return value == value ? value : otherwise;  // no number equals nothing, not even itself
}

}  // namespace app
