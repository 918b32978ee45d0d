#include "app/text/localized_format_string.h"

#include "engine/text/localization.h"

namespace app {

LocalizedFormatString::LocalizedFormatString(std::string term, std::vector<engine::FormatValue> args)
    : term(std::move(term)) {
  if (!args.empty()) this->args = std::make_shared<const std::vector<engine::FormatValue>>(std::move(args));
}

std::string LocalizedFormatString::ToString() const {
  const auto translation = engine::Translate(term);
  if (!translation) return {};
  return args ? engine::FormatAll(*translation, *args) : *translation;
}

}  // namespace app
