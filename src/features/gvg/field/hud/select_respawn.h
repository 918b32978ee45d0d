// The panel of a defeated or returning player: the remaining penalty, the place of the return, and the price of
// returning at once. After the penalty it asks the server for the return.

#pragma once

#include "app/currency.h"
#include "engine/ui/button.h"
#include "engine/ui/text.h"
#include "features/gvg/field/objects/player_controller.h"
#include "ui/images/asset_bundle_image.h"

namespace gvg {

// The button that pays for an immediate return.
class RespawnPayButton : public engine::Component {
 public:
  void ShowPrice(uint64_t held, uint64_t required, bool isOpen);
  void ShowItem(uint32_t resourceId);
  void ShowCurrency(app::Currency currency);
  rx::Observable<rx::Unit> ObserveClick() const { return button->ObserveClick(); }

 private:
  engine::Ref<engine::Button> button{this, "button"};
  engine::Ref<ui::AssetBundleImage> itemIcon{this, "itemIcon", engine::Optional};
  engine::Ref<engine::Image> currencyIcon{this, "currencyIcon", engine::Optional};
  engine::Ref<engine::Text> textPrice{this, "textPrice"};
  uint32_t shownItem = 0;
};

class RespawnOption : public engine::Component {
 public:
  void Show(const std::string& name, bool isChosen, bool isOpen);
  rx::Observable<rx::Unit> ObserveClick() const { return button->ObserveClick(); }

 private:
  engine::Ref<engine::Button> button{this, "button"};
  engine::Ref<engine::Text> nameText{this, "nameText"};
  engine::Ref<engine::SceneObject> selected{this, "selected"};
};

class SelectRespawn : public engine::Component {
 public:
  void Initialize(PlayerController& figure);

 private:
  // Runs also while the panel is hidden.
  void Follow();
  void CountDownText(const Player& player, bool isStunned);
  void SetRespawnToggles(const War& war, eTeam team, bool isOpen);
  void ShowPrices(const Player& player, bool isOpen);
  void ShowReturn();
  void SendRespawn(eRespawnType type);

  engine::Ref<engine::SceneObject> panel{this, "panel"};
  engine::Ref<engine::Text> reason{this, "reason"}, remaining{this, "remaining"};
  engine::Ref<engine::SceneObject> defeat{this, "defeat"}, respawnToggleGroup{this, "respawnToggleGroup"};
  engine::Template<RespawnOption> respawnOptionPrefab{this, "respawnOptionPrefab"};
  engine::Ref<RespawnPayButton> ticketGradientButton{this, "ticketGradientButton"};
  engine::Ref<RespawnPayButton> orbGradientButton{this, "orbGradientButton"};

  engine::Weak<PlayerController> figure;
  std::vector<engine::Weak<RespawnOption>> respawnToggles;
  std::vector<int> returnFacilityIds;  // the sanctuary is the first
  int returnFacilityId = 0;
  bool isOut = false;  // true until the server lets the player return
  double nextRequest = 0;
  double nextPrices = 0;
};

}  // namespace gvg
