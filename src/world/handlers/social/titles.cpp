// Player titles: receiving them, and selecting the one that shows beside the name.

#include "features/social/titles/rules/player_title_definitions.h"
#include "master/look_up.h"
#include "pmaster/achievement.pb.h"
#include "world/conditions.h"
#include "world/refusal.h"
#include "world/routes.h"

namespace world {
namespace {

// Adds the title to the player's list but doesn't select it; SetTitle does that. All checks come
// before the change, so a refused title leaves the list as it was.
void UnlockTitle(Request& request) {
  const uint32_t id = request.Number("title_id");
  const auto& title = Existing(social::PlayerTitleDefinitionRepositoryByMaster::Instance().Find(id));
  auto& owned = *request.Data().mutable_title()->mutable_list();
  Require(!owned.contains(id), "the player has that title");
  Require(title.assignment->openingPeriod.Contains(request.Now()), "the title isn't open yet");
  // The counter belongs to the category in the title's row, while the target that its progress is
  // measured against comes from the definition.
  const auto counter = CounterOf(request, master::Find<pmaster::Title>(id)->condition_category_id());
  Require(title.assignment->condition.GetWorkingState(counter.progress()) == common::AssignmentWorkingState::Achieved,
          "the condition isn't met");
  owned[id].set_id(id);
}

void SetTitle(Request& request) {
  const uint32_t id = request.Number("title_id");
  // Called for its check alone. The id 0 stands for no title, so it skips the check and clears the
  // selection.
  if (id != 0) Owned(*request.Data().mutable_title(), id);
  request.Player().set_title_id(id);
}

const Routes titleRoutes = {{"/title/unlock", UnlockTitle}, {"/title/set", SetTitle}};

}  // namespace
}  // namespace world
