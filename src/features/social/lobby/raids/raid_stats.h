// The state of the raid at the chosen stage: its boss, and the battle server's reports.

#pragma once

#include <string>

#include "engine/rx/observable.h"
#include "engine/rx/subject.h"

namespace proto {
enum Race_Enum : int;
}

namespace social {

class RaidPresenter;

struct RaidBoss {
  static RaidBoss Of(uint32_t stageId);  // throws ArgumentError for a stage without a boss

  std::string name;
  int32_t hp = 0;
  int32_t hpSplit = 0;  // the number of bars in the gauge
  proto::Race_Enum race{};
};

class RaidStats {
 public:
  // Requests the state of the raid; subscribers get the answer. Returns false if the request couldn't be sent.
  bool Polling(uint32_t raidId, const std::string& partyId);
  void Expire() { notExists.OnNext({}); }

  rx::Observable<rx::Unit> ObserveNotExists() const { return notExists; }
  rx::Observable<rx::Unit> ObserveDefeated() const { return defeated; }

  // Shows the boss and its changes until disposed. Raid 0 shows the boss with full health.
  rx::Disposable Subscribe(uint32_t stageId, uint32_t raidId, RaidPresenter& presenter);

 private:
  rx::Subject<rx::Unit> notExists, defeated;
};

}  // namespace social
