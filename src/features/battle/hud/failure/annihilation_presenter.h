// Chooses what the failure view shows, and confirms that the player gives up.

#pragma once

#include "engine/task/task_owner.h"
#include "features/battle/flow/endings/continue_interactor.h"
#include "features/battle/flow/endings/retire_interactor.h"

namespace proto {
enum ContentsType_Enum : int;
}

namespace battle {

class BattleFailureView;
class BattleFieldData;

class AnnihilationPresenter : public IContinuePresenter, public IRetirePresenter, private engine::TaskOwner {
 public:
  AnnihilationPresenter(BattleFailureView& view, proto::ContentsType_Enum contents, BattleFieldData& field);

  void Setup(const ContinueModel& model) override;
  void Show() override;
  void Hide() override;
  rx::Observable<rx::Unit> ObserveRetireSelected() override { return retireSelected; }

  // Returns the view, whose IsFinished tells when it is over. After a lost raid, it first shows the countdown to a
  // retry.
  const BattleFailureView& ShowFailure(bool retire);

 private:
  engine::Task<> AskRetire();

  BattleFailureView& view;
  proto::ContentsType_Enum contents;
  BattleFieldData& field;
  rx::Subject<rx::Unit> retireSelected;
};

}  // namespace battle
