#include "features/items/sale/guild_donation.h"

#include "app/stored_data/player_queries.h"
#include "app/stored_data/table_changes.h"
#include "features/common/icons/quantity_dialogs.h"
#include "net/api/inventory_api.h"
#include "proto/nocontent.pb.h"
#include "ui/alerts/alert_dialog.h"
#include "ui/dialogs/until_closed.h"
#include "ui/messages/general_message.h"

namespace items {

engine::Task<> GuildDonation::ExecuteAsync(Item item) {
  const app::LocalizedFormatString notInGuild = app::Term("CharacterTop/GuildDonationFailNotJoin");
  if (!app::IsInGuild(app::StoredContext::Instance())) co_return co_await ui::Inform(notInGuild);

  auto question = common::ItemQuantityQuestion(item.master->row, item.quantity, item.quantity);
  question.defaultQuantity = item.quantity;
  question.min = 1;
  question.description = item.master->description;
  const uint32_t quantity = (co_await ui::AnswerOf(ui::SelectItemQuantity(question, [](uint32_t) {}))).value_or(0);
  if (quantity == 0) co_return;

  // Donations are sent as the use of an item.
  const auto reply = co_await net::ItemApi::UseAsync(item.master->id, quantity);
  if (reply->error().code() != 0) co_return co_await ui::Inform(notInGuild);  // excluded meanwhile
  ui::GeneralMessage::Instance().Post(app::Term("CharacterTop/GuildDonationDone", item.master->name, quantity));
}

}  // namespace items
