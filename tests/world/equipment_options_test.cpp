#include <algorithm>

#include "features/items/equipment/rules/equipment_slots.h"
#include "proto/common.pb.h"
#include "proto/enum_reward.pb.h"
#include "support/journey_test.h"
#include "world/belongings.h"

namespace world {
namespace {

using EquipmentOptions = support::JourneyTest;

TEST_F(EquipmentOptions, GrowWithRarity) {
  LogIn();
  for (const auto& [rarity, expected] : {std::pair(1, 0), std::pair(3, 1), std::pair(5, 2), std::pair(6, 3)}) {
    world.Edit(Stored().player().id(), [rarity = rarity](Request& request) {
      request.Data().mutable_equipment()->mutable_list()->clear();
      proto::RewardInfo reward;
      reward.set_target_type(proto::RewardItemCategory::Equipment);
      reward.set_target_id(10001);
      reward.set_quantity(1);
      reward.set_equipment_rarity(static_cast<uint32_t>(rarity));
      Grant(request, reward);
    });
    const auto options = items::GetParamOptions(Stored().equipment().list().begin()->second);
    EXPECT_EQ(options.size() - static_cast<size_t>(std::ranges::count(options, 0u)), static_cast<size_t>(expected))
        << rarity;
  }
}

}  // namespace
}  // namespace world
