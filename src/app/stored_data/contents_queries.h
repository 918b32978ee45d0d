// Small questions about purchases, contents, mercenaries and equipment that several features ask the stored data.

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
// Whether it was bought as often as it may be; never for an unlimited one.
bool IsPurchased(const StoredContext& stored, const pmaster::ShopItem& item);

// By the content's id; null when the player has no record of it.
RecordPtr<puser::Contents> FindContents(const StoredContext& stored, uint32_t contentsId);
RecordPtr<puser::ContentsCondition> FindContentsCondition(const StoredContext& stored, uint32_t contentsId);

// Whether hired mercenaries earned something on this game day that nobody collected.
bool CanReceive(const puser::MercenaryReward& reward);
uint32_t HireCount(const StoredContext& stored);  // whose contracts still run

// What an equipment's awakening looks like: 0 to 5.
int GetAwakeningStage(int awakeningLevel);
// Whether that step of an equipment's liberation was reached. Only the highest rarity has steps.
bool IsDeliveried(const proto::EquipmentLiberation& liberation, proto::Rarity::Enum rarity, uint32_t seqId);

// A rarity's name, or its short sign; empty for none.
LocalizedFormatString ToLocalize(proto::Rarity::Enum rarity, bool isShort);

}  // namespace app
