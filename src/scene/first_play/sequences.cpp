#include "scene/first_play/sequences.h"

#include <map>

#include "engine/errors.h"
#include "scene/args/start_args.h"

namespace scene {
namespace {

template <class T>
std::shared_ptr<T> ArgOf(const Scene& scene) {
  auto arg = scene.GetAnyArg<T>();
  if (!arg) throw engine::ArgumentNull("arg");
  return arg;
}

TransitionArg Loading(uint32_t stage) { return {State::Jump, "intro_loading", std::make_shared<StageArg>(stage)}; }

struct TutorialStep {
  std::vector<std::string> scenes;
  uint32_t growth = 1;  // advances to the next step
};

const std::map<uint32_t, TutorialStep>& TutorialSteps() {
  static const std::map<uint32_t, TutorialStep> steps = {
      {1, {{"tutorial_field01", "tutorial_dungeon_top", "tutorial_dungeon_story01"}}},
      {2, {{"tutorial_dungeon_story02"}}},
      {3, {{"tutorial_dungeon_story03", "tutorial_gacha_top01"}}},
      {4, {{"tutorial_gacha_top02", "tutorial_character_deck"}}},
      {5,
       {{"tutorial_field02", "tutorial_character_portal", "tutorial_blacksmith_level_up", "tutorial_field03",
         "loading"},
        2}},
      {6, {{"tutorial_blacksmith_enhance", "tutorial_field03", "loading"}}},
  };
  return steps;
}

}  // namespace

bool IsSequence(std::string_view sceneName) {
  return sceneName == "intro_sequence" || sceneName == "tutorial_sequence";
}

std::optional<TransitionArg> IntroSequence::Branch() {
  using Progress = AccountIntro::Progress;
  const auto arg = ArgOf<IntroSequenceArg>(*this);
  AccountIntro::MakeProgress(arg->progress);
  arg->progress = static_cast<Progress>(static_cast<int>(arg->progress) + 1);
  switch (arg->progress) {
    case Progress::Battle:
      return Loading(5161001);
    case Progress::Prologue1:
      return Loading(5161002);
    case Progress::Create:
      return TransitionArg{State::Jump, "character_create"};
    case Progress::Prologue2:
      return Loading(5161003);
    default:
      return TransitionArg{State::Next, "tutorial_sequence", std::make_shared<TutorialSequenceArg>(1)};
  }
}

std::optional<TransitionArg> TutorialSequence::Branch() {
  const auto arg = ArgOf<TutorialSequenceArg>(*this);
  const auto& steps = TutorialSteps();
  for (auto step = steps.find(arg->step); step != steps.end(); step = steps.find(arg->step)) {
    const auto& [scenes, growth] = step->second;
    if (arg->index < scenes.size()) {
      const std::string& scene = scenes[arg->index++];
      const bool isLoading = scene == "loading";
      return TransitionArg{State::Jump, scene,
                           isLoading ? std::make_shared<LoadingArg>(LoadingArg::LoadingType::DownloadOnly) : nullptr};
    }
    arg->step += growth;
    arg->index = 0;
  }
  return TransitionArg{State::Next, "field_normal"};
}

}  // namespace scene
