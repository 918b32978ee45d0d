// The character book: all possible visitors, their closeness to the player, and the rewards for it.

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
  // Sorted by state, with receivable rewards first and received ones last, then by the required closeness.
  std::vector<RewardData> GetRewards() const;
  bool IsReceiveReward() const;
  bool IsComplete() const;
  bool IsNewEntry(engine::DateTime lastOpenDate) const;

  const pmaster::RorizVisitor* master;
  app::RecordPtr<puser::RorizVisitor> user;  // null before the first visit
};

// Removes visits that the master data lacks, and logs them.
proto::RorizVisitorReturn KnownReturns(proto::RorizVisitorReturn returns);

// Reads the current stored data on each call.
class RorizCharaBookRepository {
 public:
  explicit RorizCharaBookRepository(const app::StoredContext& stored) : stored(stored) {}

  // Throws KeyNotFound if this character isn't a visitor.
  CharaBookData FindById(uint32_t equipmentId) const;
  // Returns the released entries. Those with a receivable reward come first.
  std::vector<CharaBookData> GetDialogList() const;
  uint32_t GetCompleteNum() const;
  // Tells whether a reward is receivable, or a visitor has come for the first time since the book was last opened.
  bool IsHaveUpdate() const;

  engine::DateTime GetDialogOpenDate() const;
  void UpdateDialogOpenDate() const;

  // Returns the closeness right after each of these visits. The stored data includes all of them already.
  std::vector<uint32_t> CreateClosenessListForThanksRewardDialog(const proto::RorizVisitorReturn& returns) const;

  // Emits when an entry changes or the book is opened.
  rx::Observable<rx::Unit> ObserveUpdate() const;

 private:
  std::vector<CharaBookData> All() const;

  const app::StoredContext& stored;
};

}  // namespace home
