// The icon of a monster that appears in a stage. A tap opens its details.

#pragma once

#include "engine/ui/button.h"
#include "engine/ui/text.h"
#include "features/common/icons/icon_picture.h"
#include "features/common/icons/race_mark_view.h"

namespace pmaster {
class Monster;
}

namespace dungeons {

struct ShownMonster {
  const pmaster::Monster* row;
  bool isBoss, isEvent;
};

class DungeonMonsterView : public engine::Component {
 public:
  void Show(const ShownMonster& value);

 private:
  void Created() override;

  engine::Ref<engine::Button> button{this, "button"};
  engine::Ref<common::IconPicture> picture{this, "picture"};
  engine::Ref<common::RaceMarkView> raceMarkView{this, "raceMarkView"};
  engine::Ref<engine::SceneObject> bossIcon{this, "bossIcon"}, eventIcon{this, "eventIcon"};
  engine::Ref<engine::SceneObject> breakerIndicator{this, "breakerIndicator"};
  engine::Ref<engine::Text> levelText{this, "levelText"};

  std::optional<ShownMonster> monster;
  rx::SerialDisposable popup;
};

}  // namespace dungeons
