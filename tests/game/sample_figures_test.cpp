// Checks that the sample art has everything that the local world's master data names.

#include "app/stored_data/stored_context.h"
#include "engine/graphics/renderer.h"
#include "figures/composers/character_composer.h"
#include "figures/composers/character_creator.h"
#include "master/look_up.h"
#include "master/master_repository.h"
#include "master/queries/monsters.h"
#include "pmaster/equipment.pb.h"
#include "pmaster/monster.pb.h"
#include "pmaster/skill.pb.h"
#include "support/journey_test.h"

namespace figures {
namespace {

struct SampleFiguresJourney : support::JourneyTest {
  // The player's data must be there before an avatar can be made from it.
  SampleFiguresJourney() { LogIn(); }

  // Goes from the skill to its group and lets the formatter turn the group into the name of a
  // state. Both rows must exist, as they are used without a check.
  static std::string StateOf(const SkillStateFormatter& formatter, uint32_t skillId) {
    const uint32_t group = master::Find<pmaster::ActiveSkill>(skillId)->active_skill_group_id();
    return formatter.Format(*master::Find<pmaster::ActiveSkillGroup>(group));
  }

  // A missing animation is replaced by one without a length.
  void ExpectTimeline(const StateAssetLoaderPtr& loader, const std::string& state) {
    Await(loader->WaitLoad());
    // Leaves this function if the state is missing, since at() would throw in the next line. The
    // test itself goes on with the next skill.
    ASSERT_TRUE(loader->States().contains(state)) << state;
    EXPECT_GT(loader->States().at(state)->duration, 0) << state;
  }
};

TEST_F(SampleFiguresJourney, MonstersHaveModelsAndSkillTimelines) {
  for (const pmaster::Monster* monster : master::MasterRepository::Get<pmaster::Monster>()) {
    // The table can also hold characters of other types, which this test passes over.
    if (monster->character_type() != uint32_t(CharacterType::Monster)) continue;
    SCOPED_TRACE(monster->id());
    const ComposerPtr composer = CharacterComposerFactory::Create(*monster);
    const ModelLoaderPtr model = composer->LoadModel();
    // Waiting for the model is a check of its own, apart from the timelines.
    Await(model->WaitLoad());
    std::vector<uint32_t> skills = master::SkillIds(*monster);
    // The normal attack is added by hand to the skills found by the query, so it is checked like
    // the others.
    skills.push_back(monster->normal_active_skill_id());
    for (const uint32_t skill : skills)
      ExpectTimeline(composer->LoadBaseState(), StateOf(SkillStateFormatterFactory::Create(*monster), skill));
  }
}

TEST_F(SampleFiguresJourney, AvatarAndWeaponAttacksExist) {
  const CharacterCreator creator;
  const auto avatar = creator.CreateAsync(CreateCharacterData::ForPlayer(app::StoredContext::Instance()),
                                          engine::SceneObject::Make("stage"));
  Await(avatar);
  // A created avatar isn't enough: its mesh must have vertices, or nothing would be seen.
  EXPECT_FALSE(avatar.Get()->GetInChildren<engine::SkinnedMeshRenderer>()->mesh->vertices.empty());

  for (const pmaster::Equipment* weapon : master::MasterRepository::Get<pmaster::Equipment>()) {
    // 0 means that the equipment has no attack of its own, so there is no timeline to look for.
    if (weapon->normal_active_skill_id() == 0) continue;
    const auto formatter = SkillStateFormatterFactory::CreateAvatorFormatterFromEquipmentId(weapon->id());
    // The weapon decides twice: its formatter names the state, and its composer loads it.
    const std::string attack = StateOf(formatter, weapon->normal_active_skill_id());
    ExpectTimeline(CharacterComposerFactory::Create(CharacterType::Avatar, weapon->id())->LoadSkillState(attack),
                   attack);
  }
}

}  // namespace
}  // namespace figures
