// Decides which of the blacksmith's tabs are selected, locked, or of no use for the chosen base.

#pragma once

#include "engine/rx/subject.h"
#include "features/items/blacksmith/menu/blacksmith_menu_view.h"

namespace items {

class BlacksmithMenuPresenter {
 public:
  BlacksmithMenuPresenter(BlacksmithMenuView& view, BlacksmithSceneType family,
                          const rx::Observable<uint64_t>& baseEquipmentIds);

  bool ContainsSubTitle(SubTitleType menu) const;
  // Also selects a tab that the player couldn't. Does nothing for a sub-menu without a tab in this visit.
  void SetSubTitle(SubTitleType menu);
  rx::Observable<const BlacksmithTab*> ObserveSubTitleChanged() const { return selections; }

 private:
  using State = BlacksmithMenuTabView::State;

  State StateOf(const BlacksmithTab& tab) const;
  void Click(const BlacksmithTab& tab);
  void ShowTabs();

  engine::Weak<BlacksmithMenuView> view;
  const std::span<const BlacksmithTab> tabs;
  const BlacksmithTab* selected = nullptr;
  uint64_t baseEquipmentId = 0;
  rx::Subject<const BlacksmithTab*> selections;
  rx::CompositeDisposable subscriptions;
};

}  // namespace items
