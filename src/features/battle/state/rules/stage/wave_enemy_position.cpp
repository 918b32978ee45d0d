/*
 * Picks a list of places for the enemies of a wave, either by a layout number or by a draw that
 * depends on how many enemies there are and how large they are. Fit is the tolerant entry: it
 * tries one of the two Translate functions and falls back to the first layout for that number of
 * enemies. All paths end in LayoutAt, which reads the fixed table in LayoutsFor.
 */
#include "features/battle/state/rules/stage/wave_enemy_position.h"

#include <map>

#include "engine/errors.h"
#include "engine/log.h"
#include "engine/text/format.h"

namespace battle {
namespace {

using engine::Format;
using EnemyLayouts = std::vector<std::vector<int>>;

// The key is the number of enemies, and each inner list is a row with one place for each enemy.
// The order of the rows matters: CandidateRows refers to them by index from 0, Fit falls back to
// row 0, and the last row for four or five enemies is left out of the draw.
const EnemyLayouts& LayoutsFor(int enemies) {
  static const std::map<int, EnemyLayouts> layouts = {
      {1, {{2}, {7}, {11}}},
      {2, {{8, 3}, {8, 7}, {8, 2}, {8, 6}, {8, 9}, {0, 3}}},
      {3, {{10, 2, 12}, {10, 7, 12}, {0, 11, 4}, {0, 11, 9}, {10, 7, 4}, {10, 11, 4}}},
      {4, {{0, 5, 2, 7}, {4, 1, 6, 3}, {0, 5, 6, 3}, {4, 1, 2, 7}}},
      {5, {{5, 1, 7, 3, 9}, {0, 6, 2, 8, 4}, {0, 6, 11, 8, 4}, {10, 6, 2, 8, 12}}},
      {6, {{1, 2, 3, 4, 5, 6}}},
      {7, {{12, 1, 2, 3, 4, 5, 6}}},
      {8, {{12, 1, 2, 3, 4, 5, 6, 7}}},
  };
  if (!layouts.contains(enemies)) throw engine::InvalidOperation(Format("Not defined enemyPattern{0}.", enemies));
  return layouts.at(enemies);
}

// Returns a number with a digit for each enemy: 1 for small, 3 for medium and 4 for large.
int SizeKey(const std::vector<CharacterSize>& sizes) {
  int key = 0;
  // S counts as XS and XL as L, which keeps the tables small. The order of the enemies matters: S,
  // M, XL builds 1, 13, 134, while XL, M, S gives 431.
  for (CharacterSize size : sizes) {
    if (size == CharacterSize::S) size = CharacterSize::XS;
    if (size == CharacterSize::XL) size = CharacterSize::L;
    key = key * 10 + std::clamp(static_cast<int>(size), 0, 9);
  }
  return key;
}

// Returns indices of rows in LayoutsFor, not places. For two enemies with key 14 the only
// candidate is row 4, the places 8 and 9. Some combinations have no entry, such as 333, and throw.
const std::vector<int>& CandidateRows(int enemies, int key) {
  static const std::map<int, std::map<int, std::vector<int>>> tables = {
      {1, {{1, {0, 1, 2}}, {3, {1, 2}}, {4, {2}}}},
      {2,
       {{11, {0, 1, 2, 3}},
        {13, {4, 1, 3}},
        {14, {4}},
        {31, {0, 1, 2, 4}},
        {33, {1, 4}},
        {34, {4}},
        {41, {0, 1, 2, 4}},
        {43, {1, 3, 4}},
        {44, {4}}}},
      {3,
       {{111, {0, 2, 3, 4}},
        {113, {0, 1, 3}},
        {311, {0, 1, 4, 5}},
        {131, {1, 2, 3, 4}},
        {331, {4, 5}},
        {313, {0, 1}},
        {133, {1, 3}},
        {114, {0, 1}},
        {411, {0, 1, 4, 5}},
        {141, {2, 3, 4, 5}},
        {444, {0, 1}}}},
  };
  if (!tables.contains(enemies)) throw engine::InvalidOperation(Format("Not defined enemyTable{0}.", enemies));
  const auto& table = tables.at(enemies);
  if (!table.contains(key)) throw engine::InvalidOperation(Format("Not defined enemyTable{0}, key:{1}.", enemies, key));
  return table.at(key);
}

WaveEnemyPositionData LayoutAt(int enemies, int row, float distance) {
  const auto& rows = LayoutsFor(enemies);
  // The lower bound is needed because a layout number that ends in 0 arrives here as row -1.
  if (row >= 0 && row < std::ssize(rows)) return {rows[static_cast<size_t>(row)], distance};
  throw engine::ArgumentOutOfRange(Format("PatternNum: {0}, pattern: {1}.", rows.size(), row), "enemyPatternNum");
}

}  // namespace

WaveEnemyPositionData WaveEnemyPositionDataTranslator::Fit(int enemyPatternNum, const std::vector<CharacterSize>& sizes,
                                                           engine::SeededRandom& random, float distance) {
  const int enemies = static_cast<int>(sizes.size());
  try {
    auto layout = enemyPatternNum == 0 ? Translate(sizes, random, distance) : Translate(enemyPatternNum, distance);
    // A layout with more places than enemies is accepted; only one with too few is rejected.
    if (layout.EnemyNum() >= enemies) return layout;
    engine::LogWarning(Format("The enemy layout {0} has no room for {1}.", enemyPatternNum, enemies));
  } catch (const engine::Error& error) {
    engine::LogWarning(error.what());
  }
  // This runs outside the try block, so more than eight enemies still throw to the caller. An
  // empty list uses the layout for one enemy. Three medium enemies, for example, get row 0: 10, 2,
  // 12.
  return LayoutAt(std::max(enemies, 1), 0, distance);
}

WaveEnemyPositionData WaveEnemyPositionDataTranslator::Translate(int enemyPatternNum, float distance) {
  // For example, 42 means four enemies and row 1, the places 4, 1, 6, 3.
  return LayoutAt(enemyPatternNum / 10, enemyPatternNum % 10 - 1, distance);
}

WaveEnemyPositionData WaveEnemyPositionDataTranslator::Translate(const std::vector<CharacterSize>& sizes,
                                                                 engine::SeededRandom& random, float distance) {
  const int enemies = static_cast<int>(sizes.size());
  // Layouts for six to eight enemies exist but are not drawn. Fit catches this exception and uses
  // their single row.
  if (enemies > 5) throw engine::InvalidOperation(Format("Not defined enemyPattern{0}.", enemies));
  // For four or five enemies the sizes play no part; only the number counts.
  if (enemies > 3) {
    // The last layout is only used by its number, not drawn at random.
    const int drawnRows = static_cast<int>(LayoutsFor(enemies).size()) - 1;
    return LayoutAt(enemies, random.Next(drawnRows), distance);
  }
  const auto& rows = CandidateRows(enemies, SizeKey(sizes));
  // The draw picks a position in the candidates, and the value there is the row. With key 43 the
  // candidates are 1, 3, 4, so a draw of 1 gives row 3, the places 8 and 6.
  return LayoutAt(enemies, rows[static_cast<size_t>(random.Next(static_cast<int>(rows.size())))], distance);
}

}  // namespace battle
