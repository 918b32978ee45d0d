// Chooses the places of a wave's enemies.

#pragma once

#include <vector>

#include "engine/random/seeded_random.h"
#include "features/battle/state/rules/character_types.h"

namespace battle {

struct WaveEnemyPositionData {
  std::vector<int> patternList;  // the place of each enemy
  float distance = 0;

  int EnemyNum() const { return static_cast<int>(patternList.size()); }
};

struct WaveEnemyPositionDataTranslator {
  // Uses the wave's layout or, if it has none, one for the sizes of the enemies. If there is no such layout, for
  // example for three medium enemies, returns the first with enough places.
  static WaveEnemyPositionData Fit(int enemyPatternNum, const std::vector<CharacterSize>& sizes,
                                   engine::SeededRandom& random, float distance);

  // ---- These functions throw if the layout doesn't exist.
  // Returns a layout by its number: the tens are the number of enemies, and the ones the row from 1.
  static WaveEnemyPositionData Translate(int enemyPatternNum, float distance);
  // Chooses a layout for the sizes at random. Clients with the same seed choose the same.
  static WaveEnemyPositionData Translate(const std::vector<CharacterSize>& sizes, engine::SeededRandom& random,
                                         float distance);
};

}  // namespace battle
