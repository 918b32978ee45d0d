// The start button of a stage: the tries left, or why it can't be started, or the offer of another try.

#pragma once

#include "app/text/localized_format_string.h"
#include "engine/scene/scene_object.h"
#include "engine/ui/text.h"
#include "features/dungeons/stages/rules/start/dungeon_battle_start_check.h"
#include "features/dungeons/stages/rules/start/dungeon_skip_result.h"
#include "features/social/party_menu/party_controller.h"
#include "ui/buttons/buttons.h"

namespace dungeons {

class DungeonBattleStartButtonView : public engine::Component {
 public:
  void SetBattleStartCheck(StartCheckPtr value);
  // Replaces the default labels "Start" and, in a party, "To the lobby".
  void SetButtonTextObservable(const rx::Observable<app::LocalizedFormatString>& texts);
  void SetBeginsRun(bool value);  // whether the button begins a run of repeat battles
  void SetInteractable(bool isInteractable) { activeButton->SetInteractable(isInteractable); }
  void ShowBadge(bool isShown) { badgeObj->SetActive(isShown); }

  rx::Observable<rx::Unit> OnClickStartObservable() const { return onClickStart; }
  // Emits when the player has bought a try and skipped the battle with it.
  rx::Observable<DungeonSkipResult> OnSkipedObservable() const { return onSkiped; }

 private:
  void Created() override;
  void Refresh();
  void ShowCharge(DungeonStartCheckResult result);
  engine::Task<> Charge();
  engine::Task<> OfferPartyMenu();

  engine::Ref<engine::SceneObject> activeButtonObj{this, "activeButtonObj"}, badgeObj{this, "badgeObj"};
  engine::Ref<engine::Button> activeButton{this, "activeButton"}, inactiveButton{this, "inactiveButton"};
  engine::Ref<engine::Text> buttonText{this, "buttonText"}, remainCountText{this, "remainCountText"};
  engine::Ref<engine::Text> reasonText{this, "reasonText"};
  engine::Ref<engine::SceneObject> chargeButtonObj{this, "chargeButtonObj"};
  engine::Ref<ui::CommonButtonCurrencyView> chargeButton{this, "chargeButton"}, watchAdsButton{this, "watchAdsButton"};
  engine::Ref<engine::Text> chargeCountText{this, "chargeCountText"};

  social::PartyController partyMenu;
  StartCheckPtr check;
  bool hasOwnLabel = true, beginsRun = false;
  rx::SerialDisposable label;
  rx::Subject<rx::Unit> onClickStart;
  rx::Subject<DungeonSkipResult> onSkiped;
};

}  // namespace dungeons
