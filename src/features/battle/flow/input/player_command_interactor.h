// Sends skills, switches and potions to the server. A command only changes its state with the server's answer.

#pragma once

#include <string>

#include "features/battle/flow/input/character_command_interactor.h"
#include "realtime/messages/skill_messages.h"

namespace battle {

class IPlayerCommandPresenter {
 public:
  virtual ~IPlayerCommandPresenter() = default;

  // Emits taps that the presenter has accepted.
  virtual rx::Observable<InputSkill> ObserveSkill() = 0;
  virtual rx::Observable<InputSkill> ObserveSwitch() = 0;
  virtual rx::Observable<PotionType> ObservePotion() = 0;
  virtual void ShowCancelMessage(const std::string& text) = 0;  // `text` is translated
};

class PlayerCommandInteractor final : public CharacterCommandInteractor {
 public:
  PlayerCommandInteractor(const rx::Observable<DeckPtr>& characterSupply, IPlayerCommandPresenter& presenter);

 private:
  void OnReceiveSkill(const realtime::messages::SkillInputResponse& answer);
  void OnReceiveSwitch(const realtime::messages::SkillInputResponse& answer);
  void OnPotionRefused();

  IPlayerCommandPresenter& presenter;
  rx::CompositeDisposable subscriptions;
};

}  // namespace battle
