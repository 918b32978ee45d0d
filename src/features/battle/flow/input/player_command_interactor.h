// Sends the player's skill, switch and potion inputs to the server. Only its answer moves a command on.

#pragma once

#include <string>

#include "features/battle/flow/input/character_command_interactor.h"
#include "realtime/messages/skill_messages.h"

namespace battle {

class IPlayerCommandPresenter {
 public:
  virtual ~IPlayerCommandPresenter() = default;

  // Taps that passed the presenter's own checks.
  virtual rx::Observable<InputSkill> ObserveSkill() = 0;
  virtual rx::Observable<InputSkill> ObserveSwitch() = 0;
  virtual rx::Observable<PotionType> ObservePotion() = 0;
  virtual void ShowCancelMessage(const std::string& text) = 0;  // translated
};

class PlayerCommandInteractor final : public CharacterCommandInteractor {
 public:
  PlayerCommandInteractor(const rx::Observable<DeckPtr>& characterSupply, IPlayerCommandPresenter& presenter);

 private:
  void OnReceiveSkill(const realtime::messages::SkillInputResponse& answer);
  void OnReceiveSwitch(const realtime::messages::SkillInputResponse& answer);

  IPlayerCommandPresenter& presenter;
  rx::CompositeDisposable subscriptions;
};

}  // namespace battle
