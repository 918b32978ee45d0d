// What only a guild's shop sells.

#pragma once

#include "features/economy/shop/purchase/product_purchase.h"

namespace economy {

// For another member.
class ProductPurchaseGuildGift : public ProductPurchaseNormal {
 public:
  ProductPurchaseGuildGift(ShopItemPtr item, proto::PlayerSummary receiver)
      : ProductPurchaseNormal(std::move(item)), receiver(std::move(receiver)) {}

  std::string ConfirmMessage(uint32_t quantity) const override;

 private:
  uint64_t ToPlayerId() const override { return receiver.player_id(); }

  proto::PlayerSummary receiver;  // who may leave the guild during the question
};

// A buff, as strong as the guild has made it.
class ProductPurchaseGuildBuff : public ProductPurchaseNormal {
 public:
  using ProductPurchaseNormal::ProductPurchaseNormal;

  std::string ConfirmMessage(uint32_t quantity) const override;
};

// The next level of a buff, for the guild's star sand.
class ProductPurchaseGuildBuffLevelUp : public ProductPurchaseNormal {
 public:
  using ProductPurchaseNormal::ProductPurchaseNormal;

  app::Currency CurrencyType() const override { return app::Currency::GuildSandStar; }
  uint32_t Price() const override;
  bool IsFree() const override { return false; }
  std::string ConfirmMessage(uint32_t quantity) const override;
  engine::Task<ProductPurchaseResult> Purchase(uint32_t quantity) const override;
};

// Every buff that doesn't run yet.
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
