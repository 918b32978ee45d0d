/*
 * Turns the level table of a job into a short list of steps for each line and category, each step
 * giving a level and the number of slots open from there on. The constructor builds the lists once
 * and copies the job level into each line, so the later questions need only a search in the steps
 * and a comparison of levels.
 */
#include "features/character/decks/rules/sub_deck_slot.h"

#include "app/text/localized_format_string.h"
#include "features/character/decks/rules/deck_fields.h"
#include "master/queries/jobs.h"
#include "pmaster/job.pb.h"

namespace character {
namespace {

// By line, in the order of DeckConstants::EquipmentCategories.
std::array<std::array<uint32_t, 4>, DeckConstants::Lines> SlotCounts(const pmaster::JobLvGroup& row) {
  // The position in each inner array becomes the index into SubDeckSlotLine::table, which is
  // looked up with DeckConstants::IndexOf, so the two orders must agree.
  return {{{row.line1_front_slot_num(), row.line1_rear_slot_num(), row.line1_accessory1_slot_num(),
            row.line1_accessory2_slot_num()},
           {row.line2_front_slot_num(), row.line2_rear_slot_num(), row.line2_accessory1_slot_num(),
            row.line2_accessory2_slot_num()},
           {row.line3_front_slot_num(), row.line3_rear_slot_num(), row.line3_accessory1_slot_num(),
            row.line3_accessory2_slot_num()}}};
}

}  // namespace

std::optional<uint32_t> SubDeckSlotLine::GetUnlockLevel(Category category, int slotIndex) const {
  const auto& steps = table[DeckConstants::IndexOf(category)];
  // Looks for the step that brings the count to exactly this slot: index 2 is the third slot, so
  // it takes the level of the step with slotNum 3.
  const auto step = std::ranges::find(steps, static_cast<uint32_t>(slotIndex + 1), &Unlock::slotNum);
  if (step == steps.end()) return std::nullopt;
  return step->level;
}

bool SubDeckSlotLine::IsUnlocked(Category category, int slotIndex) const {
  const auto level = GetUnlockLevel(category, slotIndex);
  // A slot without a level counts as locked.
  return level && *level <= jobLevel;
}

bool SubDeckSlotLine::IsNew(Category category, int slotIndex, uint32_t lastLevel) const {
  // IsUnlocked is false without a level, so the dereference is reached only when there is one. A
  // slot of level 10 is new for a job that went from 8 to 12, but not for one that was at 10
  // before.
  return IsUnlocked(category, slotIndex) && *GetUnlockLevel(category, slotIndex) > lastLevel;
}

SubDeckSlot::SubDeckSlot(uint32_t jobId, uint32_t jobLevel) : jobLevel(jobLevel) {
  for (auto& line : lines) line.jobLevel = jobLevel;
  for (const auto* row : master::JobLvGroupMaster::FindAllByJobId(jobId)) {
    const auto counts = SlotCounts(*row);
    for (size_t line = 0; line < lines.size(); ++line) {
      for (size_t category = 0; category < counts[line].size(); ++category) {
        auto& steps = lines[line].table[category];
        const uint32_t count = counts[line][category];
        // Only a change in the count makes a step, so it keeps the level of the row that brought
        // it. Levels 1 to 4 with counts 0, 1, 1, 2 give the steps {2, 1} and {4, 2}. This relies
        // on the rows coming in rising order of level.
        if (count != 0 && (steps.empty() || steps.back().slotNum != count)) steps.push_back({row->lv(), count});
      }
    }
  }
}

std::string SubDeckSlot::GetUnlockText(uint32_t level) {
  return level == 0 ? "" : app::Term("Deck/SubUnlockCondition", level).ToString();
}

const SubDeckSlotLine& SubDeckSlot::GetSlotLine(int index) const { return lines[CheckLineIndex(index)]; }

bool SubDeckSlot::HasUnread(uint32_t lastLevel) const {
  // The old level is excluded and the current one included: from 8 to 12, a step at 12 counts and
  // one at 8 doesn't.
  const auto isUnread = [&](const auto& step) { return lastLevel < step.level && step.level <= jobLevel; };
  for (const auto& line : lines) {
    for (const auto& steps : line.table) {
      if (std::ranges::any_of(steps, isUnread)) return true;
    }
  }
  return false;
}

uint32_t SubDeckSlot::FirstFrontLevel(int line) const {
  // Gives 0 if the line has no step for its first front slot, and a comparison with the job level
  // then passes.
  return lines[line].GetUnlockLevel(proto::EquipmentGroupCategory::Weapon, 0).value_or(0);
}

}  // namespace character
