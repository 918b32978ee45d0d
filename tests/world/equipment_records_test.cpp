// The equipment that a stage lists as popular is that of the players who have won there.

#include "world/handlers/dungeons/equipment_records.h"
#include "master/look_up.h"
#include "net/api/equipment_api.h"
#include "pmaster/stage.pb.h"
#include "proto/equipment.pb.h"
#include "support/journey_test.h"
#include "support/sample_ids.h"

namespace world {
namespace {

struct EquipmentRecords : support::JourneyTest {
  // Returns the front piece that players of the same job use most.
  uint32_t MostPopularOn(uint32_t stageId) {
    std::shared_ptr<const proto::EquipmentRecordList> records;
    const auto request = net::EquipmentApi::GetAreaRecordsList(stageId).Subscribe([&](const auto& r) { records = r; });
    WaitUntil([&] { return records != nullptr; });
    for (const auto& summary : records->equipment_list())
      if (summary.job_id() == Stored().player().job_id()) return summary.equipment_id_front1();
    return 0;
  }
};

TEST_F(EquipmentRecords, CountVictoriesByStage) {
  constexpr uint32_t kQuarry = 3300013, kMarsh = 3300033, kNobodysId = 10016;
  LogIn();
  const uint32_t before = MostPopularOn(kQuarry);
  world.Edit(sample::kMira, [&](Request& request) {
    for (auto& [id, piece] : *request.Data().mutable_equipment()->mutable_list()) piece.set_equipment_id(kNobodysId);
    for (int i = 0; i < 300; ++i) RecordEquipment(request, *master::Find<pmaster::Stage>(kQuarry));
  });
  EXPECT_NE(before, kNobodysId);
  EXPECT_EQ(MostPopularOn(kQuarry), kNobodysId);
  EXPECT_NE(MostPopularOn(kMarsh), kNobodysId);
}

}  // namespace
}  // namespace world
