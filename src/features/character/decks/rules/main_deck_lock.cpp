/*
 * Compares the sum of all job levels with the level that each accessory position needs. Create
 * stores that sum in every line beside the line's two thresholds from the master constants, so a
 * line can answer by itself.
 */
#include "features/character/decks/rules/main_deck_lock.h"

#include "app/text/localized_format_string.h"
#include "features/character/decks/rules/deck_fields.h"
#include "master/master_util.h"

namespace character {

uint32_t MainDeckLockLine::GetUnlockLevel(DeckCategory category) const {
  // The order is that of DeckConstants::IndexOf. With accessory levels 10 and 20 and a total of
  // 15, the first accessory is open and the second locked.
  return std::array{0u, 0u, accessory1Level, accessory2Level}[DeckConstants::IndexOf(category)];
}

MainDeckLock MainDeckLock::Create(uint32_t totalJobLevel) {
  MainDeckLock lock;
  for (int line = 0; line < DeckConstants::Lines; ++line) {
    const auto level = [line](const char* key) {
      return master::MasterUtil::GetConstantValue<uint32_t>(engine::Format(key, line + 1), 0);
    };
    lock.lines[line] = {totalJobLevel, level("line{0}_first_accessory_unlock_level"),
                        level("line{0}_second_accessory_unlock_level")};
  }
  return lock;
}

std::string MainDeckLock::GetUnlockText(uint32_t level) {
  return level == 0 ? "" : app::Term("Deck/MainUnlockCondition", level).ToString();
}

const MainDeckLockLine& MainDeckLock::GetLine(int index) const { return lines[CheckLineIndex(index)]; }

bool MainDeckLock::CanSwap(int index) const {
  return std::ranges::all_of(DeckConstants::EquipmentCategories, [&](DeckCategory category) {
    // The next line has to exist, so the last index is out of range here.
    return GetLine(index).IsUnlocked(category) && GetLine(index + 1).IsUnlocked(category);
  });
}

}  // namespace character
