// What some contents add to a battle: shared raid bosses, damage rankings, treasure counters, the gimmick timer.

#pragma once

#include <memory>
#include <vector>

#include "engine/rx/observable.h"
#include "realtime/messages/progress_messages.h"
#include "realtime/messages/raid_stats_response.h"

namespace battle {

class TeamData;

struct BattleFieldBattleBroker {
  static rx::Observable<float> ObservableStatusSync();  // the gimmick timer
};

struct TreasureBattleBroker {
  static rx::Observable<std::shared_ptr<const realtime::messages::TreasureBattleStatus>> ObservableStatusSync();
};

class IDamageRankingPresenter {
 public:
  virtual ~IDamageRankingPresenter() = default;

  virtual void UpdateRanking(const std::vector<realtime::messages::RankingRow>& rows) = 0;
};

// Other rooms damage a raid boss too, so its gauges jump to the server's values on the server's signal.
class RaidVariation {
 public:
  RaidVariation(const TeamData& enemyTeam, IDamageRankingPresenter& presenter);

 private:
  rx::CompositeDisposable subscriptions;
};

// The same for the HP of both sides. When the war ends, the master client has the battle settled.
class GvgVariation {
 public:
  GvgVariation(std::vector<const TeamData*> teams, const rx::Observable<rx::Unit>& warEnd,
               IDamageRankingPresenter& presenter);

 private:
  rx::CompositeDisposable subscriptions;
};

}  // namespace battle
