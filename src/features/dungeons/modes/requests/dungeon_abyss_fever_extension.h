// Buys more time of the abyss's fever.

#pragma once

#include "features/dungeons/stages/rules/bonuses/dungeon_fever_extension.h"

namespace dungeons {

class DungeonAbyssFeverExtension : public DungeonFeverExtension {
 public:
  DungeonAbyssFeverExtension();

  int32_t RemainTimeSeconds() const override;
  int32_t ExtensionAddMinutes() const override;
  engine::Task<> ExtensionFever(bool isForAd) override;
};

}  // namespace dungeons
