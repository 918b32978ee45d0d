// Leads from the war to its battles, which have their own scene, and applies their result to the field.

#pragma once

#include "features/gvg/field/battles/battle_interaction_adapter.h"
#include "features/gvg/session/war_events.h"

namespace gvg {

class BattleManager {
 public:
  BattleManager();

 private:
  void OnReceive(const from_server::PlayerBattleStart& start);
  void OnReceive(const from_server::BattleJoin& join);
  void OnReceive(const BattleInfoResult& result);
  // The first of `playerNumbers` is the attacker, who leads the battle.
  void BattleRequest(int battleId, const std::vector<int>& playerNumbers);

  BattleInteractionAdapter interaction;
  rx::CompositeDisposable subscriptions;
};

}  // namespace gvg
