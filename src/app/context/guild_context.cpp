#include "app/context/guild_context.h"

#include "app/stored_data/stored_context.h"
#include "proto/user_data.pb.h"

namespace app {

void GuildContext::Edit(const std::function<void(proto::GuildDetail&)>& edit) {
  if (!GuildDetail()) return;
  const auto edited = std::make_shared<proto::GuildDetail>(*GuildDetail());
  edit(*edited);
  guildDetail = edited;
}

rx::Observable<uint64_t> GuildContext::ObserveOwnId() {
  const auto& stored = StoredContext::Instance();
  const auto known = stored.Get<proto::GuildInfo>();  // null for one who was never in a guild
  return stored.ObserveStoredData<proto::GuildInfo>()
      .Select([](const auto& guild) { return guild->guild_id(); })
      .StartWith(known ? known->guild_id() : 0)
      .DistinctUntilChanged();
}

}  // namespace app
