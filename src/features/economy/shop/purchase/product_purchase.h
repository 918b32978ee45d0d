// The order that a purchase sends to the server, and its result.

#pragma once

#include <limits>

#include "engine/errors.h"
#include "engine/task/task.h"
#include "features/common/rewards/rules/job_experience.h"
#include "features/economy/shop/rules/shop_item.h"
#include "ui/confirmations/ask_for_price.h"

namespace pcommon {
class Error;
}
namespace proto {
class ShopItemReceiveList;
}

namespace economy {

// A purchase that the server has refused. The text is for the player.
struct ShopPurchaseFailureError : engine::Error {
  using Error::Error;
};

struct ProductPurchaseResult {
  ShopItemPtr item;
  std::shared_ptr<const proto::ShopItemReceiveList> reply;  // null when nothing is received
  uint32_t quantity = 1;
  std::optional<common::JobExperienceArgs> jobExperience = {};  // set for an item that gives experience
  uint64_t toPlayerId = 0;                                      // the receiver of a gift
  bool isRaised = false;                                        // the item itself has a higher level now
};

// The ordinary purchase. Others differ in what they cost, ask and send.
class ProductPurchaseNormal {
 public:
  explicit ProductPurchaseNormal(ShopItemPtr item) : item(std::move(item)) {}
  virtual ~ProductPurchaseNormal() = default;

  const ShopItemPtr& Item() const { return item; }
  virtual app::Currency CurrencyType() const { return item->Payment().ViewCurrencyType(); }
  virtual uint32_t Price() const { return item->Payment().ViewPrice(); }
  ui::CurrencyPayment Payment(uint32_t quantity) const;
  virtual std::string Refusal() const { return {}; }  // the reason why it isn't sold now, as a text for the player
  virtual bool IsFree() const { return item->FreePurchaseStock().canPurchase; }
  virtual uint32_t MostAtOnce() const { return std::numeric_limits<uint32_t>::max(); }
  virtual std::string ConfirmMessage(uint32_t quantity) const;
  // Throws ShopPurchaseFailureError.
  virtual engine::Task<ProductPurchaseResult> Purchase(uint32_t quantity) const;

 protected:
  void ThrowIfRefused(const pcommon::Error& error) const;

 private:
  virtual uint64_t ToPlayerId() const { return 0; }

  ShopItemPtr item;
};
using ProductPurchasePtr = std::shared_ptr<const ProductPurchaseNormal>;

}  // namespace economy
