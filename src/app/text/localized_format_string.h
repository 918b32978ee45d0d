// A text for players that isn't translated yet: a term and its values. It is translated when a view shows it, so it
// always has the current language.
//
// Code writes each term as Term("Category/Key"), with its values behind it: Term("Event/ExchangeStock", left). A test
// finds these marks and reports terms without a text in data/texts. A term that depends on values keeps its pattern in
// the mark, Term(Format("Job/Rank{0}", rank)), and at least one text must match it.

#pragma once

#include <memory>
#include <string>
#include <vector>

#include "engine/text/format.h"

namespace app {

class LocalizedFormatString {
 public:
  LocalizedFormatString() = default;  // an empty text
  explicit LocalizedFormatString(std::string term, std::vector<engine::FormatValue> args = {});

  // Translates the term and inserts the values; empty if it has no translation. Throws FormatError if the translation
  // uses more values than there are.
  std::string ToString() const;
  operator std::string() const { return ToString(); }

 private:
  std::string term;
  std::shared_ptr<const std::vector<engine::FormatValue>> args;
};

template <class... T>
LocalizedFormatString Term(std::string term, const T&... args) {
  return LocalizedFormatString(std::move(term), {engine::FormatValue(args)...});
}

}  // namespace app
