// Shared queries on the player's data about purchases, contents, mercenaries and equipment.

#pragma once

#include "app/stored_data/stored_context.h"
#include "app/text/localized_format_string.h"
#include "proto/enum_item.pb.h"
#include "proto/stored_data.pb.h"

namespace pmaster {
class ShopItem;
}

namespace app {

uint32_t GetPurchaseCount(const StoredContext& stored, uint32_t shopItemId);
// Tells whether the player has bought the item as often as allowed; always false for an unlimited one.
bool IsPurchased(const StoredContext& stored, const pmaster::ShopItem& item);

// Finds the player's record of a content; null if there is none.
RecordPtr<puser::Contents> FindContents(const StoredContext& stored, uint32_t contentsId);
RecordPtr<puser::ContentsCondition> FindContentsCondition(const StoredContext& stored, uint32_t contentsId);

// Tells whether hired mercenaries have earned a reward on this game day that the player hasn't collected.
bool CanReceive(const puser::MercenaryReward& reward);
uint32_t HireCount(const StoredContext& stored);  // counts the running contracts

// The awakening level as shown on equipment: 0 to 5.
int GetAwakeningStage(int awakeningLevel);
// Tells whether the equipment has reached that step of its liberation. Only the highest rarity has steps.
bool IsDeliveried(const proto::EquipmentLiberation& liberation, proto::Rarity::Enum rarity, uint32_t seqId);

// A rarity's name or abbreviation; empty for an unset rarity.
LocalizedFormatString ToLocalize(proto::Rarity::Enum rarity, bool isShort);

}  // namespace app
