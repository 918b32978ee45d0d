// Additions for some contents: shared raid bosses, damage rankings, treasure counters, and the gimmick timer.

#pragma once

#include <memory>
#include <vector>

#include "engine/rx/observable.h"
#include "realtime/messages/progress_messages.h"
#include "realtime/messages/raid_stats_response.h"

namespace battle {

class TeamData;

struct BattleFieldBattleBroker {
  static rx::Observable<float> ObservableStatusSync();  // the time of the gimmick timer
};

struct TreasureBattleBroker {
  static rx::Observable<std::shared_ptr<const realtime::messages::TreasureBattleStatus>> ObservableStatusSync();
};

class IDamageRankingPresenter {
 public:
  virtual ~IDamageRankingPresenter() = default;

  virtual void UpdateRanking(const std::vector<realtime::messages::RankingRow>& rows) = 0;
};

// Players in other rooms also damage a raid boss, so the server sends its values, and the gauges jump to them.
class RaidVariation {
 public:
  RaidVariation(const TeamData& enemyTeam, IDamageRankingPresenter& presenter);

 private:
  rx::CompositeDisposable subscriptions;
};

// Does the same for all characters in a guild war. At the end of the war, the master client asks the server to end the
// battle.
class GvgVariation {
 public:
  GvgVariation(std::vector<const TeamData*> teams, const rx::Observable<rx::Unit>& warEnd,
               IDamageRankingPresenter& presenter);

 private:
  rx::CompositeDisposable subscriptions;
};

}  // namespace battle
