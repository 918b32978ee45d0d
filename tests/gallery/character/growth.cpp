/*
 * Captures character creation, elixir making and the awakening details by pressing through their
 * scenes. Creation is also registered as the way to "character_create"; like its test, that way
 * opens the portal first and the creation after it.
 */
#include "engine/ui/input_field.h"
#include "features/character/growth/open_character_create.h"
#include "gallery/gallery.h"

namespace {

const gallery::WayToScene creation("character_create", [](Gallery& gallery) {
  gallery.Open("character_portal");
  character::OpenCharacterCreate(gallery);
});

TEST_F(Gallery, CharacterCreation) {
  Open("character_portal");
  character::OpenCharacterCreate(*this);
  engine::simulation::FindVisible("inputField").Get<engine::InputField>()->SetText("Adelie");
  Press("jobIcons.2/button");
  Look();
  Press("createButton");
  Look("confirmation");
}

TEST_F(Gallery, ElixirMaking) {
  Open("character_elixir");
  Press("makeButton");
  Look();
  Press("decisionButton");
  player.Touch("positiveButton");
  // The result is recognised by its text. One more second then passes, so the picture isn't taken
  // on the frame where the text first appears.
  player.WaitUntil([] { return std::ranges::count(journey::VisibleTexts(), "Rank up!") > 0; });
  player.Wait(1);
  Look("result");
}

TEST_F(Gallery, AwakeningDetail) {
  Open("character_awakening");
  player.Settle();
  // Takes the first button in the list. The search happens at once, hence the settling before it.
  engine::simulation::Press(*engine::simulation::FindVisible("list").FindRecursively("button"));
  Look();
  Press("buttonRecipeDetail");
  Look("steps");
  Press("closeButton");
  Press("buttonAwakeningReset");
  Look("reset");
}

}  // namespace
