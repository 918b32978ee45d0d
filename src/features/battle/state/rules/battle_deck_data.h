// A participant in a battle: the characters of a player, a monster, an ally or a stage gimmick. One of its characters
// is active.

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
  bool isPlayer = false;      // the deck of the local player
  bool isGimick = false;
  bool isActor = false;  // belongs to a player in the room

  bool IsPlayerCrystal() const { return false; }  // this kind of deck doesn't exist in battles
};

// Data about the deck's owner, for the profile.
struct BattleProfileData {
  uint32_t jobId = 0;
  uint32_t maxLevel = 0;
  std::shared_ptr<const realtime::messages::Profile> profile = {};  // null until the server has sent it

  bool IsNever() const { return jobId == 0 || maxLevel == 0; }  // true if there is no profile to show
  bool IsEmpty() const { return profile == nullptr; }
};

// The ids of the targeted decks, or 0.
struct TargetData {
  rx::ReactiveProperty<int16_t> allyId;
  rx::ReactiveProperty<int16_t> enemyId;

  void Detach(int16_t id);
  void Reset();
};

// The bosses that are aiming at a deck, by their index.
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
  // Throws ArgumentError if there are no characters.
  BattleDeckData(int16_t id, uint8_t activeIndex, std::vector<CharacterPtr> characters, DeckTypes types,
                 std::vector<Potion> potions = {}, std::optional<PotionSetting> hpPotionSetting = {},
                 BattleProfileData profile = {});

  static int IdToIndex(int16_t id) { return id % 10 - 1; }
  int Index() const { return IdToIndex(id); }  // the place in the team
  bool IsPlayer() const { return types.isPlayer; }
  bool IsActor() const { return types.isActor; }
  bool IsBoss() const { return ActiveCharacter().IsBoss(); }
  bool IsMonster() const { return ActiveCharacter().IsMonster(); }

  BattleCharacterData& ActiveCharacter() const { return FindCharacter(activeIndex.Value()); }
  BattleCharacterData& FindCharacter(int deckIndex) const;  // throws ArgumentError if there is none
  CharacterPtr TryFindCharacter(int deckIndex) const;       // returns null if there is none
  bool IsAllDead() const { return GetAliveCount() == 0; }
  bool IsAllDeadOrStone() const;
  int GetAliveCount() const;

  // Returns null if there is none.
  Potion* FindPotion(uint32_t itemId);
  CommandDataPotion* FindPotionCommand(PotionType type);

  const int16_t id;
  const DeckTypes types;
  const std::vector<CharacterPtr> characters;
  rx::ReactiveProperty<uint8_t> activeIndex;
  rx::ReactiveProperty<bool> isAI;  // true if the server plays for the player
  TargetData target;
  RecieveTargetData recieveTarge;
  BattleProfileData profile;
  std::vector<Potion> potions;  // never resized, because the commands refer to them
  std::deque<CommandDataPotion> commandDataPotions;
};

using DeckPtr = std::shared_ptr<BattleDeckData>;

}  // namespace battle
