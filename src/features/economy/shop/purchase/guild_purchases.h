// The purchases that only a guild's shop offers.

#pragma once

#include "features/economy/shop/purchase/product_purchase.h"

namespace economy {

// Buys a gift for another member.
class ProductPurchaseGuildGift : public ProductPurchaseNormal {
 public:
  ProductPurchaseGuildGift(ShopItemPtr item, proto::PlayerSummary receiver)
      : ProductPurchaseNormal(std::move(item)), receiver(std::move(receiver)) {}

  std::string ConfirmMessage(uint32_t quantity) const override;

 private:
  uint64_t ToPlayerId() const override { return receiver.player_id(); }

  proto::PlayerSummary receiver;  // may leave the guild while the player is asked
};

// Buys a buff at the level to which the guild has raised it.
class ProductPurchaseGuildBuff : public ProductPurchaseNormal {
 public:
  using ProductPurchaseNormal::ProductPurchaseNormal;

  std::string ConfirmMessage(uint32_t quantity) const override;
};

// Raises a buff by one level, for the guild's star sand.
class ProductPurchaseGuildBuffLevelUp : public ProductPurchaseNormal {
 public:
  using ProductPurchaseNormal::ProductPurchaseNormal;

  app::Currency CurrencyType() const override { return app::Currency::GuildSandStar; }
  uint32_t Price() const override;
  bool IsFree() const override { return false; }
  std::string ConfirmMessage(uint32_t quantity) const override;
  engine::Task<ProductPurchaseResult> Purchase(uint32_t quantity) const override;
};

// Buys every buff that doesn't run yet.
class ProductPurchaseGuildAllBuff : public ProductPurchaseNormal {
 public:
  using ProductPurchaseNormal::ProductPurchaseNormal;

  uint32_t Price() const override;
  std::string ConfirmMessage(uint32_t quantity) const override;
};

class ProductPurchaseGvEBoost : public ProductPurchaseNormal {
 public:
  using ProductPurchaseNormal::ProductPurchaseNormal;

  std::string Refusal() const override;
  uint32_t MostAtOnce() const override;
  std::string ConfirmMessage(uint32_t quantity) const override;
};

}  // namespace economy
