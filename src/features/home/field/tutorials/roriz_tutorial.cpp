/*
 * Plays the room tutorial from the saved step. Play reads the step and takes one of three ways:
 * below 6 it starts the scripted adventure, at 6 it calls FinishRoomTutorial for the reward, and
 * above 6 it ends at once. During the adventure, the script's custom rows reach RunRoomCommand,
 * which remakes the room, while its action jumps to a preset room in another scene.
 */
#include "features/home/field/tutorials/roriz_tutorial.h"

#include "app/stored_data/player_queries.h"
#include "app/stored_data/stored_context.h"
#include "audio/se_helper.h"
#include "features/common/rewards/item_get.h"
#include "features/common/rewards/rules/bonus_factory.h"
#include "features/home/field/tutorials/tutorial_script.h"
#include "features/home/housing/roriz_scene.h"
#include "features/home/housing/rules/roriz_constants.h"
#include "features/story/tutorials/adventure/tutorial_adventure.h"
#include "features/story/tutorials/tutorial_builder.h"
#include "master/master_util.h"
#include "net/api/app_api.h"
#include "scene/tutorials/tutorial_context.h"

namespace home {
namespace {

constexpr uint32_t kRoomVisitedStep = 6;

// The words of the script's "@Tutorial Custom" rows.
engine::Task<> RunRoomCommand(engine::Weak<RorizScene> scene, std::string word) {
  if (word != "GuestAppears" && word != "GuestLeaves" && word != "GuideLeaves") co_return;
  // GuideLeaves passes false, and both guest words pass true.
  co_await scene->RemakeRoom(word != "GuideLeaves");
  // The scene can be gone after the wait, so it is tested again before the player is moved.
  if (word == "GuestAppears" && scene) scene->Room().SetPlayerTutorialPosition();
}

void VisitPresetRoom() {
  audio::SeHelper::StrongSelect();
  const auto args = std::make_shared<scene::RorizOtherArgs>();
  args->targetPresetId = master::MasterUtil::GetConstantValue<uint32_t>("roriz_tutorial_preset_id", 1);
  scene::Transition::Jump("tutorial_roriz_other", args);
}

engine::Task<> FinishRoomTutorial() {
  // The final step is saved first, so the reward window opens only after this call has returned
  // without an error.
  co_await net::FunctionalTutorialApi::Set(proto::FunctionalTutorialID::Roriz, RorizConstants::TutorialDoneStep);
  const auto reward = master::MasterUtil::GetConstantValue<uint32_t>("roriz_tutorial_end_reward_id");
  if (reward != 0)
    co_await common::ItemGet::Open(
        common::BonusFactory::CreateListByGroupID(reward, common::BonusFactory::ListType::Hatena));
}

}  // namespace

bool RorizTutorial::ShouldPlay() { return static_cast<bool>(scene::TutorialContext::TryGetRorizTutorial()); }

engine::Task<> RorizTutorial::Play(engine::Weak<RorizScene> room, SetMode setMode) {
  const uint32_t step =
      app::GetFunctionalTutorialStep(app::StoredContext::Instance(), proto::FunctionalTutorialID::Roriz);
  // This function isn't a coroutine but hands on a task. From step 6 on it returns before setMode
  // is called.
  if (step == kRoomVisitedStep) return FinishRoomTutorial();
  if (step > kRoomVisitedStep) return engine::Finished();

  // Steps 2 to 5 resume the script at a label of their own: step 3 starts at "Roriz3" in the Roriz
  // mode. Steps 0 and 1 start at "Roriz" in the Home mode.
  const bool isResumed = step >= 2;
  setMode(isResumed ? scene::FieldNormalArgs::Mode::Roriz : scene::FieldNormalArgs::Mode::Home);
  const auto addCommands = [room](story::TutorialAdventure& adventure) {
    adventure.SetCustomFunc([room](story::ScenarioRow row) { return RunRoomCommand(room, row.Arg(2)); });
  };
  // The values are captured by copy because this function returns before the tutorial has ended.
  return TutorialScript::Play([=](story::TutorialBuilder& builder, auto) {
    builder.WithAdventure(TutorialScript::kScenarioId, addCommands)
        .StartAdventure(isResumed ? "Roriz" + std::to_string(step) : "Roriz")
        .FromAction(VisitPresetRoom);
  });
}

}  // namespace home
