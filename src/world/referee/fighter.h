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
  // The modifier's index in the properties that clients mirror. Those that stack have a map of their own.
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
  double Stat(character::Parameter kind) const;  // a base stat with buffs, ailments and combos
  FighterSkill* FindSkill(int32_t id);
  bool Has(AilmentKind ailment) const { return FindAilment(ailments, ailment) != nullptr; }
  // Whether the skill is ready.
  bool CanUse(const FighterSkill& skill) const;

  // Returns the change after clamping. A fighter who falls loses all buffs and ailments.
  int32_t AddHp(int32_t amount);
  std::vector<uint32_t> SealedSlots() const;
  // The properties that clients mirror; the Take functions return those changed since the last call.
  realtime::ByteChanges Properties() const;
  realtime::ShortChanges StackProperties() const;
  realtime::ByteChanges TakeChanges();
  realtime::ShortChanges TakeStackChanges();

  messages::CharacterResponse look;  // constant during the battle, except for maxHp
  character::ParameterSet stats;
  std::vector<FighterSkill> skills;  // the normal attack first
  const pmaster::Monster* monster = nullptr;
  uint32_t dropTableId = 0;  // of wave_monster_reward
  int32_t hp = 0;
  int32_t strongestBlow = 0;
  bool isSpared = false;     // blows never kill it, and take only a share of its HP: for tutorials
  bool neverMisses = false;  // for tutorials
  std::vector<StatModifier> modifiers;
  Ailments ailments;
  BreakGauge breakGauge;
  Combo combo;
  std::vector<BattlePassive> passives;
  character::AdditionalParameterSet shared;  // bonuses for all other allies, by its passive skills
  character::ParameterSet received;          // part of its stats: the bonuses of the other allies
  Deeds deeds;
  std::vector<Spirit> spirits;  // by their slots
  int32_t form = 0;
  bool hasVanished = false;  // killed without leaving a reward
  int16_t hateTarget = 0;    // the deck that this boss attacks
  bool isSealShown = false;
  realtime::ByteChanges reported;
  realtime::ShortChanges reportedStacks;
};

// The current action of a deck's front character.
struct Turn {
  enum class Step { Idle, Cast, Approach, Perform, Return, Recover };

  bool IsAwayFromHome() const { return step == Step::Approach || step == Step::Perform || step == Step::Return; }

  Step step = Step::Idle;
  float left = 0;
  int32_t skillId = 0;
  int16_t targetId = 0;
  bool isWaiting = false;  // to run to the target
  bool isShown = false;    // the move has ended on the screen
};

struct FightingDeck {
  // A deck's id / 1000 is its team: 0 allies, 1 enemies, 2 the escort, who counts as an ally.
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
  uint64_t playerId = 0;  // pays with their potions and gets the rewards; 0 for none
  uint64_t botId = 0;     // the bot that has brought it
  uint64_t hiredId = 0;   // the owner of a mercenary's deck
  bool paysEntry = true;  // a try or an item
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
  bool hasOrders = false;  // the player has given an order in this battle
  float sinceOrder = 0;    // seconds since the player's last skill or switch
  float sinceSkill = 0;    // seconds since its last skill took effect

  std::vector<messages::Potion> potions;  // by rank
  messages::PotionSetting potionSetting;
  float potionHpRate = 0;  // automatic potions are drunk below it
  float potionCoolLeft = 0;

  uint32_t power = 0;
  std::vector<messages::ProfileLine> worn;  // equipment that other players see
  uint8_t continueCount = 0;
  uint64_t damageDealt = 0;
  double hate = 0;  // bosses attack the deck with the most
};

}  // namespace world
