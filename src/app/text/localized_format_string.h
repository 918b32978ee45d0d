// A text for players that is not written yet: a term and the values that belong into it. It becomes a string when a
// view shows it, so it always speaks the current language.
//
// Every term that the code names is written Term("Category/Key"), with its values behind it: Term("Shop/RemainCount",
// left). A test finds these marks and says which terms lack a text in data/texts. A term that is put together while the
// client runs keeps its pattern in the mark, Term(Format("Job/Rank{0}", rank)), and at least one text must fit it.

#pragma once

#include <memory>
#include <string>
#include <vector>

#include "engine/text/format.h"

namespace app {

class LocalizedFormatString {
 public:
  LocalizedFormatString() = default;  // writes nothing
  explicit LocalizedFormatString(std::string term, std::vector<engine::FormatValue> args = {});

  // The translation with the values filled in; empty when the term has no translation.
  // Throws FormatError when the translation asks for more values than there are.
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
