/*
 * Chooses what a new player does next from what the screen shows, without doing it: the caller
 * reports the sight and then makes the move. A tutorial's pointer comes first, then its message,
 * then the name, then the table of taps. Some moves hold plain pointers to objects, so they are
 * good only until the next frame.
 */
#include "journey/first_play.h"

#include "engine/scene/scenes.h"
#include "engine/simulation/pointer.h"
#include "engine/ui/canvas.h"
#include "engine/ui/input_field.h"
#include "engine/ui/text.h"
#include "journey/follow_tutorial.h"
#include "scene/navigation/router.h"
#include "scene/window/window.h"

namespace journey {
namespace {

struct Tap {
  const char *scene, *object, *says;  // an empty scene stands for any
};
// The first entry that can be touched wins. So a choice goes before the tap area, and the entries
// for any scene come last.
constexpr Tap kTaps[] = {
    {"adventure", "Choice0", "A choice. The player takes the first."},
    {"adventure", "tapArea", ""},
    {"character_create", "createButton", "The player has a job and a name."},
    {"battle_result", "tapNextButton", "A page of the battle's result."},
    {"dungeon_story", "buttonOk", "What the story has given."},
    {"gacha_result", "skipButton", "The draw. The player skips to its result."},
    {"", "nextButton", "A page of a guide."},
    {"", "closeButton", "The player has read it."},
};

// Returns the longest text within an object, or on the screen. In a message window that is the message.
std::string LongestText(const engine::SceneObject* within) {
  std::string longest;
  for (const auto* graphic : engine::DrawingOrder()) {
    const auto* const text = dynamic_cast<const engine::Text*>(graphic);
    // Of texts with equal length the first drawn stays.
    if (text && (!within || text->Object().IsInside(*within)) && text->String().size() > longest.size())
      longest = text->String();
  }
  return longest;
}

std::optional<Move> TypeName(const std::string& screen) {
  auto* const object = screen == "character_create" ? FindTouchable("inputField") : nullptr;
  auto* const field = object ? object->Get<engine::InputField>() : nullptr;
  // A filled field yields no move, so once the name is typed, the table's createButton gets its
  // turn.
  if (!field || !field->String().empty()) return std::nullopt;
  return Move{{screen, "The player types a name."}, [field] {
                engine::simulation::Press(field->Object());
                field->Type("Robin");
              }};
}

}  // namespace

std::optional<Move> NextFirstPlayMove() {
  // IsBeingTaught() is asked first, since it is false while there is no window whose mask could be
  // read.
  if (!IsBeingTaught() || scene::Window::Instance().IsMasked()) return std::nullopt;
  const std::string screen = engine::Scenes::Active();
  if (ShownTutorialPart("screenTrigger"))
    return Move{{screen, "The player presses what is pointed at."}, FollowTutorial};
  if (const auto* message = ShownTutorialMessage()) return Move{{screen, LongestText(message)}, FollowTutorial, true};
  if (auto typing = TypeName(screen)) return typing;
  for (const Tap& tap : kTaps) {
    auto* const object = !*tap.scene || screen == tap.scene ? FindTouchable(tap.object) : nullptr;
    if (!object) continue;
    return Move{{screen, *tap.says ? tap.says : LongestText(nullptr)},
                [object] { engine::simulation::Press(*object); }};
  }
  return std::nullopt;
}

bool IsBeingTaught() {
  if (!scene::Window::Exists()) return false;
  for (const auto& visit : scene::Router::Instance().Histories()) {
    if (visit->name.starts_with("intro") || visit->name.starts_with("tutorial")) return true;
  }
  // Here a hidden trigger counts, too, unlike in ShownTutorialPart(), so a tutorial isn't over
  // while it points at nothing.
  return scene::Window::Instance().GetChild(scene::Window::Hierarchy::Tutorial).FindRecursively("screenTrigger");
}

}  // namespace journey
