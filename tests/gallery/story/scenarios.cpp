#include "engine/simulation/pointer.h"
#include "features/story/scenarios/load_adventure.h"
#include "gallery/gallery.h"
#include "support/sample_ids.h"

namespace {

void WatchScenario(Gallery& gallery, uint32_t scenarioId) {
  gallery.Open("settings");
  const auto loading = story::LoadScenarioWithPreload(scenarioId);
  gallery.player.WaitUntil([&] { return loading.IsDone(); });
  loading.Get()->isAuto = false;
  scene::Transition::Jump("adventure", loading.Get());
  gallery.player.Settle();
}

void TapScenarioUntil(Gallery& gallery, std::string_view words) {
  const auto hasWords = [words](const std::string& text) { return text.find(words) != std::string::npos; };
  while (std::ranges::none_of(journey::VisibleTexts(), hasWords)) gallery.player.Touch("tapArea");
  gallery.player.Wait(2);
}

const gallery::WayToScene adventure("adventure", [](Gallery& gallery) {
  WatchScenario(gallery, sample::kFirstScenario);
  TapScenarioUntil(gallery, "Thirty years");
});

TEST_F(Gallery, ScenarioChoice) {
  WatchScenario(*this, 211004);
  TapScenarioUntil(*this, "Can the spring be mended?");
  Look();
}

}  // namespace
