// What the shop asks about the player, and in the guild's shop about the guild.

#pragma once

#include <map>
#include <optional>

#include "app/stored_data/stored_context.h"
#include "engine/rx/subject.h"
#include "features/guild/gve/rules/gve_schedule.h"
#include "pmisc/guild_facility.pb.h"
#include "proto/enum_guild.pb.h"
#include "proto/guild.pb.h"

namespace pmaster {
class ShopPayment;
}
namespace proto {
class GuildFacilityList;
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
  // After each change of what prices, limits and locks depend on.
  rx::Observable<rx::Unit> ObserveChanged() const;

  // ---- The guild. Until the server's replies are set there is none: it holds nothing, and the player has no role in
  // it. requests/guild_of_shop.h asks for them.
  void SetPlayer(const proto::GuildPlayerInfo& reply) { info = reply; }
  void SetFacilities(const proto::GuildFacilityList& reply);
  void SetShopItems(const proto::GuildShopItemList& reply);
  void SetDetail(std::shared_ptr<const proto::GuildDetail> reply);
  void SetContest(guild::GvESchedule::Response reply);

  // The guild contest, as it stands now; null while none is open.
  const guild::GvESchedule* Contest();
  const pmisc::GuildShopItem* FindGuildShopItem(uint32_t shopItemId) const;
  std::shared_ptr<const pmisc::Guild> Guild() const {
    return detail ? std::shared_ptr<const pmisc::Guild>(detail, &detail->guild()) : nullptr;
  }
  GuildMembers OtherGuildMembers() const;  // without the account's own players
  bool IsGuildMaster() const { return info.role() == proto::GuildMemberRole::Master; }
  bool IsGuildSubMaster() const { return info.role() == proto::GuildMemberRole::SubMaster; }
  bool IsReachedGuildLevel(uint32_t level) const { return detail && detail->lv() >= level; }
  std::optional<uint32_t> FacilityLevel(uint32_t facilityId) const;
  // The rarity of the battle field that the guild holds; 0 without one.
  uint32_t GetGuildDomainRank() const;
  bool May(guild::GuildRight right) const;

 private:
  const app::StoredContext& stored;
  proto::GuildPlayerInfo info;
  std::shared_ptr<const proto::GuildDetail> detail;
  std::map<uint32_t, pmisc::GuildShopItem> guildShopItems;
  std::map<uint32_t, uint32_t> facilityLevels;
  guild::GvESchedule contest;
  rx::Subject<rx::Unit> guildChanged;
};

}  // namespace economy
