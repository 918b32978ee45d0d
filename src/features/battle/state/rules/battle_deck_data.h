// One combatant: a player's line-up, a monster, an ally or a stage gimmick. One of its characters is on the field.

#pragma once

#include <deque>
#include <map>
#include <memory>
#include <optional>
#include <vector>

#include "features/battle/state/rules/battle_character_data.h"
#include "realtime/messages/profile.h"

namespace battle {

struct DeckTypes {
  bool isAllyMember = false;  // on the local player's side
  bool isPlayer = false;      // the local player's own
  bool isGimick = false;
  bool isActor = false;  // belongs to a player in the room

  bool IsPlayerCrystal() const { return false; }  // no battle has such a deck
};

// The deck's owner, for the profile pop-up.
struct BattleProfileData {
  uint32_t jobId = 0;
  uint32_t maxLevel = 0;
  std::shared_ptr<const realtime::messages::Profile> profile = {};  // null until the server has sent it

  bool IsNever() const { return jobId == 0 || maxLevel == 0; }  // there is none to show
  bool IsEmpty() const { return profile == nullptr; }
};

// The ids of the chosen decks, 0 for none.
struct TargetData {
  rx::ReactiveProperty<int16_t> allyId;
  rx::ReactiveProperty<int16_t> enemyId;

  void Detach(int16_t id);
  void Reset();
};

// Which bosses aim at a deck, by the index under which each boss is registered.
class RecieveTargetData {
 public:
  void SetBossHateTarget(int index, bool value);
  bool IsBossHateTarget(int index) const { return targets.contains(index) && targets.at(index); }
  const std::map<int, bool>& BossHateTargets() const { return targets; }
  rx::Observable<int> ObserveBossHateTargetOn() const { return on; }
  rx::Observable<int> ObserveBossHateTargetOff() const { return off; }

 private:
  std::map<int, bool> targets;
  rx::Subject<int> on, off;
};

class BattleDeckData {
 public:
  // A deck without characters is an ArgumentError.
  BattleDeckData(int16_t id, uint8_t activeIndex, std::vector<CharacterPtr> characters, DeckTypes types,
                 std::vector<Potion> potions = {}, std::optional<PotionSetting> hpPotionSetting = {},
                 BattleProfileData profile = {});

  static int IdToIndex(int16_t id) { return id % 10 - 1; }
  int Index() const { return IdToIndex(id); }  // its place in the team
  bool IsPlayer() const { return types.isPlayer; }
  bool IsActor() const { return types.isActor; }
  bool IsBoss() const { return ActiveCharacter().IsBoss(); }
  bool IsMonster() const { return ActiveCharacter().IsMonster(); }

  BattleCharacterData& ActiveCharacter() const { return FindCharacter(activeIndex.Value()); }
  BattleCharacterData& FindCharacter(int deckIndex) const;  // or an ArgumentError
  CharacterPtr TryFindCharacter(int deckIndex) const;       // or null
  bool IsAllDead() const { return GetAliveCount() == 0; }
  bool IsAllDeadOrStone() const;
  int GetAliveCount() const;

  // Null when there is none.
  Potion* FindPotion(uint32_t itemId);
  CommandDataPotion* FindPotionCommand(PotionType type);

  const int16_t id;
  const DeckTypes types;
  const std::vector<CharacterPtr> characters;
  rx::ReactiveProperty<uint8_t> activeIndex;
  rx::ReactiveProperty<bool> isAI;  // played by the server
  TargetData target;
  RecieveTargetData recieveTarge;
  BattleProfileData profile;
  std::vector<Potion> potions;  // never resized: the commands refer to them
  std::deque<CommandDataPotion> commandDataPotions;
};

using DeckPtr = std::shared_ptr<BattleDeckData>;

}  // namespace battle
