#include "app/stored_data/contents_queries.h"

#include <algorithm>

#include "app/clock/app_date_time.h"
#include "app/clock/game_day.h"
#include "pmaster/shop.pb.h"

namespace app {

uint32_t GetPurchaseCount(const StoredContext& stored, uint32_t shopItemId) {
  const auto item = FindRecord(stored.Get<proto::StoredShopItem>(), shopItemId);
  return item ? item->purchase_count() : 0;
}

bool IsPurchased(const StoredContext& stored, const pmaster::ShopItem& item) {
  return item.limit_count() != 0 && GetPurchaseCount(stored, item.id()) >= item.limit_count();
}

RecordPtr<puser::Contents> FindContents(const StoredContext& stored, uint32_t contentsId) {
  return FindRecordIf(stored.Get<proto::StoredContents>(),
                      [&](const auto& contents) { return contents.contents_id() == contentsId; });
}

RecordPtr<puser::ContentsCondition> FindContentsCondition(const StoredContext& stored, uint32_t contentsId) {
  return FindRecordIf(stored.Get<proto::StoredContentsCondition>(),
                      [&](const auto& condition) { return condition.contents_id() == contentsId; });
}

bool CanReceive(const puser::MercenaryReward& reward) {
  return reward.reward() != 0 && reward.received() == 0 && IsSameAppday(reward.day(), AppDateTime::Now());
}

uint32_t HireCount(const StoredContext& stored) {
  const auto isRunning = [now = AppDateTime::Now()](const auto& hire) {
    return AppDateTime::IsBeforeEq(now, hire.second->expired_at());
  };
  return static_cast<uint32_t>(std::ranges::count_if(stored.Get<proto::StoredMercenaryHire>(), isRunning));
}

int GetAwakeningStage(int awakeningLevel) {
  constexpr int lowest[] = {1, 4, 6, 8, 10};
  return static_cast<int>(std::ranges::count_if(lowest, [&](int level) { return awakeningLevel >= level; }));
}

bool IsDeliveried(const proto::EquipmentLiberation& liberation, proto::Rarity::Enum rarity, uint32_t seqId) {
  const bool steps[] = {liberation.lr_seq_id1(), liberation.lr_seq_id2(), liberation.lr_seq_id3(),
                        liberation.lr_seq_id4(), liberation.lr_seq_id5()};
  return rarity == proto::Rarity::Lr && 1 <= seqId && seqId <= std::size(steps) && steps[seqId - 1];
}

LocalizedFormatString ToLocalize(proto::Rarity::Enum rarity, bool isShort) {
  if (rarity == proto::Rarity::None) return {};
  return isShort ? Term(engine::Format("RarityShort{0}", int(rarity))) : Term(engine::Format("Rarity{0}", int(rarity)));
}

}  // namespace app
