// "gacha_result": reveals a draw, lists it, and offers the same draw again.

#pragma once

#include "features/common/header/header_menu_view.h"
#include "features/economy/gacha/draw/gacha_purchase_dialog.h"
#include "features/economy/gacha/result/gacha_result_view.h"
#include "features/economy/gacha/reveal/gacha_reveal_sequence.h"
#include "features/economy/gacha/rules/gacha_clock.h"
#include "scene/navigation/root_behaviour.h"

namespace economy {

// Keeps what the result scene needs from its start to the next draw. StartAsync has to fill `arg`,
// `gacha` and `reveal` before ResultSequence runs, because the sequence and the button handlers
// use them without a check.
class GachaResultRootBehaviour : public scene::RootBehaviour {
 public:
  engine::Task<> StartAsync(scene::Scene& scene) override;

 private:
  engine::Task<> ResultSequence(RewardDataList rewards);
  void SubscribePurchaseAgain();
  void SetGachaButton();

  engine::Ref<engine::SceneObject> uiBackground{this, "uiBackground"};
  engine::Ref<common::HeaderMenuView> header{this, "header"};
  engine::Ref<GachaResultView> gachaResultView{this, "gachaResultView"};
  engine::Ref<GachaResultOpenEquipmentView> gachaResultOpenRewardView{this, "gachaResultOpenRewardView"};
  engine::Ref<GachaResultUIFrontView> gachaResultUIFrontView{this, "gachaResultUIFrontView"};
  // Stays null if the scene was opened without an argument; the scene then leaves before anything
  // reads it.
  std::shared_ptr<const GachaResultArg> arg;
  // Optional because it can be built only once the argument has told the gacha's id.
  std::optional<GachaModel> gacha;
  std::optional<GachaRevealSequence> reveal;
  GachaPurchaseDialog purchaseDialog;
  GachaClock clock;
};

}  // namespace economy
