#include "features/character/skills/rules/master_active_skill.h"
#include "master/master_repository.h"
#include "pmaster/passive_skill.pb.h"
#include "pmaster/skill.pb.h"
#include "support/journey_test.h"

namespace character {
namespace {

using SampleSkills = support::JourneyTest;

// A value that came out empty leaves a gap in its sentence.
void ExpectReadable(const SkillModule& description, uint32_t id) {
  EXPECT_THAT(description.DataCount(), testing::AllOf(testing::Gt(0), testing::Le(4))) << id;
  for (const auto& block : description.Blocks()) {
    EXPECT_NE(block.title, "") << id;
    EXPECT_NE(block.detail, "") << id;
    for (const char* gap : {"  ", " .", "( ", ": \n", "{"})
      EXPECT_THAT(block.detail, testing::Not(testing::HasSubstr(gap))) << id;
  }
}

TEST_F(SampleSkills, AllHaveAReadableDescription) {
  LogIn();
  for (const auto* skill : master::MasterRepository::Get<pmaster::ActiveSkill>())
    ExpectReadable(MasterActiveSkillRepository::Find(skill->id()).GetSkillModule(), skill->id());
  for (const auto* skill : master::MasterRepository::Get<pmaster::PassiveSkill>())
    ExpectReadable(SkillModule(*skill), skill->id());
}

}  // namespace
}  // namespace character
