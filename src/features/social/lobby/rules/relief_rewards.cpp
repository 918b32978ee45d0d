#include "features/social/lobby/rules/relief_rewards.h"

#include <algorithm>

#include "app/stored_data/stored_context.h"
#include "master/master_repository.h"
#include "pmaster/reward.pb.h"
#include "proto/stored_service.pb.h"
#include "puser/mercenary.pb.h"

namespace social {

uint32_t ReliefRewards::HeldPoints() {
  const auto held = app::StoredContext::Instance().Get<puser::ReliefPoint>();
  return held ? held->point() : 0;
}

std::vector<ReliefReward> ReliefRewards::All() {
  const auto& received = app::StoredContext::Instance().Get<proto::StoredReliefPointReward>();
  std::vector<ReliefReward> rewards;
  for (const auto* row : master::MasterRepository::Data().GetOrEmpty<pmaster::ReliefPointReward>())
    rewards.push_back({row, received.contains(row->id())});
  std::ranges::stable_sort(rewards, {}, [](const auto& each) { return std::pair(each.isReceived, each.row->point()); });
  return rewards;
}

bool ReliefRewards::CanReceiveAny() {
  return std::ranges::any_of(All(), [held = HeldPoints()](const ReliefReward& reward) {
    return !reward.isReceived && reward.row->point() <= held;
  });
}

rx::Observable<bool> ReliefRewards::ObserveBadge() {
  return app::StoredContext::Instance()
      .ObserveStoredDataDelta()
      .AsUnit()
      .StartWith({})
      .Select([](auto) { return CanReceiveAny(); })
      .DistinctUntilChanged();
}

}  // namespace social
