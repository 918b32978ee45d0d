// The shop's data about the player and, in the guild's shop, about the guild.

#pragma once

#include <map>
#include <optional>

#include "app/stored_data/stored_context.h"
#include "engine/rx/subject.h"
#include "features/guild/gve/rules/gve_schedule.h"
#include "proto/enum_guild.pb.h"
#include "proto/guild.pb.h"

namespace pmaster {
class ShopPayment;
}
namespace proto {
class GuildShopItemList;
}  // namespace proto

namespace guild {
enum class GuildRight;
}

namespace economy {

class ShopUserData {
 public:
  using GuildMembers = std::vector<proto::GuildMember>;

  explicit ShopUserData(const app::StoredContext& stored = app::StoredContext::Instance()) : stored(stored) {}

  // The player's own data: all rules of the shop read it here.
  const app::StoredContext& Stored() const { return stored; }
  uint64_t GetCurrencyQuantity(const pmaster::ShopPayment& payment) const;
  // Emits after each change of the data that prices, limits and locks depend on.
  rx::Observable<rx::Unit> ObserveChanged() const;

  // ---- The player's guild, as it is now. A player without one has no role in it, and it holds nothing.
  // The guild's purchases and its contest, as the requests of requests/guild_of_shop.h set them.
  void SetShopItems(const proto::GuildShopItemList& reply);
  void SetContest(guild::GvESchedule::Response reply);

  // The guild contest, as it stands now; null while none is open.
  const guild::GvESchedule* Contest();
  const pmisc::GuildShopItem* FindGuildShopItem(uint32_t shopItemId) const;
  std::shared_ptr<const pmisc::Guild> Guild() const;
  GuildMembers OtherGuildMembers() const;  // without the account's own players
  bool IsGuildMaster() const { return HasRole(proto::GuildMemberRole::Master); }
  bool IsGuildSubMaster() const { return HasRole(proto::GuildMemberRole::SubMaster); }
  bool IsReachedGuildLevel(uint32_t level) const;
  // The rarity of the battle field that the guild holds; 0 without one.
  uint32_t GetGuildDomainRank() const;
  bool May(guild::GuildRight right) const;

 private:
  bool HasRole(proto::GuildMemberRole::Enum role) const;
  std::shared_ptr<const proto::GuildDetail> GuildDetail() const;  // null for a player without a guild

  const app::StoredContext& stored;
  std::map<uint32_t, pmisc::GuildShopItem> guildShopItems;
  guild::GvESchedule contest;
  rx::Subject<rx::Unit> guildChanged;
};

}  // namespace economy
