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

}  // namespace
