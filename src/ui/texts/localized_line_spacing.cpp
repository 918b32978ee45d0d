#include "ui/texts/localized_line_spacing.h"

#include <strings.h>

#include "engine/text/localization.h"

namespace ui {

float LocalizedLineSpacing::LineSpacing::Of(const std::string& language) const {
  for (const auto* spacing : {&japanese, &english, &simplified, &traditional, &korean}) {
    if (strcasecmp(spacing->Name(), language.c_str()) == 0) return *spacing;
  }
  return 0;
}

void LocalizedLineSpacing::Apply() {
  const std::string language = engine::CurrentLanguage();
  const float own = overwrite->Of(language), spacing = own != 0 ? own : preset->Of(language);
  if (spacing != 0) text->SetLineSpacing(spacing);
}

}  // namespace ui
