#include "app/save_data/save_text.h"

namespace app {

std::string ToSaveText(engine::DateTime value) { return value.ToString(); }

engine::DateTime FromSaveText(std::string_view text, engine::DateTime otherwise) {
  return engine::DateTime::Parse(text).value_or(otherwise);
}

}  // namespace app
