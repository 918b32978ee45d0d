#include "features/items/inventory/actions/item_use.h"

#include "app/stored_data/player_queries.h"
#include "app/stored_data/table_changes.h"
#include "features/character/jobs/rules/player_job.h"
#include "features/items/inventory/rules/actions/item_actions.h"
#include "net/api/inventory_api.h"
#include "pmaster/item.pb.h"
#include "proto/equipment.pb.h"
#include "proto/nocontent.pb.h"
#include "ui/alerts/alert_dialog.h"
#include "ui/confirmations/ask_for_price.h"
#include "ui/messages/general_message.h"

namespace items {

using app::Term;

namespace {

engine::Task<bool> ConfirmUse(const MasterItem& item) {
  if (item.itemCategory != proto::ItemCategory::DecreaseRiskValue)
    co_return co_await ui::Confirm(Term("Dialog/MessageUseConfirm", item.name));

  const int32_t risk = RiskReduceItemUtil::GetCurrentRisk(item.row.sub_category());
  const auto answer = co_await ui::AskForPrice({
      .body = Term("CharacterTop/DialogConfirmUseRiskReduceItem", item.name),
      .payment = {app::Currency::Item, 1, item.id},
      .positiveText = Term("CharacterTop/Use"),
      .attentionBody =
          Term("CharacterTop/AttentionUseRiskReduceItem", risk, RiskReduceItemUtil::GetRiskAfterUse(item.row, risk)),
  });
  co_return answer.has_value();
}

}  // namespace

engine::Task<std::optional<common::JobExperienceArgs>> ItemUse::ExecAsync(Item item) {
  const MasterItem& master = *item.master;
  if (master.IsBoostItemForGuildMember() && !app::IsInGuild(app::StoredContext::Instance())) {
    co_await ui::Inform(Term("CharacterTop/GuildMemberBoostUseFailNotJoin"));
    co_return std::nullopt;
  }
  if (!co_await ConfirmUse(master)) co_return std::nullopt;

  if (master.itemCategory == proto::ItemCategory::JobLevelSkip) {
    const auto reply = co_await net::ItemApi::UseJobLevelSkippItem(master.id);
    co_return common::JobExperienceArgs(reply->before(), reply->after(), character::PlayerJob::CurrentJob().JobId());
  }
  co_await net::ItemApi::UseAsync(master.id, 1);
  ui::GeneralMessage::Instance().Post(Term("Dialog/MessageUse", master.name));
  co_return std::nullopt;
}

}  // namespace items
