#include "features/economy/shop/detail/shop_detail_guild_buff_view.h"

#include "app/busy/shared_interactable_mask.h"
#include "app/clock/app_date_time.h"
#include "engine/scene/scene_object.h"
#include "engine/task/waits.h"
#include "features/economy/shop/purchase/guild_purchases.h"
#include "features/guild/members/rules/guild_rights.h"
#include "scene/back_key_event.h"

namespace economy {
namespace {

using app::Term;

std::string LevelText(uint32_t level, uint32_t count) { return engine::Format("{0}/{1}", level, count); }

// Disables the purchase for some seconds after the last one, so that players don't buy a buff twice by accident.
bool IsCoolingDown(const ShopItem& item) {
  constexpr double kPurchaseCoolTime = 10;
  const auto bought = item.Bought();
  const auto last = bought ? app::AppDateTime::TryParseDateTime(bought->purchased_at()) : std::nullopt;
  if (!last) return false;
  const double seconds = (app::AppDateTime::Now() - *last).TotalSeconds();
  return 0 <= seconds && seconds <= kPurchaseCoolTime;
}

std::string LockText(GuildBuff::LockStatus status) {
  switch (status) {
    case GuildBuff::LockStatus::None:
      return {};
    case GuildBuff::LockStatus::NotEnoughtStar:
      return Term("Guild/GuildSkullLimitInfo01");
    case GuildBuff::LockStatus::MaxLevelCurrently:
      return Term("Guild/GuildSkullLimitInfo02");
    case GuildBuff::LockStatus::MaxLevel:
      return Term("Guild/GuildSkullLimitInfo04");
  }
  return {};
}

}  // namespace

void ShopDetailGuildBuffView::Started() {
  levelUpButton->SetCurrencyType(proto::PaymentType::GuildSandStar);
  subscriptions << levelUpButton->ObserveClick().Subscribe(
      [this](auto) { AskPurchase(std::make_shared<ProductPurchaseGuildBuffLevelUp>(Item())); });
}

void ShopDetailGuildBuffView::Show(const ShopItem& shown) {
  const GuildBuff buff(shown);
  ShowLevels(buff);
  ShowLevelUp(buff);
}

void ShopDetailGuildBuffView::ShowLevels(const GuildBuff& buff) {
  nowLevelBuffLevelText->SetText(LevelText(buff.level, buff.levelCount));
  nowLevelBuffValueText->SetRichText(EffectOf(buff.current));
  nextLevelBuffView->SetActive(buff.next != nullptr);
  if (!buff.next) return;
  nextLevelBuffLevelText->SetText(LevelText(buff.level + 1, buff.levelCount));
  nextLevelBuffValueText->SetRichText(EffectOf(buff.next));
}

void ShopDetailGuildBuffView::ShowLevelUp(const GuildBuff& buff) {
  const auto& userData = *Item()->UserData();
  const auto lock = buff.Lock(userData.Guild() ? userData.Guild()->star() : 0);
  const bool isLocked = lock != GuildBuff::LockStatus::None, mayRaise = userData.May(guild::GuildRight::RaiseBuffs);
  levelUpButton->Object().SetActive(lock != GuildBuff::LockStatus::MaxLevel);
  levelUpButton->SetPriceZeroHyphen(buff.LevelUpPrice());
  levelUpButton->SetInteractable(!isLocked && mayRaise);
  lockText->Object().SetActive(isLocked || !mayRaise);
  lockText->SetText(isLocked ? LockText(lock) : Term("Gvg/ErrorPermission").ToString());
}

engine::Task<> ShopDetailGuildBuffView::CelebrateRaised() {
  constexpr double kSeconds = 1.5;
  const auto lock = app::LockInput();
  const auto noBackKey = scene::BackKeyEvent::IgnoreClick();
  raisedImage->SetAssetPath(Item()->AssetPath());
  levelUpEffect->SetActive(true);
  co_await engine::Seconds(kSeconds);
  levelUpEffect->SetActive(false);
}

ProductPurchasePtr ShopDetailGuildBuffView::MakePurchase() const {
  return IsCoolingDown(*Item()) ? nullptr : std::make_shared<ProductPurchaseGuildBuff>(Item());
}

void ShopDetailGuildAllBuffView::Show(const ShopItem& shown) {
  std::string names;
  for (const auto& buff : IdleBuffs(shown)) names += NameWithLevel(*buff) + "\n";
  allBuffContents->SetText(names.empty() ? Term("Guild/AllBuffsRunning").ToString() : names);
  ShowPurchaseButton(!names.empty());
}

ProductPurchasePtr ShopDetailGuildAllBuffView::MakePurchase() const {
  return IdleBuffs(*Item()).empty() ? nullptr : std::make_shared<ProductPurchaseGuildAllBuff>(Item());
}

}  // namespace economy
