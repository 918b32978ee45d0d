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
#include "ui/confirmations/ask_for_price.h"

namespace dungeons {

using app::Term;

namespace {

ui::CurrencyPayment PaymentOf(const pmaster::ContentsCost& cost) {
  return {schema::Known<app::Currency>(cost.payment_type()), cost.cost(), cost.item_id()};
}

}  // namespace

engine::Task<std::optional<DungeonSkipResult>> DungeonChargeChallengeRights::StartSequence(ChallengeRightsPtr rights) {
  const auto cost = rights->PurchaseCost();
  if (!cost || rights->CurrentPurchasableCount() < 1) {
    co_await ui::Inform(Term("Dungeon/ChallengeRightsLack"));
    co_return std::nullopt;
  }

  ui::PriceQuestion question{.body = Term("Dungeon/ChargeChallengeRightsConfirm", rights->MaxPurchasableCount(),
                                          rights->CurrentPurchasableCount()),
                             .payment = PaymentOf(*cost),
                             .positiveText = Term("Dungeon/Charge")};
  if (rights->ChargeAndSkipIsEnabled()) {
    question.attentionBody = Term("Dungeon/ChargeAndSkipAttention");
    question.neutralText = Term("Dungeon/ChargeAndSkip");
  } else if (rights->SkipAwaitsClear()) {
    question.attentionBody = Term("Dungeon/ChargeAndSkipUnopenedAttention");
  }

  const auto answer = co_await ui::AskForPrice(question);
  if (answer == ui::BackKeyButton::Neutral)
    co_return DungeonSkipResult(*co_await net::DungeonApi::ChargeAndSkipChallengeRights(rights->StageId()));
  if (answer) co_await net::DungeonApi::ChargeChallengeRights(rights->StageId(), false);
  co_return std::nullopt;
}

engine::Task<> DungeonChargeChallengeRights::StartAdSequence(ChallengeRightsPtr rights) {
  const auto slot = rights->Advertisement();
  const bool isWatched = co_await ui::ConfirmAdvertisement({.body = Term("Dungeon/ChargeAdChallengeRightsConfirm"),
                                                            .current = slot.GetCurrentCount(),
                                                            .max = slot.GetMaxCount()});
  if (isWatched) co_await net::DungeonApi::ChargeChallengeRights(rights->StageId(), true);
}

engine::Task<std::optional<DungeonSkipResult>> DungeonSkip::StartSequence(SkipCheckPtr check) {
  if (!check->CanSkip()) co_return std::nullopt;
  const auto& price = check->SkipItem();
  const ui::PriceQuestion question{.body = Term("Dungeon/SkipConfirm"),
                                   .payment = {app::Currency::Item, price.RequiredQuantity(), price.Item()->id},
                                   .positiveText = Term("Dungeon/Skip")};
  if (!co_await ui::AskForPrice(question)) co_return std::nullopt;
  co_return DungeonSkipResult(*co_await net::DungeonApi::Skip(check->StageId()));
}

engine::Task<> DungeonSkip::ShowResult(const DungeonSkipResult& result) {
  const uint32_t jobId = app::StoredContext::Instance().Get<puser::Player>()->job_id();
  return common::ItemGet::Open(common::BonusFactory::CreateBonusListSummaryByRewardInfoList(result.rewards),
                               {.jobExpArgs = common::JobExperienceArgs(result.before, result.after, jobId),
                                .title = Term("Dungeon/SkipComp").ToString()});
}

}  // namespace dungeons
