#include "app/context/guild_context.h"

namespace app {

void GuildContext::Update(const Detail& detail) {
  guildDetail = detail;
  Update(detail->guild());
}

void GuildContext::Edit(const std::function<void(proto::GuildDetail&)>& edit) {
  if (!GuildDetail()) return;
  const auto edited = std::make_shared<proto::GuildDetail>(*GuildDetail());
  edit(*edited);
  guildDetail = edited;
}

void GuildContext::Update(const pmisc::Guild& guild) {
  dodoQuantity = guild.dodo();
  starQuantity = guild.star();
  moonQuantity = guild.moon();
}

}  // namespace app
