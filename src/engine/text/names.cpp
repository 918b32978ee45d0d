#include "engine/text/names.h"

#include <algorithm>

namespace engine {
namespace {

// Returns the name in "game::Colour::Red"; "(game::Colour)7" and "7" have none.
std::string_view EnumeratorName(std::string_view value) {
  const auto name = value.substr(value.find_last_of(":)") + 1);
  return name.empty() || name[0] == '-' || (name[0] >= '0' && name[0] <= '9') ? "" : name;
}

}  // namespace

// The signature reads "… [with Enum = game::Colour; Enum …Values = {game::Colour::Red, (game::Colour)1, …}]".
std::vector<std::string_view> SplitEnumerators(std::string_view signature) {
  const auto begin = signature.rfind('<') + 1;
  auto list = signature.substr(begin, signature.rfind('>') - begin);
  std::vector<std::string_view> names;
  while (!list.empty()) {
    const auto enumerator = list.substr(0, list.find(','));
    names.push_back(EnumeratorName(enumerator));
    list.remove_prefix(std::min(list.size(), enumerator.size() + 2));
  }
  return names;
}

// The signature reads "… [with T = game::Colour; …]".
std::string_view LastName(std::string_view signature) {
  auto name = signature.substr(signature.find("T = ") + 4);
  name = name.substr(0, name.find_first_of(";]<"));
  return name.substr(name.rfind(':') + 1);
}

}  // namespace engine
