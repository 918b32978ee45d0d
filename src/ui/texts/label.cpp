#include "ui/texts/label.h"

namespace ui {

void Label::Created() { SetText(app::LocalizedFormatString(term)); }

}  // namespace ui
