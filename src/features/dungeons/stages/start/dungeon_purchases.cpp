#include "features/dungeons/stages/start/dungeon_purchases.h"

#include "app/stored_data/stored_context.h"
#include "features/common/rewards/item_get.h"
#include "features/common/rewards/rules/bonus_factory.h"
#include "net/api/battle_api.h"
#include "pmaster/contents.pb.h"
#include "puser/player.pb.h"
#include "schema/enumeration.h"
#include "ui/alerts/alert_dialog.h"
#include "ui/confirmations/advertisement_dialog.h"
#include "ui/confirmations/currency_dialog.h"

namespace dungeons {

using app::Term;

namespace {

ui::CurrencyPayment PaymentInItems(const items::MasterItem& item, uint32_t quantity) {
  return {app::Currency::Item, quantity, ui::CurrencyItem{item.id, item.name, item.iconAssetPath, {}}};
}

ui::CurrencyPayment PaymentOf(const pmaster::ContentsCost& cost) {
  const auto currency = schema::Known<app::Currency>(cost.payment_type());
  if (currency != app::Currency::Item) return {currency, cost.cost()};
  return PaymentInItems(*items::MasterItemRepository::Find(cost.item_id()), cost.cost());
}

}  // namespace

engine::Task<std::optional<DungeonSkipResult>> DungeonChargeChallengeRights::StartSequence(ChallengeRightsPtr rights) {
  const auto cost = rights->PurchaseCost();
  if (!cost || rights->CurrentPurchasableCount() < 1) {
    co_await ui::Inform(Term("Dungeon/ChallengeRightsLack"));
    co_return std::nullopt;
  }

  bool skips = false;
  ui::CurrencyConfirmation question{.body = Term("Dungeon/ChargeChallengeRightsConfirm", rights->MaxPurchasableCount(),
                                                 rights->CurrentPurchasableCount()),
                                    .payment = PaymentOf(*cost),
                                    .positiveText = Term("Dungeon/Charge")};
  if (rights->ChargeAndSkipIsEnabled()) {
    question.attentionBody = Term("Dungeon/ChargeAndSkipAttention");
    question.expansionText = Term("Dungeon/ChargeAndSkip");
    question.expansion = [&skips] { skips = true; };
  } else if (rights->SkipAwaitsClear()) {
    question.attentionBody = Term("Dungeon/ChargeAndSkipUnopenedAttention");
  }

  const bool buys = co_await ui::ConfirmCurrencyAsync(question);
  if (skips) co_return DungeonSkipResult(*co_await net::DungeonApi::ChargeAndSkipChallengeRights(rights->StageId()));
  if (buys) co_await net::DungeonApi::ChargeChallengeRights(rights->StageId(), false);
  co_return std::nullopt;
}

rx::Disposable DungeonChargeChallengeRights::StartAdSequence(const DungeonChallengeRights& rights) {
  const auto slot = rights.Advertisement();
  return ui::ConfirmAdvertisement(
      {.body = Term("Dungeon/ChargeAdChallengeRightsConfirm"),
       .current = slot.GetCurrentCount(),
       .max = slot.GetMaxCount(),
       .positive = [stageId = rights.StageId()] { net::DungeonApi::ChargeChallengeRights(stageId, true).Forget(); }});
}

engine::Task<std::optional<DungeonSkipResult>> DungeonSkip::StartSequence(SkipCheckPtr check) {
  if (!check->CanSkip()) co_return std::nullopt;
  const auto& price = check->SkipItem();
  const ui::CurrencyConfirmation question{.body = Term("Dungeon/SkipConfirm"),
                                          .payment = PaymentInItems(*price.Item(), price.RequiredQuantity()),
                                          .positiveText = Term("Dungeon/Skip")};
  if (!co_await ui::ConfirmCurrencyAsync(question)) co_return std::nullopt;
  co_return DungeonSkipResult(*co_await net::DungeonApi::Skip(check->StageId()));
}

engine::Task<> DungeonSkip::ShowResult(const DungeonSkipResult& result) {
  const uint32_t jobId = app::StoredContext::Instance().Get<puser::Player>()->job_id();
  return common::ItemGet::Open(common::BonusFactory::CreateBonusListSummaryByRewardInfoList(result.rewards),
                               {.jobExpArgs = common::JobExperienceArgs(result.before, result.after, jobId),
                                .title = Term("Dungeon/SkipComp").ToString()});
}

}  // namespace dungeons
