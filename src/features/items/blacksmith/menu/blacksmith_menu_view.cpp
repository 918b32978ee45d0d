/*
 * Draws one tab from its table entry, state and badge flag. Every part is set on each call, so a
 * recycled view keeps nothing of the tab it showed before.
 */
#include "features/items/blacksmith/menu/blacksmith_menu_view.h"

#include "engine/text/names.h"
#include "engine/ui/theme.h"

namespace items {

void BlacksmithMenuTabView::Show(const BlacksmithTab& tab, State state, bool hasBadge) {
  Object().SetName(std::string(engine::EnumName(tab.titleType)));
  label->SetText(tab.tabName);
  label->SetColor(engine::ThemeColor(state == State::Selected ? "text" : "muted"));
  SetInteractable(state != State::Unselectable);
  selectedMark->SetActive(state == State::Selected);
  lockIconRoot->SetActive(state == State::Locked);
  hasBadge ? badgeView->Show(0) : badgeView->Hide();
}

}  // namespace items
