/*
 * Checks names and texts that players enter, and words the age of a server date. The checks return
 * the term of the first fault they find, so their order decides which message a player sees when
 * several apply.
 */
#include "features/guild/hall/rules/guild_texts.h"

#include "app/clock/app_date_time.h"
#include "app/text/localized_format_string.h"
#include "app/text/text_verifier.h"
#include "engine/text/blank.h"
#include "engine/text/characters.h"

namespace guild {

using app::AppDateTime;

std::string GetDateString(const std::string& serverDate) {
  const auto date = AppDateTime::TryParseDateTime(serverDate);
  if (!date) return "";
  const engine::TimeSpan past = AppDateTime::Now() - *date;
  // Dates a full day or more old have to be dealt with first, because Hours() below leaves out
  // whole days. An age of 90 minutes passes both checks and becomes 1 hour and 30 minutes; exactly
  // 2 hours uses the shorter text without minutes.
  if (past.TotalDays() >= 1) return date->ToString("yyyy/MM/dd");
  if (past.TotalHours() < 1) return app::Term("Guild/HistoryDateMinutesAgo", past.Minutes());
  if (past.Minutes() == 0) return app::Term("Guild/HistoryDateHoursAgo", past.Hours());
  return app::Term("Guild/HistoryDateHoursAndMinutesAgo", past.Hours(), past.Minutes());
}

const char* FindFaultInName(const std::string& name) {
  if (engine::IsBlank(name)) return "Guild/GuildFormedDialogErrorEmptyName";
  if (!app::TextVerifierWithCanNotUse::IsValidName(name)) return "Dialog/ErrorCanNotUseCharacter";
  if (!app::TextVerifierWithNgWords::Instance().IsValidText(name)) return "Dialog/ErrorNGWordName";
  // Counts characters, not bytes: 12 are allowed, 13 are too long.
  return engine::CountCharacters(name) > kNameMaxLength ? "Guild/GuildFormedDialogErrorLongName" : nullptr;
}

const char* FindFaultInText(const std::string& text, size_t maxLength) {
  if (engine::CountCharacters(text) > maxLength) return "Guild/DialogDescriptionEditLongText";
  // Only a truly empty text gets this term. One made of blanks alone goes on to the last check,
  // where it shares the term for forbidden words.
  if (text.empty()) return "Guild/NoInputText";
  if (!app::TextVerifierWithCanNotUse::IsValidText(text)) return "Dialog/ErrorCanNotUseCharacter";
  return engine::IsBlank(text) || !app::TextVerifierWithNgWords::Instance().IsValidText(text) ? "Dialog/ErrorNGWordText"
                                                                                              : nullptr;
}

}  // namespace guild
