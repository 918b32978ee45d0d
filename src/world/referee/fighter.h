// The referee's view of a deck and its characters. Times are seconds of battle time.

#pragma once

#include <deque>
#include <optional>
#include <vector>

#include "features/character/stats/rules/parameter_set.h"
#include "realtime/events/content.h"
#include "realtime/messages/profile.h"
#include "world/referee/ailments.h"
#include "world/referee/break_gauge.h"
#include "world/referee/combo.h"
#include "world/referee/passives.h"
#include "world/referee/possession.h"

namespace pmaster {
class ActiveSkill;
class Monster;
}  // namespace pmaster

namespace world {

struct FighterSkill {
  // An unknown id is a NullReference.
  static FighterSkill Create(uint32_t id, uint32_t level, uint32_t number);

  int32_t Id() const;
  bool IsNormalAttack() const { return number == 0; }

  const pmaster::ActiveSkill* row = nullptr;
  uint32_t level = 0;
  uint32_t number = 0;
  bool isOffensive = false;
  bool isMelee = false;
  bool isAimed = false;  // at one enemy
  bool heals = false;
  float coolLeft = 0;
};

// A buff, or with a negative rate a debuff.
struct StatModifier {
  bool IsLike(const StatModifier& other) const;
  // Under which the clients know it, in the map for those that stack or in the other.
  int PropertyIndex() const;

  uint8_t targetParam = 0;
  float rate = 0;  // of each stack
  float left = 0;
  int16_t stacks = 1;
  int16_t maxStacks = 0;  // 0: it doesn't stack
};

struct Fighter {
  bool IsAlive() const { return hp > 0; }
  bool IsStopped() const;
  bool CanAct() const { return IsAlive() && !IsStopped(); }
  int32_t MaxHp() const { return look.maxHp; }
  float HpRate() const { return static_cast<float>(hp) / static_cast<float>(MaxHp()); }
  double Stat(character::Parameter kind) const;  // a base stat with everything that changes it for now
  FighterSkill* FindSkill(int32_t id);
  bool Has(AilmentKind ailment) const { return FindAilment(ailments, ailment) != nullptr; }
  // Whether it has the skill and the MP for it now.
  bool CanUse(const FighterSkill& skill) const;

  // Returns how much of it counted. Falling ends all that would have passed.
  int32_t AddHp(int32_t amount);
  std::vector<uint32_t> SealedSlots() const;
  // Everything that the clients mirror, and what of it has changed since the last call (empty for nothing).
  realtime::ByteChanges Properties() const;
  realtime::ShortChanges StackProperties() const;
  realtime::ByteChanges TakeChanges();
  realtime::ShortChanges TakeStackChanges();

  messages::CharacterResponse look;  // what never changes in a battle
  character::ParameterSet stats;
  std::vector<FighterSkill> skills;  // the normal attack first
  const pmaster::Monster* monster = nullptr;
  uint32_t dropTableId = 0;  // of wave_monster_reward
  int32_t hp = 0;
  int32_t strongestBlow = 0;
  bool isSpared = false;     // no blow takes much of what it has left, so that it lasts as long as a tutorial
  bool neverMisses = false;  // while a tutorial shows what blows do
  double mp = 0;
  std::vector<StatModifier> modifiers;
  Ailments ailments;
  BreakGauge breakGauge;
  Combo combo;
  std::vector<BattlePassive> passives;
  character::AdditionalParameterSet shared;  // what its passive skills for the party give everybody else
  Deeds deeds;
  std::vector<Spirit> spirits;  // by their slots
  int32_t form = 0;
  bool hasVanished = false;  // without a reward
  int16_t hateTarget = 0;    // the deck that a boss is after
  bool isSealShown = false;
  realtime::ByteChanges reported;
  realtime::ShortChanges reportedStacks;
};

// What a deck's front character is doing.
struct Turn {
  enum class Step { Idle, Cast, Approach, Perform, Return, Recover };

  bool IsAwayFromHome() const { return step == Step::Approach || step == Step::Perform || step == Step::Return; }

  Step step = Step::Idle;
  float left = 0;
  int32_t skillId = 0;
  int16_t targetId = 0;
};

struct FightingDeck {
  // The thousands of an id are its team: allies, enemies, and the escort, who is on the allies' side.
  bool IsAlly() const { return id / 1000 != 1; }
  bool IsEscort() const { return id / 1000 == 2; }
  bool IsAlive() const;
  uint64_t OwnerId() const { return playerId != 0 ? playerId : botId; }  // 0 for monsters and NPCs
  Fighter& Front() { return fighters[front]; }
  const Fighter& Front() const { return fighters[front]; }
  std::optional<size_t> FindLine(uint8_t index) const;
  messages::DeckResponse ToResponse() const;

  int16_t id = 0;
  int32_t actorNr = 0;    // 0: played by the referee
  uint64_t playerId = 0;  // whose potions it drinks and who is paid; 0 for nobody
  uint64_t botId = 0;     // the world's own player who brought it
  uint64_t hiredId = 0;   // the player whose deck it is, while another has hired it
  bool paysEntry = true;  // with a try, or an item
  std::vector<Fighter> fighters;
  size_t front = 0;
  bool hasJoined = true;  // a deck that joins midway neither acts nor is hit until the clients show it
  bool isAway = false;    // its player is cut off, and the referee plays for them

  Turn turn;
  std::deque<int32_t> reservedSkills;
  std::optional<size_t> reservedSwitch;
  int16_t allyTarget = 0;
  int16_t enemyTarget = 0;
  messages::AutoMode autoMode = messages::AutoMode::Manual;
  bool hasOrders = false;  // its player has given some in this battle
  float sinceOrder = 0;    // seconds since the last skill or switch that its player has chosen

  std::vector<messages::Potion> potions;  // by rank
  messages::PotionSetting potionSetting;
  float potionHpRate = 0;  // automatic potions are drunk below it
  float potionCoolLeft = 0;

  uint32_t power = 0;
  std::vector<messages::ProfileLine> worn;  // what others see of its equipment
  uint8_t continueCount = 0;
  uint64_t damageDealt = 0;
  double hate = 0;  // of the bosses
};

}  // namespace world
