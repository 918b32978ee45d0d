#include "scene/menu/feature_tutorials.h"

#include "audio/voice_helper.h"
#include "engine/errors.h"
#include "engine/text/format.h"
#include "master/look_up.h"
#include "master/queries/contents.h"
#include "pmaster/contents.pb.h"
#include "scene/args/character_args.h"
#include "scene/args/dungeon_args.h"
#include "scene/surroundings.h"
#include "scene/tutorials/tutorial_context.h"

namespace scene {
namespace {

using Id = proto::FunctionalTutorialID;
using Code = client::TutorialEvCode;

constexpr uint32_t kScenario = 350000002;  // the story that explains all features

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

CharacterJob::CharacterJob(Visit visit) : TutorialHostScene(std::move(visit)) {
  const auto arg = GetArg<CharacterJobArgs>();
  SetArg(arg ? arg : std::make_shared<CharacterJobArgs>());
}

CharacterJob::Script CharacterJob::MakeScript() {
  constexpr uint32_t kDone = 2;
  if (!TutorialContext::ShouldPlayTutorial(Id::Job)) return nullptr;
  GetHistoryArg<CharacterJobArgs>()->isTutorial = true;
  const auto script = std::make_shared<client::Tutorial>();
  script->set_scenario(kScenario);
  script->add_steps()->set_start_scenario("Job");
  script->add_steps()->mutable_carousel()->set_tutorial(Id::Job);
  script->add_steps()->set_resume_scenario(true);
  auto& done = *script->add_steps()->mutable_set_step();
  done.set_tutorial(Id::Job);
  done.set_step(kDone);
  script->add_steps()->set_free_back_key(true);
  return script;
}

CharacterPortal::Script CharacterPortal::MakeScript() {
  const auto arg = std::dynamic_pointer_cast<CharacterPortalArg>(GetArg());
  const auto button = arg ? ButtonOf(arg->functionalTutorialId) : Code::None;
  if (button == Code::None) return nullptr;
  const auto script = std::make_shared<client::Tutorial>();
  script->add_steps()->set_wait(0.5f);
  script->add_steps()->set_background(client::TutorialStep::FadeIn);
  auto& target = *script->add_steps()->mutable_point();
  target.set_at(button);
  target.set_anchor(client::TutorialStep::Target::LowerCenter);
  return script;
}

engine::Task<> CharacterPortal::PostAsync(RootBehaviour& root) {
  constexpr uint32_t kWelcome = 20001;
  const auto arg = std::dynamic_pointer_cast<CharacterPortalArg>(GetArg());
  if (!arg || ButtonOf(arg->functionalTutorialId) == Code::None) audio::VoiceHelper::Play(kWelcome);
  return TutorialHostScene::PostAsync(root);
}

DungeonTop::DungeonTop(Visit visit) : TutorialHostScene(std::move(visit)) {
  const auto arg = GetArg<DungeonTopHistoryBackArg>();
  if (arg && arg->isTutorial && arg->viewContentId == 0)
    throw engine::ArgumentError("Tutorial content is is not set.", "arg");
}

DungeonTop::Script DungeonTop::MakeScript() {
  const auto arg = GetArg<DungeonTopHistoryBackArg>();
  if (!arg || !arg->isTutorial) return nullptr;
  const auto content = master::Find<pmaster::Contents>(arg->viewContentId);
  if (!content)
    throw engine::ArgumentError(engine::Format("Content not found. content_id:{0}", arg->viewContentId), "arg");
  const auto script = std::make_shared<client::Tutorial>();
  script->set_scenario(kScenario);
  const auto tell = [&script](const char* name) {
    auto* const fact = script->add_steps()->mutable_tell_scenario();
    fact->set_name(name);
    return fact;
  };
  tell("ft_dungeon_name")->set_text(master::Name(*content));
  tell("ft_dungeon_unlocked_flag")->set_flag(!Surroundings::Instance().waitsForUnlock(arg->viewContentId));
  script->add_steps()->set_start_scenario(engine::Format("Dungeon{0}", arg->viewContentId));
  script->add_steps()->set_free_back_key(true);
  return script;
}

}  // namespace scene
