#include "ui/messages/not_built.h"

#include "app/text/localized_format_string.h"
#include "engine/log.h"
#include "ui/messages/general_message.h"

namespace ui {

void NotBuilt(std::string_view feature) {
  engine::LogInfo("Not built yet: " + std::string(feature));
  GeneralMessage::Instance().Post(app::Term("NotAvailableYet"));
}

}  // namespace ui
