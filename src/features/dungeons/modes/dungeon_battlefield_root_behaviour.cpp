/*
 * Lists the times at which the content can be played, taken from its master row and so the same
 * for every area.
 */
#include "features/dungeons/modes/dungeon_battlefield_root_behaviour.h"

#include "master/queries/contents.h"
#include "pmaster/contents.pb.h"

namespace dungeons {

void DungeonBattlefieldRootBehaviour::ShowArea(const AreaPtr&) {
  playableTimeListView->SetDungeonPlayableTimeList(
      MakePlayableTimeList(master::FindAllPlayableTime(dungeon.content->Master())));
}

}  // namespace dungeons
