// The state of a battle in a room, shared by the referee and the BattleKind.

#pragma once

#include <memory>
#include <optional>
#include <set>
#include <string>

#include "realtime/events/raise_event_result.h"
#include "realtime/messages/battle_enter_response.h"
#include "realtime/server/server_room.h"
#include "world/referee/fight.h"

namespace world {

class Battles;

// Echoed: the event is also confirmed to its sender.
enum class EventResult { Unknown, Done, Echoed };

struct Battle {
  enum class Phase { Over, WaveWait, Fighting };  // Over: also before all have entered

  // To one actor, or with 0 to all who follow the battle.
  void Tell(realtime::EvCode code, realtime::Content content, int32_t actorNr = 0) const;
  uint64_t PlayerIdOf(int32_t actorNr) const;
  FightingDeck& FirstPlayer() const;
  messages::BattleEnterResponse Describe(const FightingDeck& deck) const;  // for its player
  bool Attacks(const FightingDeck& deck) const { return deck.IsAlly() == (attackers == 0); }

  realtime::ServerRoom& room;
  Battles& battles;
  std::shared_ptr<Fight> fight;
  Phase phase = Phase::Over;
  int attackers = 0;                    // their team
  messages::BattleEnterResponse terms;  // what all descriptions of this battle share
  std::string partyName;                // of a party in a raid
  std::set<int32_t> followers;          // actors whose clients mirror the battle as it is now
  std::optional<bool> verdict;          // set if the attackers win or lose by other rules than the fight
};

// A value of an entry's table, or the default when it is missing or of another type.
template <class T>
T EntryValue(const realtime::Table& entry, const std::string& key) {
  const auto found = entry.find(key);
  const T* const value = found == entry.end() ? nullptr : std::get_if<T>(&found->second);
  return value ? *value : T();
}

template <class T>
auto ContentAs(const realtime::Content& content) {
  return realtime::RaiseEventResult{{}, content}.Cast<T>();
}

}  // namespace world
