/*
 * Moves settings between a map and the rows among the window's children, matching them by key.
 * Import() must come before Export(), which starts from the imported map and would otherwise
 * return an empty one. The window also lets its transfer forms open a dialog with the data they
 * produce.
 */
#include "features/home/settings/configuration_window.h"

#include "engine/scene/scene_object.h"
#include "features/home/settings/account_transfer.h"
#include "features/home/settings/configuration_items.h"
#include "ui/dialogs/dialog_animations.h"
#include "ui/dialogs/show_on_window.h"
#include "ui/tabs/tab_group.h"

namespace home {

ConfigurationWindow::ConfigurationWindow() = default;
ConfigurationWindow::~ConfigurationWindow() = default;

void ConfigurationWindow::Created() {
  const auto showCode = [this](const InheritData& data) {
    // Captures a copy, so the setup doesn't depend on the lifetime of the form's data.
    const auto fill = [data](DataInheritInputPasswordResultDialog& view) { return view.Setup(data); };
    ui::ClosableDialog<DataInheritInputPasswordResultDialog>::Builder(*inheritInputPasswordResultDialog, fill)
        .SetAnimation(ui::DontMove)
        .BuildOnWindow();
  };
  for (auto* const form : Object().GetAllInChildren<DataInheritInputPasswordFrom>())
    subscriptions << form->Setup(showCode);
}

void ConfigurationWindow::Import(const app::Configurations& values) {
  imported = values;
  for (auto* const item : Object().GetAllInChildren<ConfigurationItem>()) {
    const auto value = values.find(item->Key());
    if (value != values.end()) item->Import(value->second);
  }
}

app::Configurations ConfigurationWindow::Export() const {
  auto values = imported;
  for (const auto* const item : Object().GetAllInChildren<ConfigurationItem>()) {
    const auto value = values.find(item->Key());
    // Replaces existing entries only, so a row with an unknown key adds nothing to the result.
    if (value != values.end()) value->second = item->Export();
  }
  return values;
}

}  // namespace home
