// Shorthands in tables that are written in Protocol Buffers text format:
//
//   text_name: "Iron ring"                a text in place of its id
//   open_date: "today-3"                  04:00 of a game day, counted from today; also "now", and for start_ts
//   close_date: "round14+7"               the same, counted from the first day of the current 14-day round
//   row { lv: 1..30 exp: 10..300 }        a row for each step of the line's first range; the others grow evenly

#pragma once

#include <cstdint>
#include <map>
#include <string>
#include <string_view>
#include <vector>

namespace master {

// Splits text format into words, strings, comments and single characters. Their concatenation is the original text.
std::vector<std::string_view> SplitTextFormat(std::string_view text);

// Both return Unix seconds, for the time zone of the game's clock. Recurring events run in rounds without a pause,
// counted from a Monday.
int64_t FirstRound();
int64_t BeginOfGameDay(int64_t unixTime);

class RowText {
 public:
  explicit RowText(int64_t unixNow, int64_t firstRound = FirstRound()) : now(unixNow), firstRound(firstRound) {}

  // Converts shorthands to plain text format. Line numbers stay the same, so that a parser's messages fit the source.
  // Throws FormatError for a range that would also repeat neighbouring rows.
  std::string Expand(std::string_view text);
  // The replaced texts by id, still in quotes. An id is derived from its text.
  const std::map<uint32_t, std::string>& Texts() const { return texts; }

 private:
  std::string ExpandString(std::string_view field, std::string_view quoted);
  uint32_t IdOf(std::string_view quoted);

  int64_t now, firstRound;
  std::map<uint32_t, std::string> texts;
};

}  // namespace master
