/*
 * Builds the command bar from the deck and joins the input of its parts into common streams for
 * skills, switches and potions. Initialize gives each character the panel at its deck index and
 * binds the potions to the one potion button. After that, LateUpdate updates the models of the
 * panels and potions, while the deck's active index tells each switch view whether its character
 * is in front.
 */
#include "features/battle/commands/buttons/player_command_view_controller.h"

#include "engine/log.h"
#include "engine/scene/scene_object.h"
#include "engine/text/format.h"
#include "engine/ui/button.h"
#include "features/battle/commands/buttons/command_messages.h"
#include "features/battle/commands/buttons/command_switch_view.h"
#include "features/battle/commands/buttons/command_view_controller.h"
#include "features/battle/commands/potion/potion_view.h"

namespace battle {

PlayerCommandViewController::PlayerCommandViewController() = default;
PlayerCommandViewController::~PlayerCommandViewController() = default;

void PlayerCommandViewController::Initialize(DeckPtr playerDeck, const SkillIcons& icons) {
  deck = std::move(playerDeck);
  for (const CharacterPtr& character : deck->characters) BindPanel(*character, icons);
  for (const CommandDataPotion& potion : deck->commandDataPotions) BindPotion(potion);
}

// `deckIndex` isn't checked here, so callers must pass an index below the number of panels.
rx::Observable<bool> PlayerCommandViewController::ObserveSwitchReserved(size_t deckIndex) const {
  return characterCommands[deckIndex]->SwitchView().ObserveReserved();
}

void PlayerCommandViewController::ShowCancelMessage(const std::string& text) { cancelMessageView->Show(text); }
void PlayerCommandViewController::HidePotion() { hpPotionView->Object().SetActive(false); }

engine::Button* PlayerCommandViewController::FindTutorialButton(int clickId) const {
  constexpr int kFirstSwitchId = 120005, kFirstClickId = 120111;
  // An id below the first switch id gives a negative difference, which the cast turns into a huge
  // number, so the one comparison rejects both ends. With three panels, 120006 is the switch of
  // panel 1 and 120008 falls through to the skills.
  if (const auto line = static_cast<size_t>(clickId - kFirstSwitchId); line < characterCommands.size())
    return characterCommands[line]->SwitchView().Object().GetInChildren<engine::Button>();
  // 120122 gives offset 11, which is panel 1, slot 1.
  const int offset = clickId - kFirstClickId;
  const auto panel = static_cast<size_t>(offset / 10);
  // The sign needs its own check, because division rounds toward zero: 120106 gives offset -5, and
  // -5 / 10 is panel 0.
  if (offset < 0 || panel >= characterCommands.size()) return nullptr;
  return characterCommands[panel]->FindSkillButton(offset % 10);
}

void PlayerCommandViewController::LateUpdate() {
  for (const auto& panel : characterCommands) panel->UpdateButtons();
  for (PotionModel& model : potionModels) model.Update();
}

void PlayerCommandViewController::BindPanel(const BattleCharacterData& character, const SkillIcons& icons) {
  const uint8_t index = character.deckIndex;
  // A character without a panel is logged and skipped, and the others are still bound.
  if (index >= characterCommands.size()) {
    return engine::LogError(
        engine::Format("Character index is out of range. index:{0}, renge:{1}.", index, characterCommands.size()));
  }
  CommandViewController& panel = *characterCommands[index];
  CommandSwitchView& switchView = panel.SwitchView();
  // Only a panel that gets a character has its switch button activated here.
  switchView.Object().SetActive(true);
  panel.Initialize(character, icons, switchReserves);

  subscriptions << panel.ObserveSkillClick().Subscribe([this, index](const CommandDataSkill* skill) {
    if (deck->activeIndex.Value() == index) return skillClick.OnNext({index, skill});
    switchClick.OnNext({index});
  });
  // The handlers copy `index`, because the local variable is gone by the time of a click.
  subscriptions << switchView.ObserveClick().Subscribe([this, index](rx::Unit) { switchClick.OnNext({index}); });
  subscriptions << deck->activeIndex.Observe().Subscribe(
      [&switchView, index](uint8_t active) { switchView.SetInFront(active == index); });
}

void PlayerCommandViewController::BindPotion(const CommandDataPotion& potion) {
  const PotionType type = potion.Type();
  // The models sit in a deque, so adding another potion doesn't move a model that is already
  // bound.
  hpPotionView->BindTo(potionModels.emplace_back(potion), subscriptions);
  subscriptions << hpPotionView->ObserveClick().Subscribe([this, type](rx::Unit) { potionClick.OnNext(type); });
  subscriptions << hpPotionView->ObserveLongPress().Subscribe([this, type](rx::Unit) { potionMenuOpen.OnNext(type); });
}

}  // namespace battle
