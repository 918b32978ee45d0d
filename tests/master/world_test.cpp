// The sample world: its tables must fit together.

#include <gmock/gmock.h>

#include <google/protobuf/descriptor.h>

#include "app/singleton.h"
#include "engine/errors.h"
#include "master/look_up.h"
#include "master/master_util.h"
#include "master/queries/presentation.h"
#include "master/queries/stages.h"
#include "master/text_tables.h"
#include "pmaster/reward.pb.h"
#include "pmaster/stage.pb.h"
#include "pmaster/system.pb.h"
#include "support/temporary_folder.h"

#include <fstream>

namespace master {
namespace {

struct WorldTest : testing::Test {
  ~WorldTest() override { app::Hanger::ResetProcessState(); }
  const std::shared_ptr<google::protobuf::Message> tables = ReadTextTables("data/world/master");
};

TEST_F(WorldTest, HasEveryTextAndRewardThatItNames) {
  MasterRepository::Set(std::make_shared<MasterData>(tables));
  EXPECT_THAT(MasterRepository::Data().EmptyTables(), testing::IsEmpty());
  const auto& access = *tables->GetReflection();
  for (int i = 0; i < tables->GetDescriptor()->field_count(); ++i) {
    const auto* table = tables->GetDescriptor()->field(i);
    for (int place = 0; place < access.FieldSize(*tables, table); ++place) {
      const auto& row = access.GetRepeatedMessage(*tables, table, place);
      std::vector<const google::protobuf::FieldDescriptor*> set;
      row.GetReflection()->ListFields(row, &set);
      for (const auto* field : set) {
        const bool isText = field->name().starts_with("text_") && table->name() != "text_lang";
        const bool isReward = field->name().ends_with("reward_group_id");
        if (!isText && !isReward) continue;
        const uint32_t id = row.GetReflection()->GetUInt32(row, field);
        EXPECT_TRUE(isText ? !!FirstWith<&pmaster::TextLang::id>(id) : !!FirstWith<&pmaster::RewardGroup::id>(id))
            << table->name() << " { " << row.ShortDebugString() << " }: " << field->name();
      }
    }
  }
}

TEST_F(WorldTest, LeadsThroughTheFirstStages) {
  MasterRepository::Set(std::make_shared<MasterData>(tables));
  std::vector<uint32_t> stages;
  for (auto stage = StageMaster::FindFirstStageOfStory(); stage; stage = StageMaster::FindNextStage(stage->id()))
    stages.push_back(stage->id());
  EXPECT_THAT(stages, testing::ElementsAreArray(TutorialStage::Ids));
  EXPECT_EQ(MasterUtil::GetConstantValue<int32_t>("minimum_retry_num"), 3);
}

TEST(TextTables, NameTheLineThatIsWrong) {
  const support::TemporaryFolder folder;
  std::ofstream(folder / "item.txt") << "item { id: 1 }\nitem { it: 2 }\n";
  try {
    ReadTextTables(folder.path);
    ADD_FAILURE();
  } catch (const engine::FormatError& error) {
    EXPECT_THAT(error.what(), testing::HasSubstr("item.txt, line 2: "));
  }
}

}  // namespace
}  // namespace master
