// The war's battles, which are fought in a scene of their own: the way there, and what their end means for the field.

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
  // The attacker leads.
  void BattleRequest(int battleId, const std::vector<int>& playerNumbers);

  BattleInteractionAdapter interaction;
  rx::CompositeDisposable subscriptions;
};

}  // namespace gvg
