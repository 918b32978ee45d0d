// The player's guild as the last replies told it.

#pragma once

#include "app/singleton.h"
#include "engine/rx/property.h"
#include "proto/guild.pb.h"

namespace app {

class GuildContext : public Singleton<GuildContext> {
 public:
  using Detail = std::shared_ptr<const proto::GuildDetail>;

  void Update(const Detail& detail);
  // Some replies tell the guild's currencies only.
  void Update(const pmisc::Guild& guild);
  // And some other parts of it. Nothing happens before the first whole one.
  void Edit(const std::function<void(proto::GuildDetail&)>& edit);

  // At once, 0 for none, and then whenever the player is in another guild than before, whoever did it.
  static rx::Observable<uint64_t> ObserveOwnId();

  // Null until the first one came; observers hear of that too.
  const Detail& GuildDetail() const { return guildDetail.Value(); }
  rx::Observable<Detail> ObserveUpdateGuildDetail() const { return guildDetail; }

  rx::Observable<uint64_t> ObserveChangeValueDodo() const { return dodoQuantity; }
  rx::Observable<uint64_t> ObserveChangeValueStar() const { return starQuantity; }
  rx::Observable<uint64_t> ObserveChangeValueMoon() const { return moonQuantity; }

 private:
  rx::ReactiveProperty<Detail> guildDetail;
  rx::ReactiveProperty<uint64_t> dodoQuantity, starQuantity, moonQuantity;
};

}  // namespace app
