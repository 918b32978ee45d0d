// The abyss's fever: so many seconds on each game day. The server counts them down while the player fights there.

#pragma once

#include "features/dungeons/stages/rules/bonuses/dungeon_fever_extension.h"

namespace puser {
class AbyssFever;
}

namespace dungeons {

struct DungeonAbyssFever {
  static int32_t RemainTimeSeconds();  // of the player, with the boost that prolongs it
  // By the server's record; `wholeDay` is what a day begins with.
  static int32_t RemainTimeSeconds(const puser::AbyssFever& record, int32_t wholeDay, engine::DateTime now);
  static std::string RemainTimeText();
  static bool IsBoost();
};

class DungeonAbyssFeverExtension : public DungeonFeverExtension {
 public:
  DungeonAbyssFeverExtension();

  int32_t RemainTimeSeconds() const override { return DungeonAbyssFever::RemainTimeSeconds(); }
  int32_t ExtensionAddMinutes() const override;
  engine::Task<> ExtensionFever(bool isForAd) override;
};

}  // namespace dungeons
