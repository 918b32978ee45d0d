/*
 * Works out what a purchase costs and asks, sends the order to the shop's server and turns the
 * reply into a result or an exception. Price, currency and receiver are read through virtual
 * methods, so a derived purchase can change them and still use the payment, refusal and request
 * code here.
 */
#include "features/economy/shop/purchase/product_purchase.h"

#include "app/stored_data/stored_context.h"
#include "engine/text/localization.h"
#include "features/character/stats/rules/parameter_factory.h"
#include "net/api/shop_api.h"
#include "net/errors/api_error_code.h"
#include "net/errors/proto_error.h"
#include "proto/shop.pb.h"

namespace economy {
namespace {

using app::Term;

// Some refusals have a text of their own for each currency.
std::string RefusalText(const pcommon::Error& error, app::Currency currency) {
  // Code 12 in currency 3 looks for ServerError/Body12_3; without such a term the general error
  // text is used.
  const std::string term = engine::Format("ServerError/Body{0}_{1}", error.code(), uint32_t(currency));
  return engine::HasTerm(term) ? Term(term).ToString() : net::ErrorFormatter::Api().Format(error);
}

}  // namespace

// The price is widened before the multiplication: 50,000 times 100,000 is 5,000,000,000, which a
// 32-bit product would wrap.
ui::CurrencyPayment ProductPurchaseNormal::Payment(uint32_t quantity) const {
  return {.currency = CurrencyType(),
          .price = uint64_t{Price()} * quantity,
          .itemId = item->Payment().Master().item_id(),
          .guild = item->UserData()->Guild()};
}

std::string ProductPurchaseNormal::ConfirmMessage(uint32_t quantity) const {
  return quantity > 1 ? Term("Shop/PurchaseMultiConfirm", item->Name(), quantity)
                      : Term("Shop/PurchaseConfirm", item->Name());
}

// The coroutine uses this object again after the reply, so the caller must keep the purchase alive
// until the task ends. RunPurchase does so by holding its own shared pointer.
engine::Task<ProductPurchaseResult> ProductPurchaseNormal::Purchase(uint32_t quantity) const {
  const bool isGift = ToPlayerId() != 0;  // the experience is somebody else's
  if (const std::string reason = item->UnavailableReason(); !isGift && !reason.empty())
    throw ShopPurchaseFailureError(reason);
  const auto& stored = app::StoredContext::Instance();
  // Has to be read before the request, because the result pairs it with the values read after the
  // reply.
  const auto before = character::ToBattleClearParam(stored);

  const auto reply =
      co_await net::ShopApi::BuyAsync(item->Id(), quantity, ToPlayerId(), false).With(net::RequestOption::Std);
  ThrowIfRefused(reply->error());

  ProductPurchaseResult result{.item = item, .reply = reply, .quantity = quantity, .toPlayerId = ToPlayerId()};
  if (!isGift && item->ContainsExpBonus())
    result.jobExperience.emplace(before, character::ToBattleClearParam(stored), stored.Get<puser::Player>()->job_id());
  co_return result;
}

void ProductPurchaseNormal::ThrowIfRefused(const pcommon::Error& error) const {
  if (net::ApiErrorCode::Get(error) != net::ApiErrorCode::None)
    throw ShopPurchaseFailureError(RefusalText(error, CurrencyType()));
}

}  // namespace economy
