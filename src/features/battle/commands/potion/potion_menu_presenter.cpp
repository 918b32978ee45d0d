/*
 * Links each potion of the player's deck to its menu view through a model. Requests to open or
 * close arrive through the menu broker and are matched by potion type. Changes to the auto and
 * rank settings are published as inputs, and the settings that the setting broker emits are handed
 * to the models. Reset closes all the models.
 */
#include "features/battle/commands/potion/potion_menu_presenter.h"

#include "app/text/localized_format_string.h"
#include "audio/se_helper.h"
#include "engine/log.h"
#include "features/battle/commands/potion/potion_menu_view.h"
#include "features/battle/flow/input/input_interactable.h"
#include "features/battle/flow/input/potion_brokers.h"
#include "realtime/events/message_text.h"
#include "ui/messages/general_message.h"

namespace battle {
namespace {

void PublishSetting(const realtime::messages::PotionSettingInput& setting) {
  // The select sound confirms a published setting, so a failure is logged and stays silent.
  if (!PotionSettingBroker::PublishSetting(setting)) {
    return engine::LogError("Failed to publish setting : " + realtime::ToText(setting) + ".");
  }
  audio::SeHelper::Select();
}

}  // namespace

PotionMenuPresenter::PotionMenuPresenter(const InputInteractable& inputInteractable,
                                         const rx::Observable<DeckPtr>& playerDeck, PotionMenuViewController& views,
                                         const PotionMenuBroker& menuBroker)
    : inputInteractable(inputInteractable) {
  subscriptions << playerDeck.First().Subscribe([this, &views, &menuBroker](const DeckPtr& supplied) {
    deck = supplied;
    for (CommandDataPotion& potion : deck->commandDataPotions) {
      // The handlers in Bind keep references to the model, so adding the next one must not move
      // it.
      Bind(views.GetPotionMenuView(potion.Type()), models.emplace_back(potion.package), menuBroker);
    }
  });
}

void PotionMenuPresenter::Reset() {
  for (PotionMenuModel& model : models) model.Close();
}

void PotionMenuPresenter::Bind(PotionMenuView& view, PotionMenuModel& model, const PotionMenuBroker& menuBroker) {
  const auto isEnabled = [this](const auto&) { return inputInteractable.IsEnabled(); };
  // The menu broker is shared by all potions, so without this filter one request would open every
  // menu.
  const auto isOwnType = [&model](PotionType type) { return type == model.Package().Type(); };

  view.Setup(model, subscriptions);
  // Closing has no input check, so a menu can still be closed while input is disabled.
  subscriptions << view.ObservableCloseClicked().Subscribe([&model](rx::Unit) { model.Close(); });
  subscriptions << view.ObservableAutoClicked().Where(isEnabled).Subscribe([&model](rx::Unit) {
    // If auto use can't be changed, nothing is published, and the player gets a sound and a
    // message instead.
    if (model.Package().CanAutoChange()) return PublishSetting(model.ToggleAutoInput());
    audio::SeHelper::Reject();
    ui::GeneralMessage::Instance().PostFront(app::Term("Battle/PotionAutoWasOff"));
  });
  // Unlike the auto button, a rank change is published without a check of the package here.
  subscriptions << view.ObservableRankChanged().Where(isEnabled).Subscribe(
      [&model](int32_t rank) { PublishSetting(model.RankInput(rank)); });

  subscriptions << menuBroker.ObservableOpen().Where(isOwnType).Subscribe([&model](PotionType) { model.Open(); });
  subscriptions << menuBroker.ObservableClose().Where(isOwnType).Subscribe([&model](PotionType) { model.Close(); });
  subscriptions << PotionSettingBroker::ObservableSetting().Subscribe(
      [&model](const auto& echo) { model.Apply(*echo); });
}

}  // namespace battle
