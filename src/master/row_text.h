// Shorthands for records that people write in Protocol Buffers text format:
//
//   text_name: "Iron ring"                a text in place of its id
//   open_date: "today-3"                  04:00 of a game day, counted from today; also "now", and for start_ts
//   close_date: "round14+7"               the same, counted from the first day of the present round of 14 days
//   row { lv: 1..30 exp: 10..300 }        a row for each step of the line's first range; the others grow evenly

#pragma once

#include <cstdint>
#include <map>
#include <string>
#include <string_view>
#include <vector>

namespace master {

// Splits text format into words, strings, comments and single characters; joined, they are the text again.
std::vector<std::string_view> SplitTextFormat(std::string_view text);

// Rounds follow each other without a pause, counted from a Monday.
inline constexpr int64_t kFirstRound = 1'704'049'200;  // 2024-01-01 04:00 on the server's clock
// When the game day began, in Unix seconds.
int64_t BeginOfGameDay(int64_t unixTime);

class RowText {
 public:
  explicit RowText(int64_t unixNow, int64_t firstRound = kFirstRound) : now(unixNow), firstRound(firstRound) {}

  // Plain text format. Everything stays on its line, so a parser's messages point to the source. FormatError for a
  // range that would repeat other rows too.
  std::string Expand(std::string_view text);
  // The texts that were replaced so far, still quoted, by their ids. An id follows from its text.
  const std::map<uint32_t, std::string>& Texts() const { return texts; }

 private:
  std::string ExpandString(std::string_view field, std::string_view quoted);
  uint32_t IdOf(std::string_view quoted);

  int64_t now, firstRound;
  std::map<uint32_t, std::string> texts;
};

}  // namespace master
