// Starts and stops the search for partners for one stage.

#pragma once

#include "engine/ui/button.h"
#include "engine/ui/text.h"
#include "features/dungeons/stages/rules/start/dungeon_auto_matching.h"

namespace dungeons {

class DungeonAutoMatchingButtonView : public engine::Component {
 public:
  void SetAutoMatching(DungeonAutoMatching value);

  static engine::Task<> StartMatchingAsync(uint32_t stageId);
  static engine::Task<> StopMatchingAsync(uint32_t stageId);

 private:
  void Created() override;
  void Refresh();
  engine::Task<> Toggle();

  engine::Ref<engine::Button> button{this, "button"};
  engine::Ref<engine::SceneObject> activeObj{this, "activeObj"}, notJoinMatchingObj{this, "notJoinMatchingObj"};
  engine::Ref<engine::SceneObject> joinedMatchingObj{this, "joinedMatchingObj"};
  engine::Ref<engine::Text> timeText{this, "timeText"};

  std::optional<DungeonAutoMatching> matching;
  rx::SerialDisposable watch;
};

}  // namespace dungeons
