#include "features/battle/flow/variations/battle_variations.h"

#include "features/battle/state/rules/server/battle_events.h"
#include "features/battle/state/rules/team_data.h"
#include "realtime/service/realtime_client.h"

namespace battle {
namespace {

using realtime::EvCode;

rx::Disposable SyncRaidCharacters(std::vector<const TeamData*> teams, bool withBreakGauge) {
  const auto sync = [withBreakGauge](BattleCharacterData& character) {
    if (!character.IsRaid()) return;
    character.hp.DisplaySync();
    if (withBreakGauge && character.HasBreakGauge()) character.breakPoint.DisplaySync();
  };
  return realtime::RaiseEvent::ObserveEventWithCode(EvCode::RaidBattleStatusSync).Subscribe([teams, sync](const auto&) {
    for (const auto* team : teams) {
      for (const auto& deck : std::vector(team->Decks())) {  // copies the list, because a death may remove a deck
        for (const auto& character : deck->characters) sync(*character);
      }
    }
  });
}

rx::Disposable ShowRankings(IDamageRankingPresenter& presenter) {
  return ObserveBattleEvent<std::vector<realtime::messages::RankingRow>>(EvCode::RaidBattleRankingSync)
      .Subscribe([&presenter](const auto& rows) { presenter.UpdateRanking(*rows); });
}

}  // namespace

rx::Observable<float> BattleFieldBattleBroker::ObservableStatusSync() {
  return ObserveBattleEvent<float>(EvCode::BattleFieldBattleStatusSync);
}

rx::Observable<std::shared_ptr<const realtime::messages::TreasureBattleStatus>>
TreasureBattleBroker::ObservableStatusSync() {
  return ObserveBattleEvent<realtime::messages::TreasureBattleStatus>(EvCode::TreasureBattleStatusSync);
}

RaidVariation::RaidVariation(const TeamData& enemyTeam, IDamageRankingPresenter& presenter) {
  subscriptions << SyncRaidCharacters({&enemyTeam}, true);
  subscriptions << ShowRankings(presenter);
}

GvgVariation::GvgVariation(std::vector<const TeamData*> teams, const rx::Observable<rx::Unit>& warEnd,
                           IDamageRankingPresenter& presenter) {
  subscriptions << SyncRaidCharacters(std::move(teams), false);
  subscriptions << ShowRankings(presenter);
  subscriptions << warEnd.Subscribe([](rx::Unit) {
    if (realtime::RealtimeClient::Current().IsMasterClient()) realtime::RaiseEvent::SendAll(EvCode::GvgSettle);
  });
}

}  // namespace battle
