/*
 * Splits the member list of DATA_FIELDS into names and checks a layout's keys against them.
 */
#include "figures/data/data_fields.h"

#include <algorithm>

#include "engine/errors.h"

namespace figures {

std::string_view FieldReader::TakeName(std::string_view& names) {
  // From ", b, c" this skips two characters, then "b" is taken and ", c" is left; min covers an
  // empty rest.
  names.remove_prefix(std::min(names.find_first_not_of(", "), names.size()));
  const std::string_view name = names.substr(0, names.find(','));
  names.remove_prefix(name.size());
  known.push_back(name);
  return name;
}

void FieldReader::RejectUnknownKeys() const {
  for (const std::string& key : layout.Names()) {
    if (std::ranges::find(known, key) == known.end()) throw engine::FormatError("Unknown key '" + key + "'.");
  }
}

}  // namespace figures
