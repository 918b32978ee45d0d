// The actions that the player can take on an item of the bag.

#pragma once

#include "features/items/inventory/rules/master_item.h"

namespace puser {
class ContentsRiskDungeon;
}

namespace items {

struct ShowObjectPreview {
  bool showSell = false;
  bool showExchange = false;
  bool showOpen = false;           // a normal or a random box
  bool showSelectBoxInfo = false;  // a choice box
  bool showDonation = false;
  bool showUse = false;
  bool showRandomBoxEmissionRate = false;
};

ShowObjectPreview GetShowObjectPreview(const MasterItem& item);

// An item that skips to a job level which the current job has reached already.
bool IsOutgrownJobLevelSkip(const MasterItem& item);

// Items that lower the risk of one risk dungeon. Their sub category is its area, their value the amount.
struct RiskReduceItemUtil {
  static int32_t GetCurrentRisk(uint32_t areaId);
  static int32_t GetCurrentRisk(const puser::ContentsRiskDungeon& record);
  static int32_t GetRiskAfterUse(const pmaster::Item& item, int32_t risk);
  static bool CanUse(const MasterItem& item);
};

}  // namespace items
