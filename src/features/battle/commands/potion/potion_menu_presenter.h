// Sends the choices in the potion menu to the server. The menu changes when the server echoes them.

#pragma once

#include <deque>

#include "features/battle/state/rules/battle_deck_data.h"
#include "features/battle/state/rules/commands/potion_menu_model.h"

namespace battle {

class InputInteractable;
class PotionMenuBroker;
class PotionMenuView;
class PotionMenuViewController;

class PotionMenuPresenter {
 public:
  // Binds the menu to the first deck of `playerDeck`.
  PotionMenuPresenter(const InputInteractable& inputInteractable, const rx::Observable<DeckPtr>& playerDeck,
                      PotionMenuViewController& views, const PotionMenuBroker& menuBroker);

  void Reset();  // closes all menus

 private:
  void Bind(PotionMenuView& view, PotionMenuModel& model, const PotionMenuBroker& menuBroker);

  const InputInteractable& inputInteractable;
  DeckPtr deck;
  std::deque<PotionMenuModel> models;
  rx::CompositeDisposable subscriptions;
};

}  // namespace battle
