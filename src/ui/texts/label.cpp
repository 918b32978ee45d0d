#include "ui/texts/label.h"

#include "app/text/localized_format_string.h"

namespace ui {

void Label::Created() { SetText(app::LocalizedFormatString(term)); }

}  // namespace ui
