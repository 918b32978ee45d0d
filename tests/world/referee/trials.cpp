#include "world/referee/trials.h"

#include <algorithm>
#include <set>

#include "app/clock/app_date_time.h"
#include "app/singleton.h"
#include "app/stored_data/stored_context.h"
#include "features/character/decks/rules/deck_repository.h"
#include "features/character/decks/rules/editors/main_deck_editor.h"
#include "features/goals/missions/rules/mission_lists.h"
#include "features/items/equipment/rules/owned_repositories.h"
#include "master/look_up.h"
#include "master/master_cache.h"
#include "master/queries/skill_types.h"
#include "master/queries/stages.h"
#include "pmaster/dungeon.pb.h"
#include "pmaster/monster.pb.h"
#include "pmaster/skill.pb.h"
#include "pmaster/stage.pb.h"
#include "proto/account.pb.h"
#include "proto/enum_battle.pb.h"
#include "support/sample_ids.h"
#include "world/belongings.h"
#include "world/people.h"
#include "world/referee/raids.h"
#include "world/referee/roster.h"
#include "world/referee/settlement.h"
#include "world/stage_tries.h"

namespace world {
namespace {

constexpr uint32_t kBattleStage = 1;
constexpr int kPotions = 5;

std::vector<uint32_t> WavesOf(const auto& rounds) {
  std::vector<uint32_t> waves;
  for (const auto* round : rounds) waves.push_back(round->wave_id());
  return waves;
}

bool IsWon(const Fight& fight) { return fight.IsDefeated(false) && fight.IsLastWave(); }

// A skill's effect on one enemy, as a multiple of a normal attack's.
struct Strength {
  double damage = 0, guardWear = 0;
};

Strength StrengthOf(const FighterSkill& skill, const Fighter& enemy) {
  constexpr auto kFirstElement = static_cast<uint32_t>(character::Parameter::FireResist) - 1;
  Strength strength;
  for (const auto* module : master::MasterCache::GetSkillModules(skill.row->id())) {
    if (module->atk_type() == 0) continue;
    const double blows = std::max(module->atk_times(), 1u);
    const auto element = static_cast<character::Parameter>(kFirstElement + module->atk_attr_id());
    const double resistance = module->atk_attr_id() == 0 ? 0 : enemy.stats.Get(element);
    strength.damage += blows * module->power_corr_value() * (1 - resistance);
    strength.guardWear += blows * std::max(module->break_damage_skill_rate(), 1.f);
  }
  return strength;
}

bool IsHealing(const FighterSkill& skill) { return skill.heals && !skill.isOffensive; }

// Hard blows stop the casts of some monsters, a broken guard those of others, and a few can only be endured.
bool IsStoppedByBlows(const Fighter& fighter) { return fighter.monster && fighter.monster->stagger_damage_rate() < 1; }
bool CanBeStopped(const Fighter& fighter) { return IsStoppedByBlows(fighter) || fighter.breakGauge.Holds(); }

// Plays one deck in semi-auto mode, as somebody does whose eyes and thumbs need a moment.
class Player {
 public:
  Player(Fight& fight, int16_t deckId, Style style) : fight(fight), deckId(deckId), style(style) {}

  void Watch() {
    constexpr float kReaction = 0.4f, kLazyPause = 15;
    auto& deck = *fight.Find(deckId);
    if (style == Style::Auto || !deck.Front().IsAlive() || fight.elapsed < nextLook) return;
    nextLook = fight.elapsed + (style == Style::Lazy ? kLazyPause : kReaction);
    if (style == Style::Lazy) return Use(deck, BestSkill(deck.Front(), FirstEnemy()));

    const auto* caster = FindCaster();
    deck.enemyTarget = caster ? caster->id : GuardToWear();
    if (deck.Front().HpRate() < (caster ? kSafeHealth : 0.5f)) fight.DrinkPotion(deck);
    if (!deck.reservedSkills.empty() || deck.reservedSwitch) return;
    if (const auto line = LineToBring(deck)) return Bring(deck, *line, nullptr);
    if (caster && Answer(deck, caster->Front())) return;
    Use(deck, ChooseSkill(deck));
  }

 private:
  static constexpr float kLongCast = 3;       // seconds; a cast that one can see, and answer
  static constexpr float kSafeHealth = 0.9f;  // before a blow that can't be stopped

  void Use(FightingDeck& deck, const FighterSkill* skill) {
    if (skill) fight.OrderSkill(deck, deck.Front().look.index, skill->Id());
  }

  void Bring(FightingDeck& deck, size_t line, const FighterSkill* skill) {
    fight.OrderSwitch(deck, deck.fighters[line].look.index, skill ? skill->Id() : 0);
  }

  const Fighter& FirstEnemy() const {
    return std::ranges::find_if(fight.decks, [](const auto& deck) { return !deck.IsAlly(); })->Front();
  }

  // The one that is most likely to stop the enemy's casts.
  static const FighterSkill* BestSkill(const Fighter& fighter, const Fighter& enemy) {
    const auto measure = IsStoppedByBlows(enemy) ? &Strength::damage : &Strength::guardWear;
    const FighterSkill* best = nullptr;
    for (const auto& skill : fighter.skills)
      if (!skill.IsNormalAttack() && fighter.CanUse(skill) && skill.isOffensive &&
          (!best || StrengthOf(skill, enemy).*measure > StrengthOf(*best, enemy).*measure))
        best = &skill;
    return best;
  }

  // Stops a long cast with the front's best skill, or with that of a line that comes in for it.
  bool Answer(FightingDeck& deck, const Fighter& caster) {
    if (!CanBeStopped(caster)) return false;
    if (const auto* skill = BestSkill(deck.Front(), caster)) {
      Use(deck, skill);
      return true;
    }
    for (size_t line = 0; line < deck.fighters.size(); ++line) {
      const auto* skill = deck.fighters[line].IsAlive() ? BestSkill(deck.fighters[line], caster) : nullptr;
      if (line == deck.front || !skill) continue;
      Bring(deck, line, skill);
      return true;
    }
    return false;
  }

  static bool IsLong(const FighterSkill& skill) { return skill.isOffensive && skill.row->max_cast_time() >= kLongCast; }

  const FightingDeck* FindCaster() const {
    for (const auto& deck : fight.decks) {
      if (deck.IsAlly() || !deck.IsAlive() || deck.turn.step != Turn::Step::Cast) continue;
      const auto& skills = deck.Front().skills;
      const auto skill = std::ranges::find(skills, deck.turn.skillId, &FighterSkill::Id);
      if (skill != skills.end() && IsLong(*skill)) return &deck;
    }
    return nullptr;
  }

  // A guard that has to break during a cast is worn down before it. 0: none.
  int16_t GuardToWear() const {
    constexpr float kAlmostBroken = 0.4f;
    for (const auto& deck : fight.decks) {
      if (deck.IsAlly() || !deck.IsAlive() || IsStoppedByBlows(deck.Front())) continue;
      const auto guard = deck.Front().breakGauge.ToInfo();
      if (static_cast<float>(guard.currentBreakPoint) > kAlmostBroken * static_cast<float>(guard.maxBreakPoint))
        return deck.id;
    }
    return 0;
  }

  // When the front is about to fall.
  static std::optional<size_t> LineToBring(const FightingDeck& deck) {
    size_t best = deck.front;
    for (size_t line = 0; line < deck.fighters.size(); ++line)
      if (line != deck.front && (best == deck.front || deck.fighters[line].HpRate() > deck.fighters[best].HpRate()))
        best = line;
    const auto& front = deck.Front();
    const float health = deck.fighters[best].HpRate();
    const bool isLeaving =
        (front.Has(proto::StatusAilment::Fate) && health > 0) || (front.HpRate() <= 0.25f && health > 0.5f);
    return best != deck.front && isLeaving ? std::optional(best) : std::nullopt;
  }

  bool IsNeeded(const FighterSkill& skill) const {
    constexpr float kHurt = 0.7f;
    return !IsHealing(skill) || std::ranges::any_of(fight.decks, [](const FightingDeck& deck) {
      return deck.IsAlly() && !deck.IsEscort() && deck.Front().IsAlive() && deck.Front().HpRate() < kHurt;
    });
  }

  // The skill that answers the next long cast, if it wouldn't be ready again by then.
  const FighterSkill* SkillToKeep(const Fighter& front) const {
    for (const auto& deck : fight.decks) {
      if (deck.IsAlly() || !deck.IsAlive() || !CanBeStopped(deck.Front())) continue;
      const auto* best = BestSkill(front, deck.Front());
      for (const auto& skill : deck.Front().skills)
        if (best && IsLong(skill) && skill.coolLeft < best->row->max_cool_time()) return best;
    }
    return nullptr;
  }

  const FighterSkill* ChooseSkill(const FightingDeck& deck) const {
    const auto* kept = SkillToKeep(deck.Front());
    for (const auto& skill : deck.Front().skills)
      if (!skill.IsNormalAttack() && deck.Front().CanUse(skill) && &skill != kept && IsNeeded(skill)) return &skill;
    return nullptr;
  }

  Fight& fight;
  int16_t deckId;
  Style style;
  float nextLook = 0;
};

// Clients report the end of a run to an enemy after about 0.3 s. Without them, the referee waits for its timeout.
void EndRuns(Fight& fight) {
  constexpr float kTimeoutLeft = 0.7f;
  for (const auto& deck : fight.decks)
    if (deck.turn.step == Turn::Step::Approach && deck.turn.left <= kTimeoutLeft)
      fight.EndStep(deck.id, Turn::Step::Approach);
}

// Does the same as RaidBattle. `followed`: the players' damage before the last blows.
void LetNeighboursHit(Fight& fight, int16_t members, uint64_t& followed) {
  auto& boss = *std::ranges::find_if(fight.decks, [](const auto& deck) { return !deck.IsAlly(); });
  uint64_t dealt = 0;
  for (int16_t id = 1; id <= members; ++id) dealt += fight.Find(id)->damageDealt;
  const auto blows = static_cast<int32_t>(dealt - std::exchange(followed, dealt)) * kHelpOfNeighbours / members;
  if (boss.IsAlive()) fight.SetHp(boss, std::max(1, boss.Front().hp - blows));
}

// The line that a player brings who keeps the party alive.
size_t HealingLine(const FightingDeck& deck) {
  for (size_t line = 0; line < deck.fighters.size(); ++line)
    if (std::ranges::any_of(deck.fighters[line].skills, IsHealing)) return line;
  return deck.front;
}

}  // namespace

std::vector<const pmaster::Stage*> StoryInOrder() {
  std::vector<const pmaster::Stage*> stages;
  for (const auto* stage : master::StageMaster::FindAll())
    if (stage->quest_id() != 0) stages.push_back(stage);
  std::ranges::sort(stages, {}, &pmaster::Stage::id);
  return stages;
}

int16_t PartyOf(const pmaster::Stage& stage) { return static_cast<int16_t>(master::RecommendedPlayers(stage)); }

std::vector<Recommendation> Recommendations(std::string_view idsBegin) {
  std::vector<Recommendation> all;
  std::set<std::tuple<int16_t, uint32_t, std::vector<uint32_t>>> known;
  const auto add = [&](const pmaster::Stage& stage, uint32_t power, const std::vector<uint32_t>& waves) {
    if (!waves.empty() && known.emplace(PartyOf(stage), power, waves).second) all.push_back({&stage, power, waves});
  };
  for (const auto* stage : master::StageMaster::FindAll()) {
    if (stage->type() != kBattleStage || stage->power() == 0 || stage->quest_id() != 0) continue;
    if (!std::to_string(stage->id()).starts_with(idsBegin)) continue;
    const auto risks = master::AllWith<&pmaster::RiskDungeon::area_id>(stage->area_id());
    for (const auto* risk : risks)
      add(*stage, risk->power(), WavesOf(master::AllWith<&pmaster::StageSequence::id>(risk->stage_sequence_id())));
    if (risks.empty()) add(*stage, stage->power(), WavesOf(master::StageSequences(*stage)));
  }
  return all;
}

FightingDeck TrainedTeam(proto::StoredData player, double share) {
  const auto part = [share](uint32_t level) { return std::max(1u, static_cast<uint32_t>(level * share)); };
  for (auto& [id, job] : *player.mutable_job()->mutable_list()) job.set_level(part(job.level()));
  for (auto& [id, piece] : *player.mutable_equipment()->mutable_list()) {
    piece.set_level(part(piece.level()));
    piece.set_enhancement(static_cast<uint32_t>(piece.enhancement() * share));
  }
  auto team = PlayerDeck(player, 1);
  team.potions = {{sample::kSmallPotion, kPotions}};
  return team;
}

FightingDeck TeamOfPower(const proto::StoredData& player, uint32_t power) {
  constexpr int kSteps = 64;
  int low = 0, high = kSteps;
  while (low < high) {
    const int middle = (low + high) / 2;
    const bool isEnough = TrainedTeam(player, static_cast<double>(middle) / kSteps).power >= power;
    (isEnough ? high : low) = isEnough ? middle : middle + 1;
  }
  auto team = TrainedTeam(player, static_cast<double>(low) / kSteps);
  using character::Parameter;
  const double change = static_cast<double>(power) / team.power - 1;
  for (auto& fighter : team.fighters)
    for (auto kind = Parameter::Hp; kind <= Parameter::Agility; kind = Parameter(uint32_t(kind) + 1))
      Raise(fighter, kind, fighter.stats.Get(kind) * change);
  team.power = power;
  return team;
}

Trial FightOut(Fight& fight, const FightingDeck& team, Style style, int16_t members) {
  constexpr int16_t kHealers = 2;  // in a whole party
  uint64_t followed = 0;
  std::vector<Player> players;
  for (int16_t id = 1; id <= members; ++id) {
    auto& deck = fight.decks.emplace_back(team);
    deck.id = id;
    deck.actorNr = style == Style::Auto ? 0 : id;
    deck.autoMode = style == Style::Auto ? messages::AutoMode::FullAutoSwitchOn : messages::AutoMode::SemiAuto;
    if (style == Style::Skilled && members > 2 && id <= kHealers) deck.front = HealingLine(deck);
    players.emplace_back(fight, id, style);
  }
  while (!IsWon(fight) && !fight.IsDefeated(true) && !fight.IsTimeUp()) {
    if (fight.IsDefeated(false)) fight.NextWave();
    for (auto& player : players) player.Watch();
    EndRuns(fight);
    fight.Advance(0.1f);
    if (IsPublicRaid(fight.stage)) LetNeighboursHit(fight, members, followed);
  }
  Trial trial{.isWon = IsWon(fight), .seconds = fight.elapsed};
  for (int16_t id = 1; id <= members; ++id)
    for (const auto& potion : fight.Find(id)->potions) trial.potions += kPotions - potion.num;
  return trial;
}

ClientOf::ClientOf(const proto::StoredData& player, int64_t now) : time(app::AppDateTime::FromUnixTime(now)) {
  app::StoredContext::Instance() = ToStoredContext(player);
}

ClientOf::~ClientOf() { app::StoredContext::Instance() = app::StoredContext(); }

BalanceTest::~BalanceTest() { app::Hanger::ResetProcessState(); }

uint64_t BalanceTest::AddNewcomer(uint32_t jobId) {
  const std::string name = "new" + std::to_string(accounts.size());
  const uint64_t id = database.OpenAccount(name);
  database.CreateNewPlayer(id);
  accounts[id] = name;
  LogIn(id);
  Send(id, "/player/definitive/registration", "nickname=" + name + "&job_id=" + std::to_string(jobId));
  DrawCompanions(id);
  return id;
}

double BalanceTest::MeanPower(const std::vector<uint64_t>& of) {
  double sum = 0;
  for (const uint64_t id : of) sum += TrainedTeam(Data(id), 1).power;
  return sum / static_cast<double>(of.size());
}

void BalanceTest::DrawCompanions(uint64_t player) {
  Send(player, "/gacha/purchase", "id=9999&mode=2&count=10");
  Recommend(player);
}

void BalanceTest::LogIn(uint64_t player) {
  proto::AccountAuthorize session;
  session.ParseFromString(Send(player, "/account/authorize", "uuid=" + accounts[player]));
  sessions[player] = session.token();
}

std::string BalanceTest::Send(uint64_t player, const std::string& path, const std::string& form) {
  const auto answer = api.Answer(
      {.method = "POST", .path = path, .headers = {{"X-Kelpa-App-Session", sessions[player]}}, .body = form}, now);
  EXPECT_EQ(answer.status, 200) << path << " " << form;
  return answer.body;
}

void BalanceTest::Recommend(uint64_t player) {
  app::StoredContext stored;
  stored.Merge(app::StoredContext::Delta(std::make_shared<const proto::StoredData>(Data(player))));
  const items::LightweightEquipmentRepository owned(stored);
  const character::DeckRepository decks(stored, owned);
  if (const auto deck = character::MainDeckEditor(decks).Recommend({}).record)
    (*Data(player).mutable_job_deck()->mutable_list())[deck->id()] = *deck;
}

void BalanceTest::Clear(uint64_t player, const pmaster::Stage& stage) {
  if (stage.type() != kBattleStage) {
    Send(player, "/battle/scenario/clear", "stage_id=" + std::to_string(stage.id()));
    return;
  }
  Settle(player, Fight(stage, 1));
}

void BalanceTest::Settle(uint64_t player, const Fight& won) {
  api.Edit(player, now, [&](Request& request) { SettleBattle(request, won, true); });
  Recommend(player);
}

void BalanceTest::Grow(uint64_t player, const pmaster::Stage& cleared) {
  constexpr uint32_t kEndOfFirstChapter = 112004, kFirstDraw = 9999, kCoinsOfMissions = 10'000;
  if (cleared.id() == kEndOfFirstChapter) {
    // The first play's draw is as good as a later one, and always open.
    api.Edit(player, now, [&](Request& request) {
      request.Data().mutable_gacha_history()->mutable_list()->erase(kFirstDraw);
      Grant(request, proto::RewardItemCategory::Dodo, kCoinsOfMissions);
    });
    DrawCompanions(player);
  }
  if (cleared.id() >= kEndOfFirstChapter && cleared.type() == kBattleStage) VisitBlacksmith(player);
}

void BalanceTest::VisitBlacksmith(uint64_t player) {
  const auto use = [&](const std::string& path, uint64_t weapon, uint32_t item, uint32_t quantity) {
    Send(player, path,
         "equipment_id=" + std::to_string(weapon) + "&item_id=" + std::to_string(item) +
             "&item_quantity=" + std::to_string(quantity) + "&stop_flag=0&loop_flag=0");
  };
  const auto& deck = Data(player).job_deck().list().begin()->second;
  const uint64_t weapons[] = {deck.line1_main_front(), deck.line2_main_front(), deck.line3_main_front()};
  const uint32_t whetstones = Data(player).item().list().at(sample::kWhetstone).quantity() / std::size(weapons);
  for (const uint64_t weapon : weapons)
    if (whetstones > 0) use("/equipment/forge", weapon, sample::kWhetstone, whetstones);
  const uint32_t enhancement = Data(player).equipment().list().at(weapons[0]).enhancement();
  use("/equipment/enhance", weapons[0], sample::kPearl, std::max(enhancement, 1u));
}

void BalanceTest::ReceiveMainMissions(uint64_t player) {
  std::vector<uint32_t> complete;
  uint32_t group = 0;
  bool isWhole = true;
  {
    const ClientOf client(Data(player), now);
    for (const auto& mission : goals::BuildMissionList(goals::MissionType::Important)) {
      group = mission->GetGroupId();
      isWhole &= mission->IsComplete() || mission->GetStatus() == goals::MissionStatus::Received;
      if (mission->IsComplete()) complete.push_back(mission->GetMasterID());
    }
  }
  for (const uint32_t id : complete) Send(player, "/mission/important/complete", "mission_id=" + std::to_string(id));
  if (group == 0 || !isWhole) return;
  Send(player, "/mission/important/reward", "mission_group_id=" + std::to_string(group));
  ReceiveMainMissions(player);
}

std::set<uint32_t> BalanceTest::PlayableStages(uint64_t player) {
  std::set<uint32_t> playable;
  const uint32_t power = TrainedTeam(Data(player), 1).power;
  api.Edit(player, now, [&](Request& request) {
    for (const auto* stage : master::StageMaster::FindAll()) {
      if (stage->type() == kBattleStage && stage->power() <= power && HasReached(request, *stage) &&
          HasTry(request, *stage))
        playable.insert(stage->id());
    }
  });
  return playable;
}

}  // namespace world
