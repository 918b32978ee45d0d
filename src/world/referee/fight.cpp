/*
 * Simulates a battle in time steps. Advance ages each joined living deck and, once its step has
 * run out, moves its turn on: a melee skill goes from Idle through Cast, Approach, Perform and
 * Return back to Idle, and other skills go from Cast to Recover. Invoke applies a skill to the
 * decks first, then sends changed properties, then the event that shows the skill, and only then
 * interrupts the targets that lost their turn. Orders from players are merely reserved, and
 * StartTurn picks them up in a later step. NextWave erases and adds decks, so no pointer into them
 * may be kept across it.
 */
#include "world/referee/fight.h"

#include <algorithm>

#include "features/battle/state/rules/status/ailment_data.h"
#include "master/look_up.h"
#include "master/master_cache.h"
#include "master/master_util.h"
#include "master/queries/skill_types.h"
#include "master/queries/stages.h"
#include "pmaster/contents.pb.h"
#include "pmaster/item.pb.h"
#include "pmaster/monster.pb.h"
#include "pmaster/passive_skill.pb.h"
#include "pmaster/skill.pb.h"
#include "pmaster/stage.pb.h"
#include "realtime/messages/progress_messages.h"
#include "world/referee/automatic_choices.h"
#include "world/referee/roster.h"
#include "world/refusal.h"

namespace world {
namespace {

using master::PassiveSkillType;
using messages::SkillInputResult;
using realtime::EvCode;
using Step = Turn::Step;

// A melee attacker that has to wait stays in Cast for this long, then EndCast checks again.
constexpr float kMeleeWaitSeconds = 0.1f;
// A move ends when the room's master reports that it has been shown. Clients don't report a move that was cut short, so
// moves also time out, and a changed client may report one too early.
constexpr float kMoveTimeout = 1, kShortestApproach = 0.25f, kShortestReturn = 0.4f;
// Between players no client decides: their moves last as long as they are usually shown.
constexpr float kUsualApproach = 0.4f, kUsualReturn = 0.8f;
// Also the recovery after a skill that isn't melee and after a missed turn.
constexpr float kPerformSeconds = 1.3f;
constexpr float kReleaseSeconds = 2;
constexpr float kSwitchSeconds = 0.8f;
constexpr float kFallSeconds = 2.5f;  // until the next line steps in
constexpr uint32_t kDefaultTimeLimit = 300;

messages::WaveResponse DrawWave(uint32_t waveId, engine::Random& random) {
  const auto variants = master::AllWith<&pmaster::Wave::id>(waveId);
  Require(!variants.empty(), "there is no wave " + std::to_string(waveId));
  // Every draw takes a number from the fight's seeded random, so the order in which waves are
  // drawn is part of what a seed means.
  const auto* drawn = variants[static_cast<size_t>(random.Next(static_cast<int>(variants.size())))];
  return {static_cast<int32_t>(waveId), static_cast<int32_t>(drawn->sub_id())};
}

// The share of a cast or cool time that remains after a stat shortens it.
float ShareLeft(const Fighter& fighter, character::Parameter reduction) {
  // A reduction of 0.3 leaves 0.7. From 0.5 on it stays at half, and a negative one can't lengthen
  // the time.
  return std::clamp(1 - static_cast<float>(fighter.stats.Get(reduction)), 0.5f, 1.f);
}

// Agility shortens cool times.
float CoolTimeOf(const FighterSkill& skill, const Fighter& fighter) {
  constexpr double kAgilityToHalve = 2000;
  // Agility 0 leaves the full time, 500 leaves 0.8 and 2000 leaves half, so it never reaches zero.
  // With a cool time of 10 seconds, agility 2000 and a reduction of 0.3, 3.5 seconds remain.
  const double pace = kAgilityToHalve / (kAgilityToHalve + fighter.Stat(character::Parameter::Agility));
  return skill.row->max_cool_time() * static_cast<float>(pace) *
         ShareLeft(fighter, character::Parameter::CoolTimeReduce);
}

// For buffs, debuffs and ailments.
void Expire(auto& effects, float seconds) {
  for (auto& effect : effects) effect.left -= seconds;
  std::erase_if(effects, [](const auto& effect) { return effect.left <= 0; });
}

// One heavy attack is enough to interrupt a monster.
bool LosesTurn(const Fighter& fighter, int32_t damage) {
  if (!fighter.CanAct() || fighter.Has(proto::StatusAilment::Seal)) return true;
  // Players have a share of 0, so damage alone never costs them a turn. A monster with a rate of
  // 0.2 and 1000 max HP loses its turn from 200 damage. The damage is that of one skill module,
  // not the sum of a whole skill.
  const float share = fighter.monster ? fighter.monster->stagger_damage_rate() : 0;
  return share > 0 && static_cast<float>(damage) >= share * static_cast<float>(fighter.MaxHp());
}

}  // namespace

Fight::Fight(const pmaster::Stage& stage, int32_t seed, const std::vector<uint32_t>& waveIds)
    : stage(stage), seed(seed), escortSpell(stage), treasure(stage), random(static_cast<uint64_t>(seed)) {
  for (const uint32_t id : waveIds) waves.push_back(DrawWave(id, random));
  if (waveIds.empty())
    for (const auto* round : master::StageSequences(stage)) waves.push_back(DrawWave(round->wave_id(), random));
  // NextWave reads the first wave without a check, so an empty list has to be refused before.
  Require(!waves.empty(), "the stage has no waves");
  if (auto escort = EscortOf(stage)) decks.push_back(*std::move(escort));
  // This sets wave to 1 while begunWave is still 0, which makes the first Advance invoke the
  // passives of the first wave.
  NextWave();
}

// The pointer leads into the vector of decks and is valid until a deck is added or erased. An id
// without a deck gives null, which is normal for a target from an earlier wave.
FightingDeck* Fight::Find(int16_t id) {
  const auto found = std::ranges::find(decks, id, &FightingDeck::id);
  return found == decks.end() ? nullptr : &*found;
}

FightingDeck* Fight::FindActor(int32_t actorNr) {
  const auto found = std::ranges::find(decks, actorNr, &FightingDeck::actorNr);
  return found == decks.end() ? nullptr : &*found;
}

std::vector<messages::DeckResponse> Fight::Team(bool allies) const {
  std::vector<messages::DeckResponse> team;
  for (const auto& deck : decks) {
    if (deck.IsAlly() == allies && !deck.IsEscort()) team.push_back(deck.ToResponse());
  }
  return team;
}

bool Fight::IsDefeated(bool allies) const {
  // A fallen escort loses the battle for the allies even while their own decks stand. Apart from
  // that the escort doesn't count, so it can't hold out alone. A side without decks counts as
  // defeated.
  const auto hasFallen = [](const auto& deck) { return deck.IsEscort() && !deck.IsAlive(); };
  if (allies && std::ranges::any_of(decks, hasFallen)) return true;
  return std::ranges::none_of(
      decks, [allies](const auto& deck) { return deck.IsAlly() == allies && !deck.IsEscort() && deck.IsAlive(); });
}

float Fight::HpRate(bool allies) const {
  double left = 0, most = 0;
  for (const auto& deck : decks) {
    if (deck.IsAlly() != allies) continue;
    // Lines in reserve and the escort count too. One fighter with 500 of 1000 HP and a fallen one
    // with 3000 max HP give 0.125.
    for (const auto& fighter : deck.fighters) {
      left += fighter.hp;
      most += fighter.MaxHp();
    }
  }
  return most > 0 ? static_cast<float>(left / most) : 0;
}

bool Fight::IsQuiet() const {
  return std::ranges::all_of(decks, [](const FightingDeck& deck) {
    // A deck whose front has fallen while other lines live isn't quiet yet, because its next line
    // still has to step in. Decks that are beaten or haven't joined don't hold anything up.
    return !deck.IsAlive() || !deck.hasJoined || (deck.turn.step == Step::Idle && deck.Front().IsAlive());
  });
}

uint32_t Fight::TimeLimit() const {
  const auto contents = master::FindContents(stage);
  return contents && contents->battle_time_limit() > 0 ? contents->battle_time_limit() : kDefaultTimeLimit;
}

// Elapsed time runs on through all waves, so the limit is for the whole fight. Advance doesn't
// stop by itself when it is reached.
bool Fight::IsTimeUp() const { return elapsed >= static_cast<float>(TimeLimit()); }

void Fight::NextWave() {
  std::erase_if(decks, [](const auto& deck) { return !deck.IsAlly(); });
  // The caller must make sure that a wave is left, see IsLastWave; the index isn't checked here.
  const auto& next = waves[wave++];
  // The counter has already moved on, so wave 1 numbers its monsters from 1011 and wave 2 from
  // 1021. With up to ten monsters in a wave, a turn that still names one of the previous wave
  // finds no deck instead of a wrong one.
  auto id = static_cast<int16_t>(1000 + 10 * wave);
  for (const auto* row :
       master::WaveMaster::FindWaveMonsters(static_cast<uint32_t>(next.waveId), static_cast<uint32_t>(next.subId))) {
    // Random first cool times keep enemies from attacking at the same moment.
    decks.emplace_back(MonsterDeck(*row, ++id)).Front().skills.front().coolLeft = random.Range(1.f, 3.f);
  }
}

void Fight::Advance(float seconds, bool takesTurns) {
  elapsed += seconds;
  // True once for each new wave. Passives of the type Stage are invoked again with every wave, not
  // just with the first.
  if (std::exchange(begunWave, wave) != wave) {
    for (auto& deck : decks) {
      InvokePassives(deck, PassiveSkillType::Stage);
      InvokePassives(deck, PassiveSkillType::Wave);
    }
  }
  ReportBreaks(seconds);
  for (auto& deck : decks) {
    // Time stands still for a deck that hasn't joined: neither its cool times nor its effects run.
    if (!deck.hasJoined || !deck.IsAlive()) continue;
    AdvanceClocks(deck, seconds);
    // The escort never gets to AdvanceTurn; its spell has its own clock. That clock is told
    // whether an enemy stands, since CastEscortSpell takes the first one without a check.
    if (deck.IsEscort()) {
      if (escortSpell.Advance(seconds, wave, !Standing(false).empty())) CastEscortSpell(deck);
      continue;
    }
    if (takesTurns && deck.potionSetting.isAuto && deck.Front().HpRate() < deck.potionHpRate) DrinkPotion(deck);
    // A deck gets at most one AdvanceTurn per call. One that finishes its Return becomes idle now
    // and chooses its next skill in a later call.
    if (deck.turn.left <= 0) AdvanceTurn(deck, takesTurns);
  }
}

void Fight::AdvanceClocks(FightingDeck& deck, float seconds) {
  deck.turn.left -= seconds;
  deck.sinceOrder += seconds;
  deck.sinceSkill += seconds;
  deck.potionCoolLeft = std::max(0.f, deck.potionCoolLeft - seconds);
  for (auto& fighter : deck.fighters) {
    for (auto& skill : fighter.skills) skill.coolLeft = std::max(0.f, skill.coolLeft - seconds);
    // The front's effects age in AdvanceFront, where its ailments also act. In reserve they merely
    // run out.
    if (&fighter == &deck.Front()) continue;
    Expire(fighter.modifiers, seconds);
    Expire(fighter.ailments, seconds);
  }
  if (deck.Front().IsAlive()) AdvanceFront(deck, seconds);
}

void Fight::AdvanceFront(FightingDeck& deck, float seconds) {
  auto& front = deck.Front();
  front.combo.Advance(seconds);
  for (auto& passive : front.passives) {
    passive.Advance(seconds);
    if (passive.Type() == PassiveSkillType::ConditionalBuffDebuff && passive.HasComeTrue(front))
      InvokePassive(deck, passive);
  }
  // With nothing that could act or run out, the step ends here. Otherwise ReportHits would go
  // through all decks for changes each time.
  if (front.ailments.empty() && front.modifiers.empty() && !front.breakGauge.IsBroken()) return;
  auto hits = AdvanceAilments(front, seconds);
  Expire(front.modifiers, seconds);
  if (const int32_t points = front.breakGauge.Recover(seconds))
    hits.push_back(HitOn(front, messages::OperationType::HealBreakGauge, points));
  ReportHits(hits);
  // An ailment may have felled the front. The hits are already reported by then, so clients see
  // the cause before the reward and the cancelled turn.
  if (front.IsAlive()) return;
  Drop(front);
  Interrupt(deck);
}

void Fight::CastEscortSpell(FightingDeck& escort) {
  // Invoke reads the skill and the target from the turn, so the escort gets one just for this
  // call. It has to be cleared afterwards, since the escort's steps never advance and IsQuiet
  // would stay false.
  escort.turn = {Step::Cast, 0, escort.Front().skills.back().Id(), Standing(false).front()->id};
  Invoke(escort);
  escort.turn = {};
}

void Fight::AdvanceTurn(FightingDeck& deck, bool takesTurns) {
  switch (deck.turn.step) {
    case Step::Idle:
      return StartTurn(deck, takesTurns);
    case Step::Cast:
      return EndCast(deck);
    case Step::Approach:
      return Invoke(deck);
    case Step::Perform:
      // Clears the target and the skill before the way back. Switch takes a remaining target as a
      // sign that the character is away, and OrderSkill refuses the skill of the current turn.
      deck.turn = {};
      BeginMove(deck, Step::Return);
      return Raise(EvCode::ReturnPhase, deck.id);
    case Step::Return:
    case Step::Recover:
      deck.turn = {};
  }
}

void Fight::StartTurn(FightingDeck& deck, bool takesTurns) {
  // Comes before everything else because a fallen front can't act, and because a reserved skill
  // may belong to the line that is about to come in.
  if (const auto line = LineToSwitchTo(deck)) return Switch(deck, *line);
  // From here on an opponent stands, which ReleaseSpirits and Begin rely on when they use the
  // chosen target without a null check.
  if (!deck.Front().CanAct() || Standing(!deck.IsAlly()).empty()) return;
  if (const auto* power = PowerOf(deck.Front().spirits)) return ReleaseSpirits(deck, *power);
  if (!takesTurns && deck.reservedSkills.empty()) return;
  const auto* skill = ChooseSkill(deck);
  if (!skill) return;
  // The skill is chosen before the roll, so a player's order that misses is used up, but no cool
  // time starts.
  if (const auto missed = MissTurn(deck.Front(), random); !missed.empty()) {
    deck.turn = {Step::Recover, kPerformSeconds};
    Raise(EvCode::SkillCancel, messages::SkillCancelResponse{deck.id, deck.Front().look.index, skill->Id()});
    return ReportHits(missed);
  }
  Begin(deck, *skill);
}

FighterSkill* Fight::ChooseSkill(FightingDeck& deck) {
  auto& fighter = deck.Front();
  if (!deck.reservedSkills.empty()) {
    // The result isn't checked for null: Switch removes the orders that the new front doesn't
    // know, and OrderSkill accepts only skills of the front.
    auto* const skill = fighter.FindSkill(deck.reservedSkills.front());
    if (fighter.CanUse(*skill)) {
      deck.reservedSkills.pop_front();
      return skill;
    }
  } else {
    const float lowestHpRate = ChooseTarget(deck, false)->Front().HpRate();
    // The first usable skill in the list wins, so the order of a fighter's skills is their
    // priority. While an order is reserved this choice is skipped, and only the normal attack
    // below fills the wait.
    for (auto& skill : fighter.skills)
      if (!skill.IsNormalAttack() && fighter.CanUse(skill) && UsesByItself(deck, skill, lowestHpRate)) return &skill;
  }
  return fighter.CanUse(fighter.skills.front()) ? &fighter.skills.front() : nullptr;
}

void Fight::Begin(FightingDeck& deck, const FighterSkill& skill) {
  auto& user = deck.Front();
  const auto castTime = skill.row->max_cast_time() * ShareLeft(user, character::Parameter::CastTimeReduce);
  // A cast time of 2 seconds with a reduction of 0.25 takes 1.5 seconds. The target is
  // provisional: EndCast picks another if this one has fallen by then.
  deck.turn = {Step::Cast, castTime, skill.Id(), ChooseTarget(deck, skill.isOffensive)->id};
  if (user.look.bossType != 0 && skill.isOffensive) user.hateTarget = deck.turn.targetId;
  // An instant normal attack goes on within the same step, without an event for its cast.
  if (skill.IsNormalAttack() && castTime <= 0) return EndCast(deck);
  Raise(EvCode::SkillActivate,
        messages::SkillActivateResponse{deck.id, deck.Front().look.index, deck.turn.targetId, skill.Id(), castTime});
}

// In a duel, the opponent whose last skill is longer ago strikes first. Otherwise a player who comes home would be on
// the way again at once, and opponents who wait for that would hardly ever strike. Monsters and their stages are
// balanced without this.
bool Fight::GivesWay(const FightingDeck& deck) const {
  // The comparison is strict, so the one who has waited longest since its last skill never gives
  // way and the two can't block each other. With 5 and 3 seconds, the one with 3 gives way.
  return !deck.Front().monster && std::ranges::any_of(decks, [&deck](const FightingDeck& other) {
    const bool isBetweenThem = other.turn.targetId == deck.id || deck.turn.targetId == other.id;
    return isBetweenThem && other.IsAlly() != deck.IsAlly() && !other.Front().monster && other.turn.isWaiting &&
           other.sinceSkill > deck.sinceSkill;
  });
}

void Fight::EndCast(FightingDeck& deck) {
  const auto& skill = *deck.Front().FindSkill(deck.turn.skillId);
  const auto* target = Find(deck.turn.targetId);
  // The target may have fallen during the cast. If nobody is left to replace it, the turn ends
  // without an effect or a full cool time.
  if (!target || !target->Front().IsAlive()) target = ChooseTarget(deck, skill.isOffensive);
  if (!target) return Interrupt(deck);
  deck.turn.targetId = target->id;
  if (!skill.isMelee) return Invoke(deck);
  // The target may be running towards its own target. Wait, or the two would pass each other.
  deck.turn.isWaiting = target->turn.IsAwayFromHome() || GivesWay(deck);
  // The step remains Cast, so AdvanceTurn calls EndCast again after the wait and looks at the
  // target afresh. Opponents see isWaiting in GivesWay.
  if (deck.turn.isWaiting) {
    deck.turn.left = kMeleeWaitSeconds;
    return;
  }
  BeginMove(deck, Step::Approach);
  Raise(EvCode::SkillMove,
        messages::SkillActivateResponse{deck.id, deck.Front().look.index, target->id, skill.Id(), 0});
}

// Properties are sent before the skill, since a client's gauge never passes the server's value.
void Fight::Invoke(FightingDeck& deck) {
  auto& user = deck.Front();
  auto& skill = *user.FindSkill(deck.turn.skillId);
  const auto* aim = Find(deck.turn.targetId);
  // A target that fell during the approach isn't replaced. Interrupt cancels the skill and sends
  // the attacker home.
  if (!aim || !aim->Front().IsAlive()) return Interrupt(deck);
  if (skill.isAimed) FindCover(deck);

  std::vector<FightingDeck*> halted;
  const int32_t comboBefore = user.combo.Level();
  // Apply must run before the turn is overwritten below, since TargetsOf reads the target from it.
  messages::SkillInvokeResponse response{deck.id, user.look.index, skill.Id(), Apply(*skill.row, deck, halted)};
  skill.coolLeft = CoolTimeOf(skill, user);
  deck.sinceSkill = 0;
  deck.turn = {skill.isMelee ? Step::Perform : Step::Recover, kPerformSeconds};

  ReportChanges();
  Raise(EvCode::SkillInvoke, std::move(response));
  if (deck.actorNr != 0 && !skill.IsNormalAttack()) {
    const messages::SkillCoolResponse cool{deck.id, user.look.index, skill.Id(), skill.coolLeft, skill.coolLeft};
    Raise(EvCode::SkillCool, cool, deck.actorNr);
  }
  if (user.combo.Level() > comboBefore)
    Raise(EvCode::PassiveInvoke, messages::PassiveInvokeResponse{deck.id, user.look.index, user.combo.SkillId(), 0});
  // Interrupting only now lets clients see the hit before the cancelled turn or the fall that it
  // causes.
  for (auto* target : halted) Interrupt(*target);
}

std::vector<messages::SkillUnit> Fight::Apply(const pmaster::ActiveSkill& skill, FightingDeck& deck,
                                              std::vector<FightingDeck*>& halted) {
  std::vector<messages::SkillUnit> units;
  for (const auto* module : master::MasterCache::GetSkillModules(skill.id()))
    units.push_back(Apply(*module, deck, halted));
  return units;
}

messages::SkillUnit Fight::Apply(const pmaster::SkillModule& module, FightingDeck& deck,
                                 std::vector<FightingDeck*>& halted) {
  messages::SkillUnit unit;
  auto& hits = unit.hitEffects;
  // Each module looks for its targets anew, so one felled by an earlier module of the same skill
  // isn't hit again.
  for (auto* target : TargetsOf(module.effect_target(), module.effect_range(), deck)) {
    const int32_t before = target->Front().hp;
    const size_t firstHit = hits.size();
    ApplyModule(module, deck.Front(), *target, random, hits);
    // Healing makes this negative. It then adds nothing to the damage dealt, but still raises hate
    // below through its absolute value.
    const int32_t damage = target->Front().hasVanished ? 0 : before - target->Front().hp;
    treasure.Count(target->Front(), damage, firstHit, hits);
    deck.damageDealt += static_cast<uint64_t>(std::max(0, damage));
    deck.hate += std::abs(damage) * module.hate_floating_rate();
    if (!target->Front().IsAlive()) Drop(target->Front());
    if (LosesTurn(target->Front(), damage)) halted.push_back(target);
  }
  // Applies to all hate gathered so far, not just to this module's. Hate 100, damage 50 at a rate
  // of 2 and a correction of 0.2 give 240.
  deck.hate *= 1 + module.skill_hate_correction_value();
  return unit;
}

void Fight::ReleaseSpirits(FightingDeck& host, const pmaster::SkillModule& power) {
  host.turn.targetId = ChooseTarget(host, true)->id;
  std::vector<FightingDeck*> halted;
  auto unit = Apply(power, host, halted);
  messages::PossessionReleaseResponse response{host.id, host.Front().look.index, std::move(unit),
                                               TypesOf(std::exchange(host.Front().spirits, {}))};
  host.turn = {Step::Recover, kReleaseSeconds};
  ReportChanges();
  Raise(EvCode::PossessionRelease, std::move(response));
  for (auto* target : halted) Interrupt(*target);
}

void Fight::FindCover(FightingDeck& attacker) {
  const auto covers = [](const FightingDeck* each) { return each->Front().Has(proto::StatusAilment::Cover); };
  const auto& aim = *Find(attacker.turn.targetId);
  const auto others = Standing(aim.IsAlly());
  const auto guardian = std::ranges::find_if(others, covers);
  // A target that covers takes the hit itself. Otherwise the first standing guardian of its side
  // becomes the target, before Apply looks for it.
  if (covers(&aim) || guardian == others.end()) return;
  attacker.turn.targetId = (*guardian)->id;
  ReportHits({HitOn((*guardian)->Front(), messages::OperationType::Guard, aim.id)});
}

void Fight::Support(bool allies, uint32_t skillId) {
  constexpr int16_t kAlliesSupport = 2000, kEnemiesSupport = 3000;  // no deck has these ids
  const auto own = Standing(allies), opponents = Standing(!allies);
  if (own.empty() || opponents.empty()) return;
  const auto& skill = Existing(master::Find<pmaster::ActiveSkill>(skillId));

  auto& helper = *own.front();
  // The helper lends its stats and needs a target for TargetsOf, so its own turn is set aside. It
  // is put back before the interrupts, which must act on the real turn.
  const Turn turn = std::exchange(helper.turn, {.targetId = opponents.front()->id});
  std::vector<FightingDeck*> halted;
  auto units = Apply(skill, helper, halted);
  helper.turn = turn;
  ReportChanges();
  Raise(EvCode::SupportSkill, messages::SkillInvokeResponse{allies ? kAlliesSupport : kEnemiesSupport, 0,
                                                            static_cast<int32_t>(skillId), std::move(units)});
  for (auto* target : halted) Interrupt(*target);
}

void Fight::InvokePassives(FightingDeck& deck, PassiveSkillType moment) {
  for (auto& passive : deck.Front().passives)
    if (passive.Type() == moment) InvokePassive(deck, passive);
}

void Fight::InvokePassive(FightingDeck& deck, BattlePassive& passive) {
  const auto& skill = passive.Skill();
  const uint32_t ailments = skill.skill_module_status_ailment_group_id();
  // An empty list of targets also ends the passive below, before a chance is rolled or a use is
  // spent.
  const auto targets = TargetsOf(skill.effect_target(), skill.effect_range(), deck);
  // When another party member's line has fallen, a revival is kept for the own lines.
  if (std::ranges::all_of(targets, [ailments](auto* target) { return HasNobodyToRevive(ailments, *target); })) return;
  // The order matters: a failed roll doesn't spend a use.
  if (!Chance(random, skill.probability()) || !passive.Use()) return;
  Hits hits;
  for (auto* target : targets) {
    Modify(skill.skill_module_target_param_group_id(), target->Front(), hits);
    Inflict(ailments, target->Front(), hits);
    ReviveFallen(ailments, *target, random, hits);
  }
  Raise(EvCode::PassiveInvoke,
        messages::PassiveInvokeResponse{deck.id, deck.Front().look.index, skill.id(), passive.EquipmentId()});
  ReportHits(hits);
}

void Fight::Interrupt(FightingDeck& deck) {
  const Step step = deck.turn.step;
  // Later steps aren't cut short, since the skill has already had its effect by then.
  if (step == Step::Cast || step == Step::Approach) {
    Raise(EvCode::SkillCancel, messages::SkillCancelResponse{deck.id, deck.Front().look.index, deck.turn.skillId});
    // A monster has to gather itself before it tries again.
    if (auto& skill = *deck.Front().FindSkill(deck.turn.skillId); deck.Front().monster)
      skill.coolLeft = skill.row->max_cool_time() / 2;
    // Perform is followed by Return, so a character stopped on its way runs home. One stopped
    // while casting is still there.
    deck.turn = {step == Step::Approach ? Step::Perform : Step::Idle};
  }
  if (deck.Front().IsAlive()) return;
  // Every fighter of the side notes the fall, including those in reserve.
  for (auto& friendly : decks) {
    if (friendly.IsAlly() != deck.IsAlly()) continue;
    for (auto& fighter : friendly.fighters) fighter.deeds.Note(Deeds::Condition::DeathCount);
  }
  deck.reservedSkills.clear();
  // The next line starts where this one fell, and has to run back from there.
  const bool isAway = deck.turn.step == Step::Perform;
  // The deck's own id as target only marks that the next line starts away from home. Switch and
  // Revive read it that way.
  deck.turn = {Step::Idle, kFallSeconds, 0, isAway ? deck.id : int16_t{0}};
}

void Fight::Switch(FightingDeck& deck, size_t line) {
  const bool mustReturn = deck.turn.targetId != 0;
  // What helps the leaving character waits for its return.
  std::erase_if(deck.Front().modifiers, [](const StatModifier& modifier) { return modifier.rate < 0; });
  std::erase_if(deck.Front().ailments, [](const FighterAilment& ailment) {
    const auto kind = ailment.Kind();  // a taunt is the character's own, though it counts as bad
    return kind != proto::StatusAilment::Provocation && battle::Dichotomy(kind) == battle::AilmentDichotomy::Bad;
  });
  // After an ordered switch the list holds at most orders meant for the new line. For any other
  // switch, such as after a fall, they are cancelled while the leaving character is still the
  // front, because the event names its index.
  if (deck.reservedSwitch != line) CancelOrders(deck);
  deck.reservedSwitch.reset();
  deck.front = line;
  // ChooseSkill relies on every reserved skill being one of the front's.
  std::erase_if(deck.reservedSkills, [&deck](int32_t id) { return !deck.Front().FindSkill(id); });
  deck.turn = {mustReturn ? Step::Perform : Step::Recover, kSwitchSeconds};
  ReportChanges();
  Raise(EvCode::Switch, messages::SwitchResponse{deck.id, deck.Front().look.index, {}});
  InvokePassives(deck, PassiveSkillType::Stage);
  InvokePassives(deck, PassiveSkillType::Switch);
}

// The player's client accepts no new orders until these are cancelled.
void Fight::CancelOrders(FightingDeck& deck) {
  for (const int32_t skillId : std::exchange(deck.reservedSkills, {}))
    Raise(EvCode::SkillCancel, messages::SkillCancelResponse{deck.id, deck.Front().look.index, skillId});
}

std::vector<FightingDeck*> Fight::Standing(bool allies) {
  std::vector<FightingDeck*> standing;
  for (auto& deck : decks) {
    // A deck whose front has fallen is no target until its next line has stepped in.
    if (deck.IsAlly() == allies && deck.hasJoined && deck.Front().IsAlive()) standing.push_back(&deck);
  }
  return standing;
}

FightingDeck* Fight::ChooseTarget(const FightingDeck& deck, bool isOffensive) {
  // An attack looks among the other side and help among the deck's own. The result may be null,
  // which EndCast checks.
  return TargetAmong(Standing(deck.IsAlly() != isOffensive), deck, isOffensive, random);
}

std::vector<FightingDeck*> Fight::TargetsOf(uint32_t effectTarget, uint32_t effectRange, FightingDeck& deck) {
  using master::EffectRange;
  using master::EffectTarget;
  const auto whom = static_cast<EffectTarget>(effectTarget);
  if (whom == EffectTarget::Self) return {&deck};
  const bool isOffensive = whom == EffectTarget::Enemy || whom == EffectTarget::EnemyDeckAll;
  auto targets = Standing(deck.IsAlly() != isOffensive);
  const auto range = static_cast<EffectRange>(effectRange);
  if (range == EffectRange::All || range == EffectRange::AllEach1) return targets;
  // The helpful part of an attack affects its user.
  if (!isOffensive && std::ranges::find(targets, deck.turn.targetId, &FightingDeck::id) == targets.end())
    return {&deck};
  // If the target of an attack has fallen since, the list is empty and the rest of the skill hits
  // nobody else.
  std::erase_if(targets, [&deck](auto* target) { return target->id != deck.turn.targetId; });
  return targets;
}

void Fight::Drop(Fighter& fallen) {
  // Callers must call this just once for each fall, since nothing here remembers what has been
  // dropped.
  if (!fallen.monster || fallen.hasVanished) return;
  droppedCoins += fallen.monster->dodo();
  messages::DropRewardResponse drop{fallen.look.id, {}};
  for (const auto* row : master::WaveMaster::FindWaveMonsterRewards(fallen.dropTableId)) {
    // Each reward is rolled for itself, so one monster can drop several or none. With a
    // probability of 0.25, rolls above 0.25 give nothing.
    if (random.Range(0.f, 1.f) > row->probability()) continue;
    droppedRewardGroups.push_back(row->reward_group_id());
    drop.boxColors.push_back(static_cast<uint8_t>(row->box_color()));
  }
  if (!drop.boxColors.empty()) Raise(EvCode::DropReward, std::move(drop));
}

void Fight::ReportChanges() {
  if (!listener.raise) return;
  std::vector<realtime::ByteChanges> maps;
  for (auto& deck : decks) {
    // The changes aren't taken yet, so they stay with the fighter for the first report after it
    // joins.
    if (!deck.hasJoined) continue;  // the clients are still loading it
    for (auto& fighter : deck.fighters) {
      if (auto changes = fighter.TakeStackChanges(); !changes.empty())
        Raise(EvCode::CharacterAccumPropertyChanged, std::move(changes));
      if (auto changes = fighter.TakeChanges(); !changes.empty()) maps.push_back(std::move(changes));
    }
  }
  if (maps.size() == 1) Raise(EvCode::CharacterPropertyChanged, maps.front());
  if (maps.size() > 1) Raise(EvCode::CharacterPropertyChangedArray, maps);
  for (auto& deck : decks) {
    for (auto& fighter : deck.fighters) ReportSeal(deck, fighter);
  }
}

// Clients also drop sealed skills from their reserve list.
void Fight::ReportSeal(FightingDeck& deck, Fighter& fighter) {
  const bool isSealed = fighter.Has(proto::StatusAilment::Seal);
  // Only a beginning or an ending seal is sent, and only to a deck with an actor.
  if (std::exchange(fighter.isSealShown, isSealed) == isSealed || deck.actorNr == 0) return;
  if (isSealed) deck.reservedSkills.clear();
  Raise(EvCode::SkillSeal, messages::SkillSealResponse{deck.id, fighter.look.index, fighter.SealedSlots(), 0, 0});
}

// Sent once a second; clients count down in between.
void Fight::ReportBreaks(float seconds) {
  sinceBreakReport += seconds;
  if (sinceBreakReport < 1) return;
  // The rest is dropped, not carried over: with steps of 0.3 seconds a report goes out every 1.2
  // seconds.
  sinceBreakReport = 0;
  messages::BreakRecoveryTimeResponse broken;
  for (const auto& deck : decks) {
    const auto& look = deck.Front().look;
    if (deck.Front().breakGauge.IsBroken())
      broken.breakRecoveryTimeInfos.push_back(
          {look.id, look.index, deck.Front().breakGauge.ToInfo().currentRecoveryTime});
  }
  if (!broken.breakRecoveryTimeInfos.empty()) Raise(EvCode::BreakRecoveryTimeSync, std::move(broken));
}

void Fight::ReportHits(const Hits& hits) {
  // Runs even without hits, so callers can rely on this to send changed properties.
  ReportChanges();
  for (const auto& hit : hits) Raise(EvCode::HitEffect, hit);
}

// A second order for a reserved skill cancels it.
SkillInputResult Fight::OrderSkill(FightingDeck& deck, uint8_t index, int32_t skillId) {
  deck.sinceOrder = 0;
  auto& fighter = deck.Front();
  // An order for a character that is no longer the front fails here, for example one sent just
  // before a switch.
  const auto* skill = fighter.look.index == index ? fighter.FindSkill(skillId) : nullptr;
  if (!skill || !fighter.CanAct() || deck.reservedSwitch) return SkillInputResult::Failed;
  if (!skill->IsNormalAttack() && fighter.Has(proto::StatusAilment::Seal)) return SkillInputResult::Failed;
  // Comes before the check of the cool time, so that a reserved skill can always be taken back.
  if (std::erase(deck.reservedSkills, skillId) > 0) return SkillInputResult::Canceled;
  if (skill->coolLeft > 0 || deck.turn.skillId == skillId) return SkillInputResult::Failed;
  if (Standing(!deck.IsAlly()).empty())
    return SkillInputResult::Failed;  // the wave is won; the client shows no message
  deck.reservedSkills.push_back(skillId);
  const bool isNext = deck.turn.step == Step::Idle && deck.reservedSkills.size() == 1;
  return isNext ? SkillInputResult::Succeeded : SkillInputResult::Reserved;
}

SkillInputResult Fight::OrderSwitch(FightingDeck& deck, uint8_t index, int32_t skillId) {
  deck.sinceOrder = 0;
  const auto line = deck.FindLine(index);
  if (!line || line == deck.front || deck.reservedSwitch || !deck.fighters[*line].IsAlive())
    return SkillInputResult::Failed;
  deck.reservedSwitch = line;
  // Orders for the leaving character end here. A skill of the new line may take their place and is
  // used after the switch.
  deck.reservedSkills.clear();
  if (deck.fighters[*line].FindSkill(skillId)) deck.reservedSkills.push_back(skillId);
  return deck.turn.step == Step::Idle ? SkillInputResult::Succeeded : SkillInputResult::Reserved;
}

bool Fight::DrinkPotion(FightingDeck& deck) {
  auto* const potion = PotionToDrink(deck);
  auto& fighter = deck.Front();
  // All of this is checked before takePotion, so a refused order costs no potion.
  if (!potion || deck.potionCoolLeft > 0 || !fighter.CanAct() || fighter.HpRate() >= 1) return false;
  if (deck.playerId != 0 && !listener.takePotion(deck.playerId, potion->id)) {
    potion->num = 0;
    return false;
  }
  --potion->num;
  deck.potionCoolLeft = master::MasterUtil::GetConstantValue<float>("potion_cool_time");
  // A value of 0.3 with a boost of 0.5 heals 45 percent of the max HP, or 450 of 1000.
  const float share = master::Find<pmaster::Item>(potion->id)->value() *
                      static_cast<float>(1 + fighter.stats.Get(character::Parameter::PotionRateBoost));
  const int32_t healed = fighter.AddHp(static_cast<int32_t>(static_cast<float>(fighter.MaxHp()) * share));
  ReportChanges();
  Raise(EvCode::PotionInvoke,
        messages::PotionInvokeResponse{
            deck.id, potion->id, deck.potionCoolLeft, {HitOn(fighter, messages::OperationType::HealHp, healed)}});
  return true;
}

void Fight::BeginMove(FightingDeck& deck, Turn::Step step) {
  const auto hasPlayers = [this](bool allies) {
    return std::ranges::any_of(decks,
                               [allies](const auto& each) { return each.IsAlly() == allies && !each.Front().monster; });
  };
  const bool isBetweenPlayers = hasPlayers(true) && hasPlayers(false);
  deck.turn.step = step;
  deck.turn.left = !isBetweenPlayers ? kMoveTimeout : step == Step::Approach ? kUsualApproach : kUsualReturn;
  // Between players the move counts as shown from the start, so EndStep leaves its duration alone.
  deck.turn.isShown = isBetweenPlayers;
}

void Fight::EndStep(int16_t id, Turn::Step step) {
  auto* const deck = Find(id);
  // Ignores unknown decks, reports for a step that is already over and a second report for the
  // same move.
  if (!deck || deck->turn.step != step || std::exchange(deck->turn.isShown, true)) return;
  const float shortest = step == Step::Approach ? kShortestApproach : kShortestReturn;
  // Cuts the timeout down to the shortest duration, counted from the start of the move. An
  // approach reported after 0.1 seconds has 0.9 left, which becomes 0.15, so it ends at 0.25.
  // Reported after 0.5 seconds, it ends at once.
  deck->turn.left = std::max(deck->turn.left - (kMoveTimeout - shortest), 0.f);
}

void Fight::Revive(FightingDeck& deck) {
  Hits hits;
  for (auto* revived : {&deck, Find(kEscortId)}) {
    if (!revived) continue;
    for (auto& fighter : revived->fighters) {
      for (auto& skill : fighter.skills) skill.coolLeft = 0;
      hits.push_back(HitOn(fighter, messages::OperationType::Revive, fighter.AddHp(fighter.MaxHp())));
    }
  }
  // A target that is still set means the character fell away from home, so it runs back after
  // getting up.
  deck.turn = {deck.turn.targetId != 0 ? Step::Perform : Step::Recover, kFallSeconds};
  ReportHits(hits);
}

void Fight::EndAilments(FightingDeck& deck) {
  Hits hits;
  // The list is emptied first, so that ReportHits sends the properties without these ailments.
  for (const auto& ailment : std::exchange(deck.Front().ailments, {}))
    hits.push_back(HitOn(deck.Front(), messages::OperationType::Cure, ailment.Kind()));
  ReportHits(hits);
}

void Fight::SetHp(FightingDeck& deck, int32_t hp) {
  auto& front = deck.Front();
  if (hp == front.hp) return;
  const bool wasAlive = front.IsAlive();
  front.AddHp(hp - front.hp);
  // Only a fall caused by this call drops rewards and ends the turn. A front that was already down
  // would otherwise do both twice.
  if (wasAlive && !front.IsAlive()) {
    Drop(front);
    Interrupt(deck);
  }
  ReportChanges();
}

void Fight::KnockOut(bool allies) {
  Hits hits;
  for (auto& deck : decks) {
    if (deck.IsAlly() != allies || !deck.hasJoined) continue;
    // The lines in reserve fall too, or the next one would step in after the first.
    for (auto& fighter : deck.fighters) {
      if (!fighter.IsAlive()) continue;
      hits.push_back(HitOn(fighter, messages::OperationType::DamageHp, fighter.AddHp(-fighter.hp)));
      Drop(fighter);
    }
    Interrupt(deck);
  }
  ReportHits(hits);
}

}  // namespace world
