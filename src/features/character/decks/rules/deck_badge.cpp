/*
 * Decides whether the deck menu shows a badge by comparing what is open now with what was saved as
 * seen. The main deck is judged by a count of open accessory positions, the sub deck by the level
 * saved for each job. The Sync methods save the present state and then fire the seen signal, which
 * makes ObserveBadge evaluate HasUnread again. Screens that need the old value must read it before
 * they sync.
 */
#include "features/character/decks/rules/deck_badge.h"

#include "app/save_data/key_value_storage.h"
#include "app/save_data/save_data.h"
#include "app/stored_data/player_queries.h"
#include "features/character/decks/rules/main_deck_lock.h"
#include "features/character/decks/rules/sub_deck_slot.h"

namespace character {
namespace {

// Gives two levels for each line, so six for three lines. Sorted, the entry at index n - 1 is the
// level at which the n-th position opens, whichever line it is on.
std::vector<uint32_t> SortedMainUnlockLevels() {
  const auto lock = MainDeckLock::Create(0);
  std::vector<uint32_t> levels;
  for (int line = 0; line < DeckConstants::Lines; ++line)
    levels.insert(levels.end(), {lock.GetLine(line).accessory1Level, lock.GetLine(line).accessory2Level});
  std::ranges::sort(levels);
  return levels;
}

uint32_t OpenMainSlots() {
  const uint32_t total = app::GetTotalJobLevel(app::StoredContext::Instance());
  // With levels 10, 20 and 30 and a total of 25, two positions count as open; a level equal to the
  // total counts too.
  return std::ranges::count_if(SortedMainUnlockLevels(), [total](uint32_t level) { return level <= total; });
}

uint32_t SeenMainSlots() {
  return app::SaveData::Instance().GetData<uint32_t>(app::SaveDataKey::MainDeckLastSlotNumber, 0);
}

}  // namespace

rx::Observable<bool> DeckBadge::ObserveBadge() const {
  const auto& stored = app::StoredContext::Instance();
  const auto jobs = stored.ObserveStoredData<proto::StoredJob>().AsUnit();
  // Reduces the player's updates to changes of job, so other changes to the player don't trigger
  // the check. A missing player counts as job 0.
  const auto currentJob = stored.ObserveStoredData<puser::Player>()
                              .Select([](const auto& player) { return player ? player->job_id() : 0; })
                              .DistinctUntilChanged();
  return jobs.Merge(currentJob.AsUnit())
      .Merge(seen)
      .Select([this](auto) { return HasUnread(); })
      .DistinctUntilChanged();
}

bool DeckBadge::HasUnread() const {
  const auto job = app::CurrentJob(app::StoredContext::Instance());
  if (!job) return false;
  return SeenMainSlots() < OpenMainSlots() ||
         SubDeckSlot(job->job_id(), job->level()).HasUnread(GetLastJobLevel(job->job_id()));
}

uint32_t DeckBadge::GetLastTotalJobLevel() const {
  const auto levels = SortedMainUnlockLevels();
  // The saved count is capped by the table's size, so the index below stays in range even if the
  // table has become shorter. With levels 10, 20 and 30 and a count of 2, the result is 20.
  const size_t count = std::min<size_t>(SeenMainSlots(), levels.size());
  return count == 0 ? 0 : levels[count - 1];
}

uint32_t DeckBadge::GetLastJobLevel(uint32_t jobId) const {
  const auto levels = app::KeyValueStorage::Load(app::SaveDataKey::SubDeckLastLevel);
  const auto found = levels.find(jobId);
  return found == levels.end() ? 1 : static_cast<uint32_t>(found->second);
}

void DeckBadge::SyncMainDeckLastSlotNumber() {
  // Without a difference there is neither a write nor a signal.
  if (SeenMainSlots() == OpenMainSlots()) return;
  // Saved before the signal, because HasUnread reads the saved number again as soon as seen fires.
  app::SaveData::Instance().SetData(app::SaveDataKey::MainDeckLastSlotNumber, OpenMainSlots());
  seen.OnNext({});
}

void DeckBadge::SyncSubDeckLastLevel(uint32_t jobId) {
  const auto job = app::FindRecord(app::StoredContext::Instance().Get<proto::StoredJob>(), jobId);
  if (!job || job->level() == GetLastJobLevel(jobId)) return;
  // The levels of all jobs are saved as one map, so it is loaded whole and one entry replaced;
  // saving only this job would lose the others.
  auto levels = app::KeyValueStorage::Load(app::SaveDataKey::SubDeckLastLevel);
  levels[jobId] = job->level();
  app::KeyValueStorage::Save(app::SaveDataKey::SubDeckLastLevel, levels);
  seen.OnNext({});
}

}  // namespace character
