// The timed effects that work for the player now: guild buffs from the shop, held boosts, and boosts for everybody.

#pragma once

#include <string>
#include <vector>

#include "assets/loaders/asset_path.h"
#include "engine/values/date_time.h"
#include "master/master_data.h"

namespace app {
class StoredContext;
}
namespace pmaster {
class PassiveSkill;
}
namespace puser {
class ShopItem;
}

namespace character {

struct Buff {
  std::string name;
  std::string description;
  assets::AssetPath iconAssetPath;
  uint32_t level = 0;  // 0: it has none
  engine::DateTime openDateTime, closeDateTime;
  bool isShowRemainingTime = true;
};

// The skill of a guild's buff at the level that the player has bought; null for any other product.
master::RowPtr<pmaster::PassiveSkill> GuildBuffSkill(const puser::ShopItem& bought);

struct BuffListFactroy {
  // In the order named above.
  static std::vector<Buff> CreateByBoost(const app::StoredContext& stored);
};

struct BuffRemainingDateTime {
  // Whole days while there is at least one, then "05:07:09". Without seconds "05:07", and a count in the last minute.
  static std::string CalcRemainingDateTimeString(engine::DateTime now, engine::DateTime close, bool isDispSeconds);
};

// The time left, or that the buff has ended or has no end to show.
std::string BuffTimeText(const Buff& buff, engine::DateTime now);

}  // namespace character
