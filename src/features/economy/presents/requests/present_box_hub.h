// The present box while its screen is open: fetches the server's lists and receives presents.

#pragma once

#include <array>

#include "engine/task/task.h"
#include "features/economy/presents/rules/present.h"
#include "features/economy/presents/rules/present_gaining_result.h"

namespace proto {
class PresentBoxList;
}

namespace economy {

class PresentBoxHubByRpc {
 public:
  PresentBoxHubByRpc();

  // The sub boxes in the order of their tabs; the account's is the last.
  const std::array<SubPresentBox, 5>& SubBoxes() const { return subBoxes; }
  rx::Observable<uint32_t> ObserveNumberOfPresents() const { return count; }

  engine::Task<> Refresh();
  // Shows the server's lists, the newest presents first. A present that was listed before stays the same object.
  void Apply(const proto::PresentBoxList& lists);
  // Receives the presents that can be received, then reloads the lists. The hub must outlive the task.
  engine::Task<PresentGainingResult> Gain(std::vector<PresentId> targets);

 private:
  PresentPtr Find(PresentId id) const;

  std::array<SubPresentBox, 5> subBoxes;
  rx::ReactiveProperty<uint32_t> count;
};

}  // namespace economy
