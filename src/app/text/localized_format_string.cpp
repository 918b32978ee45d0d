#include "app/text/localized_format_string.h"

#include "app/text/insert_values.h"
#include "engine/text/localization.h"

namespace app {

LocalizedFormatString::LocalizedFormatString(std::string term, std::vector<engine::FormatValue> args)
    : term(std::move(term)) {
  if (!args.empty()) this->args = std::make_shared<const std::vector<engine::FormatValue>>(std::move(args));
}

std::string LocalizedFormatString::ToString() const {
  const std::string text = engine::TextOf(term);
  return args ? InsertValues(text, *args) : text;
}

}  // namespace app
