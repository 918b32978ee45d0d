// Buttons that show more than a text.

#pragma once

#include "engine/graphics/sprite.h"
#include "engine/task/task.h"
#include "engine/ui/button.h"

namespace engine {
class Image;
class Text;
}  // namespace engine

namespace pmaster {
class ShopPayment;
}

namespace ui {

class IWindowAnimation;

// A button with a price and the icon of its currency.
class CommonButtonCurrencyView : public engine::Button {
 public:
  CommonButtonCurrencyView();
  ~CommonButtonCurrencyView() override;

  void SetData(const pmaster::ShopPayment& payment);
  void SetPrice(int64_t price);
  void SetPriceZeroHyphen(int64_t price);  // shows 0 as "-"
  void SetPriceText(std::string text);
  void SetTextColor(const engine::Color& color);
  void SetCurrencyType(uint32_t paymentType);
  void SetCurrencyItemType(uint32_t itemId);

 private:
  void ShowIcon(engine::SpritePtr icon);

  engine::Ref<engine::Image> currencyIcon{this, "currencyIcon"};
  engine::Ref<engine::Text> textPrice{this, "textPrice"};
  rx::SerialDisposable itemIcon;  // keeps the icon loaded
};

// A button with a lock whose shackle turns.
class ButtonProtect : public engine::Button {
 public:
  ButtonProtect();
  ~ButtonProtect() override;

  void Lock();
  void UnLock();
  engine::Task<> PlayLockAnimationAsync();
  engine::Task<> PlayUnLockAnimationAsync();

 private:
  void TurnArm(float side);

  engine::Ref<engine::SceneObject> armAxis{this, "armAxis", engine::Optional};
  engine::Ref<IWindowAnimation> lockAnimation{this, "lockAnimation", engine::OnSelf, engine::Optional};
};

}  // namespace ui
