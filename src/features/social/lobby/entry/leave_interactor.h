// Leaves the lobby after the player has lost the party: shows the reason with a countdown.

#pragma once

#include "engine/rx/subject.h"
#include "engine/task/task_owner.h"

namespace social {

namespace party {
class PartyInstance;
}

class LeaveInteractor : public engine::TaskOwner {
 public:
  explicit LeaveInteractor(party::PartyInstance& party);

  // Only the first call counts. `term` has a placeholder for the remaining seconds.
  void Leave(const std::string& term);
  bool HasLeft() const { return hasLeft; }
  rx::Observable<rx::Unit> ObserveLeft() const { return left; }

 private:
  engine::Task<> TellAndGoBack(std::string text);

  bool hasLeft = false;
  rx::Subject<rx::Unit> left;
};

}  // namespace social
