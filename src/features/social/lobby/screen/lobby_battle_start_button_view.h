// The lobby's start button. For the leader it calls absent members and starts the battle; for members it reports that
// they are ready.

#pragma once

#include "features/social/lobby/rules/lobby_dungeon.h"
#include "features/social/lobby/rules/lobby_room.h"
#include "ui/buttons/buttons.h"
#include "ui/controls/text_button.h"

namespace social {

class LobbyBattleStartButtonView : public engine::Component {
 public:
  // `isFree` is whether the lobby allows a press now.
  void Show(const LobbyRoom& room, const LobbyDungeon& dungeon, bool isFree);

  // Simulates a press by the player. Returns false if the button is disabled.
  bool Press() {
    if (!startButton->IsUsable()) return false;
    startButton->Click();
    return true;
  }

  rx::Observable<rx::Unit> ObserveStart() const { return startButton->ObserveClick(); }
  rx::Observable<rx::Unit> ObserveCharge() const { return chargeButton->ObserveClick(); }

 private:
  void ShowReason(const std::string& reason);

  engine::Ref<ui::TextButton> startButton{this, "startButton"};
  engine::Ref<ui::CommonButtonCurrencyView> chargeButton{this, "chargeButton"};
  engine::Ref<engine::Text> challengeCount{this, "challengeCount"}, reasonText{this, "reasonText"};
};

}  // namespace social
