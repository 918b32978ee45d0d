// Shorthands for records that people write in Protocol Buffers text format:
//
//   text_name: "Iron ring"                a text in place of its id
//   open_date: "today-3"                  04:00 of a game day, counted from today; also "now", and for start_ts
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

class RowText {
 public:
  explicit RowText(int64_t unixNow) : now(unixNow) {}

  // Plain text format. Everything stays on its line, so a parser's messages point to the source. FormatError for a
  // range that would repeat other rows too.
  std::string Expand(std::string_view text);
  // The texts that were replaced so far, still quoted, by their ids. An id follows from its text.
  const std::map<uint32_t, std::string>& Texts() const { return texts; }

 private:
  std::string ExpandString(std::string_view field, std::string_view quoted);
  uint32_t IdOf(std::string_view quoted);

  int64_t now;
  std::map<uint32_t, std::string> texts;
};

}  // namespace master
