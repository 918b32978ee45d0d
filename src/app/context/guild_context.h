// The player's guild as the last replies told it. Screens follow it by guild::ObserveOwnGuild(), which keeps it
// current.

#pragma once

#include "app/singleton.h"
#include "engine/rx/property.h"
#include "proto/guild.pb.h"

namespace app {

class GuildContext : public Singleton<GuildContext> {
 public:
  using Detail = std::shared_ptr<const proto::GuildDetail>;

  void Update(const Detail& detail) { guildDetail = detail; }
  // For replies that tell a part of it. Nothing happens before the first whole one.
  void Edit(const std::function<void(proto::GuildDetail&)>& edit);

  // Emits the id of the player's guild, 0 for none: at the start, and after each change, also one by other players.
  static rx::Observable<uint64_t> ObserveOwnId();

  // The latest detail, also after the player has left the guild. Null before the first; observers get that null, too.
  const Detail& GuildDetail() const { return guildDetail.Value(); }
  rx::Observable<Detail> ObserveUpdateGuildDetail() const { return guildDetail; }

  // The player has changed the guild by a request whose reply doesn't tell the result.
  void RaiseOutdated() const { outdated.OnNext({}); }
  rx::Observable<rx::Unit> ObserveOutdated() const { return outdated; }

 private:
  rx::ReactiveProperty<Detail> guildDetail;
  rx::Subject<rx::Unit> outdated;
};

}  // namespace app
