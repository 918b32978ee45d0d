#include "features/social/party/rules/party_name.h"

#include "app/text/text_verifier.h"
#include "engine/text/blank.h"
#include "engine/text/characters.h"

namespace social::party {

bool HasPartyNameLength(std::string_view name) {
  constexpr size_t kLongest = 10;
  return !engine::IsBlank(name) && engine::CountCharacters(name) <= kLongest;
}

bool IsPartyName(std::string_view name) {
  return HasPartyNameLength(name) && app::TextVerifierWithCanNotUse::IsValidName(name);
}

}  // namespace social::party
