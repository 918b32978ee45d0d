// The command bar: a panel for each character of the player's deck, and the potion button.

#pragma once

#include <deque>

#include "engine/scene/component.h"
#include "features/battle/commands/skill_icon_loader.h"
#include "features/battle/state/rules/battle_deck_data.h"
#include "features/battle/state/rules/commands/button_models.h"

namespace engine {
class Button;
}

namespace battle {

class CancelMessageView;
class CommandViewController;
class PotionView;

class PlayerCommandViewController : public engine::Component {
 public:
  PlayerCommandViewController();
  ~PlayerCommandViewController() override;

  void Initialize(DeckPtr playerDeck, const SkillIcons& icons);  // call once

  // A tap on a skill of a waiting character also switches it in.
  rx::Observable<InputSkillCommand> ObserveSkillClick() const { return skillClick; }
  rx::Observable<InputSkillCommand> ObserveSwitchClick() const { return switchClick; }
  rx::Observable<PotionType> ObservePotionClick() const { return potionClick; }
  rx::Observable<PotionType> ObservePotionMenuOpen() const { return potionMenuOpen; }
  // Emits whether a switch to that character is reserved: the current value, then changes.
  rx::Observable<bool> ObserveSwitchReserved(size_t deckIndex) const;

  void ShowCancelMessage(const std::string& text);
  void HidePotion();

  // Returns the button of a tutorial event code or null: 120005 + deck index is a switch, 120111 + 10 * deck index +
  // slot is a skill.
  engine::Button* FindTutorialButton(int clickId) const;

 private:
  void LateUpdate() override;
  void BindPanel(const BattleCharacterData& character, const SkillIcons& icons);
  void BindPotion(const CommandDataPotion& potion);

  engine::RefList<CommandViewController> characterCommands{this, "characterCommands", 3};
  engine::Ref<PotionView> hpPotionView{this, "hpPotionView"};
  engine::Ref<CancelMessageView> cancelMessageView{this, "cancelMessageView"};

  DeckPtr deck;  // the models refer to it
  SwitchReserveShare switchReserves;
  std::deque<PotionModel> potionModels;
  rx::Subject<InputSkillCommand> skillClick, switchClick;
  rx::Subject<PotionType> potionClick, potionMenuOpen;
};

}  // namespace battle
