// How the raid of the chosen stage stands: its boss, and what the battle server tells of it.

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
  static RaidBoss Of(uint32_t stageId);  // an ArgumentError for a stage without a boss

  std::string name;
  int32_t hp = 0;
  int32_t hpSplit = 0;  // bars of the gauge
  proto::Race_Enum race{};
};

class RaidStats {
 public:
  // Asks for it; the answer reaches those who follow. False if it couldn't be sent.
  bool Polling(uint32_t raidId, const std::string& partyId);
  void Expire() { notExists.OnNext({}); }

  rx::Observable<rx::Unit> ObserveNotExists() const { return notExists; }
  rx::Observable<rx::Unit> ObserveDefeated() const { return defeated; }

  // Shows the boss, and follows it until disposed. Raid 0: nobody fights it, so it is whole.
  rx::Disposable Subscribe(uint32_t stageId, uint32_t raidId, RaidPresenter& presenter);

 private:
  rx::Subject<rx::Unit> notExists, defeated;
};

}  // namespace social
