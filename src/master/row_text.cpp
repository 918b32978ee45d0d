#include "master/row_text.h"

#include <cctype>
#include <cmath>
#include <optional>
#include <utility>

#include "app/clock/app_date_time.h"
#include "app/clock/game_day.h"
#include "engine/errors.h"
#include "engine/text/parse_number.h"

namespace master {
namespace {

using app::AppDateTime;

bool IsWordCharacter(char c) { return std::isalnum(static_cast<unsigned char>(c)) || c == '_' || c == '.' || c == '-'; }
bool IsQuote(char c) { return c == '"' || c == '\''; }

size_t TokenEnd(std::string_view text, size_t start) {
  const char first = text[start];
  size_t end = start + 1;
  if (first == '#') return std::min(text.find('\n', start), text.size());
  if (IsQuote(first)) {
    while (end < text.size() && text[end] != first) end += text[end] == '\\' ? 2 : 1;
    return std::min(end + 1, text.size());
  }
  while (IsWordCharacter(first) && end < text.size() && IsWordCharacter(text[end])) ++end;
  return end;
}

struct NumberRange {
  double from, to;
  bool isWhole;

  static std::optional<NumberRange> Parse(std::string_view word) {
    const size_t dots = word.find("..");
    if (dots == std::string_view::npos) return std::nullopt;
    const auto from = engine::ParseNumber<double>(word.substr(0, dots)),
               to = engine::ParseNumber<double>(word.substr(dots + 2));
    if (!from || !to) return std::nullopt;
    return NumberRange{*from, *to, word.find('.') == dots && word.rfind('.') == dots + 1};
  }

  std::string At(int64_t step, int64_t lastStep) const {
    const double value = lastStep == 0 ? from : from + (to - from) * double(step) / double(lastStep);
    return isWhole ? std::to_string(std::llround(value)) : std::to_string(value);
  }
};

// A line with ranges such as `1..30`, from which it creates a line for each step.
class RangedLine {
 public:
  void Add(std::string_view text) {
    between.back() += text;
    if (text == "{") ++depth;
    if (text == "}" && --depth == 0) ++rows;
  }
  void Add(const NumberRange& range) {
    ranges.push_back(range);
    between.emplace_back();
  }

  void WriteTo(std::string& text) const {
    if (!ranges.empty() && rows > 1)
      throw engine::FormatError("A range repeats its whole line, so each row needs a line of its own: " + between[0]);
    const int64_t lastStep = ranges.empty() ? 0 : std::llround(std::abs(ranges[0].to - ranges[0].from));
    for (int64_t step = 0; step <= lastStep; ++step) {
      for (size_t i = 0; i < ranges.size(); ++i) text.append(between[i]).append(ranges[i].At(step, lastStep));
      text += between.back();
    }
  }

 private:
  std::vector<std::string> between{1};
  std::vector<NumberRange> ranges;
  int depth = 0, rows = 0;
};

constexpr int64_t kDay = 24 * 3600;

bool TakeWord(std::string_view& text, std::string_view word) {
  if (!text.starts_with(word)) return false;
  text.remove_prefix(word.size());
  return true;
}

// Parses the offset of a date in days: "", "+3" or "-3".
std::optional<int64_t> DaysAfter(int64_t begin, std::string_view text) {
  if (text.empty()) return begin;
  if (!TakeWord(text, "+") && !text.starts_with('-')) return std::nullopt;
  const auto days = engine::ParseNumber<int64_t>(text);
  return days ? std::optional(begin + *days * kDay) : std::nullopt;
}

std::optional<int64_t> RelativeDate(std::string_view text, int64_t now, int64_t firstRound) {
  if (text == "now") return now;
  if (TakeWord(text, "today")) return DaysAfter(BeginOfGameDay(now), text);
  if (!TakeWord(text, "round")) return std::nullopt;
  const size_t end = std::min(text.find_first_of("+-"), text.size());
  const auto length = engine::ParseNumber<int64_t>(text.substr(0, end));
  if (!length || *length <= 0) return std::nullopt;
  return DaysAfter(now - (now - firstRound) % (*length * kDay), text.substr(end));
}

}  // namespace

std::vector<std::string_view> SplitTextFormat(std::string_view text) {
  std::vector<std::string_view> tokens;
  for (size_t start = 0; start < text.size(); start += tokens.back().size())
    tokens.push_back(text.substr(start, TokenEnd(text, start) - start));
  return tokens;
}

int64_t FirstRound() { return AppDateTime::ToUnixTime(engine::DateTime(2024, 1, 1, app::ChangeHour)); }

int64_t BeginOfGameDay(int64_t unixTime) {
  return AppDateTime::ToUnixTime(app::Appdate(AppDateTime::FromUnixTime(unixTime)));
}

std::string RowText::Expand(std::string_view text) {
  std::string expanded;
  RangedLine line;
  std::string_view field;
  for (const auto token : SplitTextFormat(text)) {
    const char first = token.front();
    if (first == '#') continue;
    if (first == '\n') {
      std::exchange(line, {}).WriteTo(expanded);
      expanded += '\n';
    } else if (IsQuote(first)) {
      line.Add(ExpandString(field, token));
    } else if (!IsWordCharacter(first)) {
      line.Add(token);
    } else if (const auto range = NumberRange::Parse(token)) {
      line.Add(*range);
    } else {
      field = token;
      line.Add(token);
    }
  }
  line.WriteTo(expanded);
  return expanded;
}

std::string RowText::ExpandString(std::string_view field, std::string_view quoted) {
  if (field.starts_with("text_") || field.ends_with("_text_id")) return std::to_string(IdOf(quoted));
  const auto date = RelativeDate(quoted.substr(1, quoted.size() - 2), now, firstRound);
  if (!date || field == "text") return std::string(quoted);
  if (field.ends_with("_ts")) return std::to_string(*date);
  char digits[17];
  return '"' + std::string(digits, std::to_chars(digits, digits + sizeof digits, *date, 16).ptr) + '"';
}

uint32_t RowText::IdOf(std::string_view quoted) {
  constexpr uint32_t kFirstId = 1'000'000'000;  // above the ids in written tables
  uint32_t id = kFirstId + std::hash<std::string_view>()(quoted) % kFirstId;
  while (texts.try_emplace(id, quoted).first->second != quoted) ++id;
  return id;
}

}  // namespace master
