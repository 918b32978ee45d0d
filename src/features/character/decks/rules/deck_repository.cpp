/*
 * Builds the editable parts of the current job's deck and tells views when to read them again.
 * Each lookup asks the stored data for the current job first, so no deck is cached here and a
 * change of job needs no reset. Edits work on copies: the create methods split a record into main,
 * sub and skin parts, and ToRecord joins them into one record again.
 */
#include "features/character/decks/rules/deck_repository.h"

#include "app/stored_data/job_deck_queries.h"
#include "app/stored_data/player_queries.h"
#include "features/items/equipment/rules/owned_repositories.h"

namespace character {

puser::JobDeck EditedDeck::ToRecord() const {
  puser::JobDeck record = *main.Source();
  main.FillProto(record);
  sub.FillProto(record);
  skins.FillProto(record);
  return record;
}

FindEquipment DeckRepository::Finder() const {
  // Captures the owned pieces rather than this repository, so a deck may keep the finder after the
  // repository is gone.
  return [&owned = owned](uint64_t id) { return owned.FindOrEmpty(id); };
}

DeckRecord DeckRepository::CurrentDeck() const {
  if (const DeckRecord current = app::CurrentJobDeck(stored)) return current;
  // Made anew at each call and not stored, so callers can always dereference the result.
  return std::make_shared<puser::JobDeck>(CopyCurrentJobDeckAt(1));
}

DeckRecord DeckRepository::FindDeck(uint32_t index) const {
  const uint32_t jobId = app::CurrentJob(stored)->job_id();
  return app::FindRecordIf(stored.Get<proto::StoredJobDeck>(),
                           [&](const puser::JobDeck& deck) { return deck.job_id() == jobId && deck.idx() == index; });
}

puser::JobDeck DeckRepository::CopyCurrentJobDeckAt(uint32_t index) const {
  if (const auto deck = FindDeck(index)) return *deck;
  const auto job = app::CurrentJob(stored);
  puser::JobDeck blank;
  // The id stays unset, since no stored record stands behind this deck.
  blank.set_idx(index);
  blank.set_player_id(job->player_id());
  blank.set_job_id(job->job_id());
  return blank;
}

std::shared_ptr<const puser::JobDeckGroup> DeckRepository::Group(uint32_t groupIdx) const {
  return app::GetJobDeckGroup(stored, app::CurrentJob(stored)->job_id(), groupIdx);
}

EditedDeck DeckRepository::CreateEditedDeck() const {
  const DeckRecord current = CurrentDeck();
  // All three parts come from one record, so they can't mix two decks.
  return {CreateMainDeck(current), CreateSubDeck(*current), CreateSkinDeck(*current)};
}

MainDeckLock DeckRepository::CreateMainDeckLock() const { return MainDeckLock::Create(app::GetTotalJobLevel(stored)); }

SubDeckSlot DeckRepository::CreateSubDeckSlot() const {
  const auto job = app::CurrentJob(stored);
  return {job->job_id(), job->level()};
}

rx::Observable<DeckRecord> DeckRepository::ObserveJobDeckChanged() const {
  const auto isSame = [](const DeckRecord& a, const DeckRecord& b) {
    // Job and number count too: a switch to another deck with equal contents must still get
    // through.
    return a->job_id() == b->job_id() && a->idx() == b->idx() && !app::IsChangedAny(*a, *b);
  };
  return app::ObserveJobDeckChanged(stored)
      .Select([this](const auto&) { return CurrentDeck(); })
      .DistinctUntilChanged(isSame);
}

rx::Observable<rx::Unit> DeckRepository::ObserveDeckOrPiecesChanged() const {
  // The deck stream already fires on subscription, so the first value of the pieces is dropped to
  // avoid a second refresh.
  return ObserveJobDeckChanged().AsUnit().Merge(owned.ObserveEquipments().Skip(1).AsUnit());
}

rx::Observable<rx::Unit> DeckRepository::ObserveJobGroupChanged() const {
  const auto hasGroups = [](const auto& delta) { return delta->has_job_deck_group(); };
  return stored.ObserveStoredDataDelta().Where(hasGroups).AsUnit().StartWith({});
}

}  // namespace character
