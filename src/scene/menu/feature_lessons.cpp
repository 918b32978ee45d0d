#include "scene/menu/feature_lessons.h"

#include "engine/errors.h"
#include "engine/text/format.h"
#include "master/queries/contents.h"
#include "scene/args/character_args.h"
#include "scene/args/dungeon_args.h"
#include "scene/surroundings.h"
#include "scene/tutorials/tutorial_context.h"

namespace scene {
namespace {

using Id = proto::FunctionalTutorialID;
using Code = client::TutorialEvCode;

constexpr uint32_t kScenario = 350000002;  // tells of all features

client::TutorialEvCode::Enum ButtonOf(Id::Enum feature) {
  switch (feature) {
    case Id::Job:
      return Code::CharacterPortal_JobButton;
    case Id::BlacksmithSynthetic:
      return Code::CharacterPortal_SyntheticButton;
    case Id::Rune:
      return Code::CharacterPortal_RuneButton;
    case Id::EquipmentAwakening:
      return Code::CharacterPortal_Awakening;
    default:
      return Code::None;
  }
}

}  // namespace

CharacterJob::CharacterJob(Visit visit) : LessonScene(std::move(visit)) {
  const auto arg = GetArg<CharacterJobArgs>();
  SetArg(arg ? arg : std::make_shared<CharacterJobArgs>());
}

CharacterJob::Lesson CharacterJob::MakeLesson() {
  constexpr uint32_t kDone = 2;
  if (!TutorialContext::ShouldPlayTutorial(Id::Job)) return nullptr;
  GetHistoryArg<CharacterJobArgs>()->isTutorial = true;
  const auto lesson = std::make_shared<client::Tutorial>();
  lesson->set_scenario(kScenario);
  lesson->add_steps()->set_start_scenario("Job");
  lesson->add_steps()->mutable_carousel()->set_tutorial(Id::Job);
  lesson->add_steps()->set_resume_scenario(true);
  auto& done = *lesson->add_steps()->mutable_set_step();
  done.set_tutorial(Id::Job);
  done.set_step(kDone);
  lesson->add_steps()->set_free_back_key(true);
  return lesson;
}

CharacterPortal::Lesson CharacterPortal::MakeLesson() {
  const auto arg = std::dynamic_pointer_cast<CharacterPortalArg>(GetArg());
  const auto button = arg ? ButtonOf(arg->functionalTutorialId) : Code::None;
  if (button == Code::None) return nullptr;
  const auto lesson = std::make_shared<client::Tutorial>();
  lesson->add_steps()->set_wait(0.5f);
  lesson->add_steps()->set_background(client::TutorialStep::FadeIn);
  auto& target = *lesson->add_steps()->mutable_point();
  target.set_at(button);
  target.set_anchor(client::TutorialStep::Target::LowerCenter);
  return lesson;
}

engine::Task<> CharacterPortal::PostAsync(RootBehaviour& root) {
  constexpr uint32_t kWelcome = 20001;
  const auto arg = std::dynamic_pointer_cast<CharacterPortalArg>(GetArg());
  if (!arg || ButtonOf(arg->functionalTutorialId) == Code::None) ClientSurroundings().playVoice(kWelcome);
  return LessonScene::PostAsync(root);
}

DungeonTop::DungeonTop(Visit visit) : LessonScene(std::move(visit)) {
  const auto arg = GetArg<DungeonTopHistoryBackArg>();
  if (arg && arg->isTutorial && arg->viewContentId == 0)
    throw engine::ArgumentError("Tutorial content is is not set.", "arg");
}

DungeonTop::Lesson DungeonTop::MakeLesson() {
  const auto arg = GetArg<DungeonTopHistoryBackArg>();
  if (!arg || !arg->isTutorial) return nullptr;
  const auto content = master::ContentsMaster::FindContentsByContentsId(arg->viewContentId);
  if (!content)
    throw engine::ArgumentError(engine::Format("Content not found. content_id:{0}", arg->viewContentId), "arg");
  const auto lesson = std::make_shared<client::Tutorial>();
  lesson->set_scenario(kScenario);
  const auto tell = [&lesson](const char* name, const std::string& value) {
    auto& fact = *lesson->add_steps()->mutable_tell_scenario();
    fact.set_name(name);
    fact.set_value(value);
  };
  tell("content_name", master::Name(*content));
  tell("is_unlocked", ClientSurroundings().waitsForUnlock(arg->viewContentId) ? "0" : "1");
  lesson->add_steps()->set_start_scenario(engine::Format("Dungeon{0}", arg->viewContentId));
  return lesson;
}

}  // namespace scene
