// On which of the stage's enemy points the enemies of a wave stand.

#pragma once

#include <vector>

#include "engine/random/seeded_random.h"
#include "features/battle/state/rules/character_types.h"

namespace battle {

struct WaveEnemyPositionData {
  std::vector<int> patternList;  // the point of each enemy
  float distance = 0;

  int EnemyNum() const { return static_cast<int>(patternList.size()); }
};

struct WaveEnemyPositionDataTranslator {
  // By the wave's fixed layout, or by the enemies' sizes if it has none. What isn't defined, such as three enemies of
  // medium size, gets the first layout with enough places.
  static WaveEnemyPositionData Fit(int enemyPatternNum, const std::vector<CharacterSize>& sizes,
                                   engine::SeededRandom& random, float distance);

  // ---- layouts that are not defined are errors
  // A fixed layout: the tens are the number of enemies, the units the row from 1.
  static WaveEnemyPositionData Translate(int enemyPatternNum, float distance);
  // A layout that fits the sizes. Clients with the same seed draw the same one.
  static WaveEnemyPositionData Translate(const std::vector<CharacterSize>& sizes, engine::SeededRandom& random,
                                         float distance);
};

}  // namespace battle
