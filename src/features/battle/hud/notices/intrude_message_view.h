// The banner for players who join the running battle. It shows them one after the other.

#pragma once

#include <deque>

#include "features/battle/hud/fading_view.h"

namespace battle {

struct IntrudeMessageData {
  std::string nickname;
  uint32_t jobId = 0;
  std::string jobName;
  int jobLevel = 0;
};

class IntrudeMessageView : public FadingView {
 public:
  void Request(IntrudeMessageData data) { queue.push_back(std::move(data)); }
  engine::Task<> ShowRequests();  // never returns; BattleUIView runs it

 private:
  engine::Ref<engine::Text> message{this, "message"};
  engine::Ref<engine::Image> jobIcon{this, "jobIcon"};
  engine::Ref<engine::Text> jobName{this, "jobName"};
  engine::Ref<engine::Text> jobLevel{this, "jobLevel"};
  std::deque<IntrudeMessageData> queue;
};

}  // namespace battle
