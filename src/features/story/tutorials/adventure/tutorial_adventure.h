// The scenario of one tutorial. Each adventure step plays it until it pauses or ends; meanwhile the script drives the
// tutorial screen, and taps on the background turn its pages.

#pragma once

#include "engine/scene/weak.h"
#include "features/story/scenarios/rules/adventure_asset_loader.h"
#include "features/story/scenarios/rules/scenario_player.h"

namespace story {

class PopupAdventure;
class ScenarioView;
class TutorialScreen;

class TutorialAdventure {
 public:
  ~TutorialAdventure() { Dispose(); }

  // Starts to load the scenario. Call it once.
  void Prepare(uint32_t scenarioId);
  void Prepare(ScenarioPtr scenario);
  // Call Prepare first.
  ScenarioParameters& Parameters() const;
  // Sets the function that runs the script's "Tutorial Custom" rows.
  void SetCustomFunc(ScenarioPlayer::Command value) { customFunc = std::move(value); }

  engine::Task<> Start(TutorialScreen& screen, std::string label);
  engine::Task<> Resume(TutorialScreen& screen);
  void Dispose();

 private:
  void Instantiate();
  ScenarioView& View() const;
  engine::Task<> PlayOver(TutorialScreen& screen, std::function<engine::Task<>()> play);

  engine::Weak<PopupAdventure> adventure;
  engine::Task<ScenarioPtr> loading;
  ScenarioPlayer::Command customFunc;
};

}  // namespace story
