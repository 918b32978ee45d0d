// The book of everybody who can visit: their closeness, and the rewards for it.

#pragma once

#include "app/stored_data/stored_table.h"
#include "engine/rx/subject.h"
#include "engine/values/date_time.h"
#include "features/home/housing/rules/roriz_constants.h"

namespace app {
class StoredContext;
}  // namespace app

namespace pmaster {
class RorizVisitor;
class RorizVisitorPointReward;
}  // namespace pmaster

namespace proto {
class RorizVisitorReturn;
}  // namespace proto

namespace puser {
class RorizVisitor;
}  // namespace puser

namespace home {

struct CharaBookData {
  struct RewardData {
    const pmaster::RorizVisitorPointReward* master;
    RewardReceiveState state;
  };

  uint32_t Closeness() const;
  // Receivable ones first, received ones last; then by the closeness that they need.
  std::vector<RewardData> GetRewards() const;
  bool IsReceiveReward() const;
  bool IsComplete() const;
  bool IsNewEntry(engine::DateTime lastOpenDate) const;

  const pmaster::RorizVisitor* master;
  app::RecordPtr<puser::RorizVisitor> user;  // null before the first visit
};

// Without visits that the master data can't explain; those are logged.
proto::RorizVisitorReturn KnownReturns(proto::RorizVisitorReturn returns);

// Reads the stored data when asked.
class RorizCharaBookRepository {
 public:
  explicit RorizCharaBookRepository(const app::StoredContext& stored) : stored(stored) {}

  // Throws KeyNotFound for somebody who never visits.
  CharaBookData FindById(uint32_t equipmentId) const;
  // The released entries, those with a receivable reward first.
  std::vector<CharaBookData> GetDialogList() const;
  uint32_t GetCompleteNum() const;
  // Something is receivable, or somebody has come for the first time since the book was opened.
  bool IsHaveUpdate() const;

  engine::DateTime GetDialogOpenDate() const;
  void UpdateDialogOpenDate() const;

  // The closeness right after each of these visits, which the stored data includes already.
  std::vector<uint32_t> CreateClosenessListForThanksRewardDialog(const proto::RorizVisitorReturn& returns) const;

  // When an entry changes or the book is opened.
  rx::Observable<rx::Unit> ObserveUpdate() const;

 private:
  std::vector<CharaBookData> All() const;

  const app::StoredContext& stored;
};

}  // namespace home
