#include "app/context/guild_context.h"

namespace app {

void GuildContext::Update(const Detail& detail) {
  guildDetail = detail;
  Update(detail->guild());
}

void GuildContext::Update(const pmisc::Guild& guild) {
  dodoQuantity = guild.dodo();
  starQuantity = guild.star();
  moonQuantity = guild.moon();
}

}  // namespace app
