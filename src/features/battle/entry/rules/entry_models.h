// A menu writes into one of these, and the interactor that it made for it does the rest (battle_entry_interactor.h).

#pragma once

#include "engine/rx/property.h"
#include "engine/rx/subject.h"
#include "features/battle/entry/rules/entry_data.h"

namespace battle {

// Carries the player's choices from a menu to the code that acts on them. The menu calls the
// Select methods and the other side subscribes to the matching Observe methods, so neither needs
// to know the other. The stage is kept as a value, while entries are single signals that aren't
// stored.
class StageSelectModel {
 public:
  // Starts to preload it, unless it is selected already.
  void SelectStage(const EntryStage& stage) { currentStage = stage; }
  rx::Observable<EntryStage> ObserveChangeStage() const { return currentStage; }

 private:
  // Stages are compared by id and fixed sequence, so the same stage with another sequence counts
  // as a change.
  rx::ReactiveProperty<EntryStage> currentStage;
};

class SingleBattleEntryModel : public StageSelectModel {
 public:
  void SelectSingleEntry() { singleEntry.OnNext({}); }
  void SelectIntrudeEntry() { intrudeEntry.OnNext({}); }  // joins a running battle, or else starts one
  void SelectBackgroundEntry(const BackgroundEntryOption& option) { backgroundEntry.OnNext(option); }

  rx::Observable<rx::Unit> ObserveSingleEntry() const { return singleEntry; }
  rx::Observable<rx::Unit> ObserveIntrudeEntry() const { return intrudeEntry; }
  rx::Observable<BackgroundEntryOption> ObserveBackgroundEntry() const { return backgroundEntry; }

  // Plain values without a stream: changing them notifies nobody.
  bool isPreloadNpc = true;
  bool canIntrude = false;

 private:
  rx::Subject<rx::Unit> singleEntry, intrudeEntry;
  rx::Subject<BackgroundEntryOption> backgroundEntry;
};

// The entry signal carries no data, so the opponent must be selected before SelectEntry; the
// receiver reads it from Opponent.
class ArenaBattleEntryModel : public StageSelectModel {
 public:
  // Only stores the opponent. Nothing is emitted until the entry is selected.
  void SelectOpponent(const ArenaOpponentPlayer& player) { opponent = player; }
  void SelectEntry() { entry.OnNext({}); }

  const ArenaOpponentPlayer& Opponent() const { return opponent; }
  rx::Observable<rx::Unit> ObserveEntry() const { return entry; }

 private:
  ArenaOpponentPlayer opponent;
  rx::Subject<rx::Unit> entry;
};

class MultiBattleEntryModel : public StageSelectModel {
 public:
  // The option travels with the signal, so each entry brings its own and none is left over from an
  // earlier one.
  void SelectMultiEntry(const MultiEntryOption& option) { multiEntry.OnNext(option); }
  rx::Observable<MultiEntryOption> ObserveMultiEntry() const { return multiEntry; }

 private:
  rx::Subject<MultiEntryOption> multiEntry;
};

class RaidBattleEntryModel : public StageSelectModel {
 public:
  void SelectIntrudeEntry() { intrudeEntry.OnNext({}); }
  rx::Observable<rx::Unit> ObserveIntrudeEntry() const { return intrudeEntry; }

 private:
  rx::Subject<rx::Unit> intrudeEntry;
};

}  // namespace battle
