#include "features/economy/shop/rules/shop_item_lock.h"

#include "app/stored_data/player_queries.h"
#include "app/text/localized_format_string.h"
#include "features/economy/shop/rules/shop_user_data.h"
#include "features/guild/castle/rules/facility_level.h"
#include "master/enumeration_texts.h"
#include "master/look_up.h"
#include "master/master_util.h"
#include "pmaster/guild.pb.h"
#include "pmaster/shop.pb.h"
#include "proto/enum_battle.pb.h"
#include "proto/enum_guild.pb.h"
#include "proto/enum_item.pb.h"

namespace economy {
namespace {

using app::Term;

class LockByShopItem : public common::ILock {
 public:
  explicit LockByShopItem(std::string conditionText) : conditionText(std::move(conditionText)) {}
  bool IsUnlocked() const override { return conditionText.empty(); }
  std::string GetConditionText() const override { return conditionText; }

 private:
  std::string conditionText;
};

std::string GuildCondition(const pmaster::ShopItem& item, const ShopUserData& userData) {
  using enum ShopReleaseCondition::Enum;
  const uint32_t type = item.release_condition_type(), needed = item.release_condition_value();
  if (type == None || type > AcquiredFortressRank) return {};
  if (type == AcquiredFortressRank) {
    if (userData.GetGuildDomainRank() >= needed) return {};
    return Term("Gvg/LeaderGuildShop_RestrictionByRarity", master::Localize(proto::Rarity::Enum(needed)));
  }
  if (type == GuildLevel)
    return userData.IsReachedGuildLevel(needed) ? "" : Term("Guild/GuildShopLockGuildLevel", needed).ToString();

  const auto level = guild::FacilityLevel(proto::GuildFacilityType::Enum(type));
  if (level && *level >= needed) return {};
  const auto facility = master::Find<pmaster::GuildFacility>(type);
  const std::string name = facility ? master::MasterUtil::GetText(facility->text_name()) : "";
  return Term("Guild/GuildShopLockFacilityLevel", name, needed);
}

}  // namespace

common::LockPtr MakeShopItemLock(const pmaster::ShopItem& item, const ShopUserData& userData) {
  std::string condition = GuildCondition(item, userData);
  if (condition.empty() && app::MaxJobLv(userData.Stored()) < item.open_job_lv())
    condition = Term("Shop/ConditionJobLv", item.open_job_lv());
  return std::make_shared<LockByShopItem>(std::move(condition));
}

}  // namespace economy
