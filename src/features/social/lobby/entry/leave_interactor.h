// Ends the lobby when the player has lost their party: tells why, and goes back by itself.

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

  // Only the first reason counts. `term` has a text with the seconds left.
  void Leave(const std::string& term);
  bool HasLeft() const { return hasLeft; }
  rx::Observable<rx::Unit> ObserveLeft() const { return left; }

 private:
  engine::Task<> TellAndGoBack(std::string text);

  bool hasLeft = false;
  rx::Subject<rx::Unit> left;
};

}  // namespace social
