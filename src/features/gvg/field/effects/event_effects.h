// Plays the effects and sounds of the war's events, where the player can see them.

#pragma once

#include "features/gvg/field/map_obj_builder.h"
#include "features/gvg/session/war_events.h"

namespace gvg {

class EventEffects {
 public:
  explicit EventEffects(const MapObjBuilder& objects);
  ~EventEffects();
  EventEffects(const EventEffects&) = delete;
  EventEffects& operator=(const EventEffects&) = delete;

 private:
  void OnReceive(const from_server::RoomJoin& join);
  void OnReceive(const from_server::Respawn& respawn);
  void OnReceive(const from_server::BattleCheer& cheer);
  void OnReceive(const from_server::BattleLeave& leave);
  void OnReceive(const BattleInfoResult& result);
  void OnReceive(const from_server::Construction& construction);
  void OnReceive(const from_server::PopMonster& pop);
  void OnReceive(const from_server::ArtilleryShoot& shot);
  void OnReceive(const from_server::PlayerBattleStart& start);
  // Handles the events that send a player into a battle.
  template <class Event>
    requires requires(const Event& event) { event.playerNo; }
  void OnReceive(const Event& event) {
    EnterBattle(event.playerNo);
  }
  void EnterBattle(int playerNo);
  void BeforeRemove(int facilityId);
  void ShowOccupied(const Facility& facility);

  template <class... Events>
  void Follow();
  GvGEffectController& Effects() const { return objects->Effects(); }

  engine::Weak<const MapObjBuilder> objects;
  rx::CompositeDisposable subscriptions;
};

}  // namespace gvg
