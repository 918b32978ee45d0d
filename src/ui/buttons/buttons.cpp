#include "ui/buttons/buttons.h"

#include "app/currency.h"
#include "app/text/number_text.h"
#include "assets/loaders/asset_loader.h"
#include "assets/resource_context.h"
#include "engine/log.h"
#include "engine/scene/scene_object.h"
#include "engine/ui/image.h"
#include "engine/ui/text.h"
#include "master/look_up.h"
#include "pmaster/item.pb.h"
#include "pmaster/shop.pb.h"
#include "ui/adapters/window_animation.h"

namespace ui {

using assets::ResourceContext;

CommonButtonCurrencyView::CommonButtonCurrencyView() = default;
CommonButtonCurrencyView::~CommonButtonCurrencyView() = default;

void CommonButtonCurrencyView::SetData(const pmaster::ShopPayment& payment) {
  SetPrice(payment.price());
  payment.item_id() != 0 ? SetCurrencyItemType(payment.item_id()) : SetCurrencyType(payment.type());
}

void CommonButtonCurrencyView::SetPrice(int64_t price) { SetPriceText(app::ToCommaString(price)); }
void CommonButtonCurrencyView::SetPriceZeroHyphen(int64_t price) { price == 0 ? SetPriceText("-") : SetPrice(price); }
void CommonButtonCurrencyView::SetPriceText(std::string text) { textPrice->SetText(std::move(text)); }
void CommonButtonCurrencyView::SetTextColor(const engine::Color& color) { textPrice->SetColor(color); }

void CommonButtonCurrencyView::SetCurrencyType(uint32_t paymentType) {
  itemIcon.Clear();
  ShowIcon(ResourceContext::Instance().CurrencyIcon(app::Currency(paymentType)));
}

void CommonButtonCurrencyView::SetCurrencyItemType(uint32_t itemId) {
  ShowIcon(nullptr);
  const assets::AssetPath picture(std::to_string(master::Find<pmaster::Item>(itemId)->resource_id()));
  itemIcon = assets::AssetLoader<engine::Texture>().Load(picture).Subscribe(
      [this](const engine::TexturePtr& icon) { ShowIcon(engine::Sprite::Of(icon)); }, engine::LogException);
}

void CommonButtonCurrencyView::ShowIcon(engine::SpritePtr icon) {
  currencyIcon->SetEnabled(icon != nullptr);
  currencyIcon->SetSprite(std::move(icon));
}

ButtonProtect::ButtonProtect() = default;
ButtonProtect::~ButtonProtect() = default;

void ButtonProtect::TurnArm(float side) {
  if (armAxis) armAxis->Transform().SetLocalScale({side, armAxis->Transform().LocalScale().y, 0});
}

void ButtonProtect::Lock() { TurnArm(1); }
void ButtonProtect::UnLock() { TurnArm(-1); }

engine::Task<> ButtonProtect::PlayLockAnimationAsync() {
  if (lockAnimation) co_await lockAnimation->PlayAnimationForExit();
}

engine::Task<> ButtonProtect::PlayUnLockAnimationAsync() {
  if (lockAnimation) co_await lockAnimation->PlayAnimationForEnter();
}

}  // namespace ui
