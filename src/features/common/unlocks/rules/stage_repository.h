// How far the player has come in every stage, following the stored data. States only ever advance.

#pragma once

#include <map>
#include <memory>
#include <vector>

#include "engine/rx/property.h"

namespace app {
class StoredContext;
}
namespace pmaster {
class Area;
class Stage;
}  // namespace pmaster

namespace common {

struct StageState {
  bool Achieved() const { return scenarioAchieved && jobLevelAchieved; }
  bool operator==(const StageState&) const = default;

  // The stage is the first of its chain, or the one before is cleared and its area is open.
  bool scenarioAchieved = false;
  bool jobLevelAchieved = false;
  bool cleared = false;
};

class StageRepositoryByStoredContext {
 public:
  class Stage {
   public:
    Stage(const pmaster::Stage& row, const pmaster::Area& area, Stage* previous)
        : row(row), area(area), previous(previous) {}

    const pmaster::Stage& Master() const { return row; }
    const Stage* PreviousStage() const { return previous; }
    const StageState& State() const { return state.Value(); }
    rx::Observable<StageState> ObserveStateScenarioAchieved() const { return state; }

   private:
    friend StageRepositoryByStoredContext;

    const pmaster::Stage& row;
    const pmaster::Area& area;
    Stage* previous;
    StageState next;  // published once an update is complete
    rx::ReactiveProperty<StageState> state;
  };

  // Stages without an area, or whose previous stage doesn't come before them in the table, are logged and left out.
  explicit StageRepositoryByStoredContext(const app::StoredContext& stored);

  const Stage* Find(uint32_t stageId) const;

 private:
  void Add(const pmaster::Stage& row);
  void MarkAsCleared(uint32_t lastStageId);
  bool IsReached(const Stage& stage) const;
  void Update();

  const app::StoredContext& stored;
  std::map<uint32_t, Stage> stages;
  rx::CompositeDisposable subscriptions;
};

}  // namespace common
