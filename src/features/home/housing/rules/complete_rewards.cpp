#include "features/home/housing/rules/complete_rewards.h"

#include "app/collections/keys.h"
#include "app/stored_data/stored_context.h"
#include "features/character/stats/rules/parameter_factory.h"
#include "master/master_repository.h"
#include "pmaster/roriz.pb.h"
#include "proto/stored_data.pb.h"

namespace home {

std::vector<RorizCompleteRewardRepository::RewardData> RorizCompleteRewardRepository::GetRewards() const {
  std::vector<RewardData> rewards;
  for (const auto* row : master::MasterRepository::Get<pmaster::RorizVisitorCountReward>()) {
    const auto found = app::FindRecord(stored.Get<proto::StoredRorizCountReward>(), row->type());
    const auto& record = found ? *found : puser::RorizCountReward::default_instance();
    const app::BitFlagExtend2 received{record.received_count_seq(), record.received_count_seq2()};
    const bool isReceived = received.IsBit(static_cast<int>(row->seq()) - 1);
    rewards.push_back({row, record.count(), ReceiveStateOf(record.count(), row->value(), isReceived)});
  }
  std::ranges::stable_sort(rewards, {}, [](const RewardData& data) {
    return std::tuple(data.state, data.master->type(), data.master->value());
  });
  return rewards;
}

bool RorizCompleteRewardRepository::IsReceiveReward() const {
  return std::ranges::count(GetRewards(), RewardReceiveState::CanReceive, &RewardData::state) > 0;
}

character::ParameterEntity RorizCompleteRewardRepository::GetParameters() const {
  std::vector<uint32_t> skills;
  for (const RewardData& reward : GetRewards()) {
    if (reward.state == RewardReceiveState::Received)
      std::ranges::copy(PassiveSkillIdsOf(*reward.master), std::back_inserter(skills));
  }
  return character::ParameterFactory::CreateByPassiveSkillIds(skills);
}

rx::Observable<rx::Unit> RorizCompleteRewardRepository::ObserveUpdate() const {
  return stored.ObserveChangedStoredDataDelta<proto::StoredRorizCountReward>().AsUnit();
}

std::vector<uint32_t> PassiveSkillIdsOf(const pmaster::RorizVisitorCountReward& milestone) {
  std::vector ids{milestone.passive_skill_id_1(), milestone.passive_skill_id_2()};
  std::erase(ids, 0u);
  return ids;
}

}  // namespace home
