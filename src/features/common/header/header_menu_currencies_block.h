// The header's row of currencies. The amounts follow the stored data by themselves; a screen only chooses which are
// shown (red orbs, blue orbs and dodos unless it says otherwise).

#pragma once

#include "engine/scene/component.h"

namespace engine {
class Button;
class Image;
class Text;
}  // namespace engine

namespace common {

// In the order of the row and of the layout's slots.
enum class HeaderCurrency {
  RedOrb,
  BlueOrb,
  Dodo,
  GuildCoin,
  Mileage,
  YellPoint,
  Jewel,
  GuildDodo,
  GuildStar,
  GuildMoon,
  Like,       // likes of the player's own room
  LikeOther,  // likes of the room that is being visited
  RorizCoin,
  InteriorCoin,
};

class HeaderMenuCurrencyView : public engine::Component {
 public:
  HeaderMenuCurrencyView();
  ~HeaderMenuCurrencyView() override;

  void SetValue(uint64_t amount);
  rx::Observable<rx::Unit> ObserveClick() const;

 private:
  engine::Ref<engine::Image> icon{this, "icon"};
  engine::Ref<engine::Text> value{this, "value"};
  engine::Ref<engine::Button> button{this, "button", engine::Optional};
  engine::Setting<bool> isShortKText{this, "isShortKText", false};  // "12K" for 12,345
};

class HeaderMenuCurrenciesBlock : public engine::Component {
 public:
  HeaderMenuCurrenciesBlock();
  ~HeaderMenuCurrenciesBlock() override;

  void SetShow(HeaderCurrency currency, bool isShow);
  void ShowOnly(const std::vector<HeaderCurrency>& currencies);  // there is room for four
  // Stops the updates of all headers until the guard is released, so that none shows a prize before its result.
  static rx::Guard HoldAmounts();
  void SetValueLikeOther(uint64_t likes) { Slot(HeaderCurrency::LikeOther).SetValue(likes); }

  // Shows the panel with the amounts of red, paid and free orbs. A touch elsewhere or the back key closes it.
  void SetShowOrbQuantity(bool isShow);
  bool IsShowOrbQuantity() const;

  rx::Observable<rx::Unit> ObserveAddBlueOrb() const { return Slot(HeaderCurrency::BlueOrb).ObserveClick(); }
  rx::Observable<rx::Unit> ObserveAddDodo() const { return Slot(HeaderCurrency::Dodo).ObserveClick(); }

 protected:
  void Created() override;

 private:
  HeaderMenuCurrencyView& Slot(HeaderCurrency currency) const;
  void FollowPlayer();
  void FollowGuild();
  void CloseOnTouchElsewhere();

  engine::RefList<HeaderMenuCurrencyView> slots;
  engine::Ref<engine::SceneObject> rootOrbQuantity{this, "rootOrbQuantity"};
  engine::Ref<engine::Text> textRedOrbQuantity{this, "textRedOrbQuantity"};
  engine::Ref<engine::Text> textBlueOrbPaidQuantity{this, "textBlueOrbPaidQuantity"};
  engine::Ref<engine::Text> textBlueOrbFreeQuantity{this, "textBlueOrbFreeQuantity"};
  rx::CompositeDisposable whileOpen;
};

}  // namespace common
