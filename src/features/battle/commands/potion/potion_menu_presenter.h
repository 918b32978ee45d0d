// Sends the potion menu's choices to the server. The menu changes only when their echo arrives.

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
  // Binds to the first deck of the stream.
  PotionMenuPresenter(const InputInteractable& inputInteractable, const rx::Observable<DeckPtr>& playerDeck,
                      PotionMenuViewController& views, const PotionMenuBroker& menuBroker);

  void Reset();  // closes every menu

 private:
  void Bind(PotionMenuView& view, PotionMenuModel& model, const PotionMenuBroker& menuBroker);

  const InputInteractable& inputInteractable;
  DeckPtr deck;
  std::deque<PotionMenuModel> models;
  rx::CompositeDisposable subscriptions;
};

}  // namespace battle
