#include "features/character/growth/rules/nickname.h"

#include "app/text/text_verifier.h"
#include "engine/text/blank.h"
#include "engine/text/characters.h"

namespace character {

bool HasNicknameLength(std::string_view nickname) {
  return !engine::IsBlank(nickname) && engine::CountCharacters(nickname) <= kMaxNicknameLength;
}

std::optional<app::LocalizedFormatString> NicknameRefusal(std::string_view nickname) {
  if (!app::TextVerifierWithNgWords::Instance().IsValidText(nickname)) return app::Term("Dialog/ErrorNGWordName");
  if (!app::TextVerifierWithCanNotUse::IsValidName(nickname)) return app::Term("Dialog/ErrorCanNotUseCharacter");
  return std::nullopt;
}

}  // namespace character
