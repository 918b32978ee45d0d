// An arena rank as a crest with its number. Its picture changes every few ranks.

#pragma once

#include "engine/ui/image.h"
#include "engine/ui/text.h"

namespace dungeons {

class DungeonArenaRankIconView : public engine::Component {
 public:
  void SetRank(uint32_t rank);

 private:
  engine::Ref<engine::Image> icon{this, "icon"};
  engine::Ref<engine::Text> rankNumber{this, "rankNumber"};
};

}  // namespace dungeons
