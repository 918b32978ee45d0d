/*
 * Builds stats and power for whole decks, single deck lines, jobs, pieces and single bonus
 * sources. Base values and passive skills are gathered into ParameterInputs, from which the
 * constructor of ParameterEntity works out the result. Decks go through OwnDeck or
 * BattlePlayerDeck, which both offer what TotalOf needs: a calculator and InputsOf for a line.
 * Jobs and pieces with their skills go through EntityOf, and previews do so with an empty base.
 * CreateByTotal also reads and refreshes the total shared in ParameterCache.
 */
#include "features/character/stats/rules/parameter_factory.h"

#include "app/stored_data/job_deck_queries.h"
#include "app/stored_data/player_queries.h"
#include "engine/errors.h"
#include "engine/log.h"
#include "features/character/skills/rules/passive_skill_filters.h"
#include "features/character/stats/rules/battle_lines.h"
#include "features/character/stats/rules/deck_calculator.h"
#include "features/character/stats/rules/job_parameter.h"
#include "features/character/stats/rules/parameter_cache.h"
#include "features/character/stats/rules/passive_skills/account_passive_skills.h"
#include "features/character/stats/rules/passive_skills/additional_parameter.h"
#include "features/character/stats/rules/passive_skills/equipment_passive_skills.h"
#include "net/cache_latest_api_result.h"
#include "proto/battle_player.pb.h"
#include "proto/battle_result.pb.h"
#include "proto/guild_contents.pb.h"

namespace character {
namespace {

using app::StoredContext;

// The path for anything that isn't a deck line. All skills go in as main skills, and the entity's
// index stays kNoLine.
ParameterEntity EntityOf(const ParameterSet& base, const PassiveSkillTable& skills,
                         const PassiveSkillFilter& filter = {}) {
  ParameterInputs inputs;
  inputs.base = base;
  inputs.main = PassiveSkillAdditionalParameter::CalcByTable(skills, filter);
  return ParameterEntity(inputs);
}

// With a base of 0, a rate of 0.05 on Hp yields 0 * 1.05 = 0.
ParameterEntity Preview(const PassiveSkillTable& skills) { return EntityOf({}, skills); }

const puser::Job& OwnedJob(const StoredContext& stored, uint32_t jobId) {
  const auto job = app::FindRecord(stored.Get<proto::StoredJob>(), jobId);
  if (!job) throw engine::ArgumentOutOfRange("jobId");
  return *job;
}

// A missing player becomes job id 0 and goes through the same lookup, so it ends in the same
// exception unless a job 0 is stored.
const puser::Job& PlayedJob(const StoredContext& stored) {
  const auto player = stored.Get<puser::Player>();
  return OwnedJob(stored, player ? player->job_id() : 0);
}

// The player's own deck: its passive skills follow from the stored data.
class OwnDeck {
 public:
  // Two jobs matter here: the calculator gets the deck's job and level, while stylish skills use
  // the level of the played job. Both must be owned, or OwnedJob throws. The object keeps a
  // reference to the stored runes, so it must not outlive the stored data. The facility list is
  // only read here, to build the account skills.
  OwnDeck(const StoredContext& stored, const puser::JobDeck& deck, const proto::GuildFacilityList* guildFacilities,
          bool isIncludeAll, std::function<PassiveSkillTable(size_t line)> moreSkills = {})
      : calculator(stored, deck.job_id(), OwnedJob(stored, deck.job_id()).level(), Resolve(stored, deck), isIncludeAll),
        runes(stored.Get<proto::StoredRune>()),
        stylishJobLevel(PlayedJob(stored).level()),
        accountSkills(CreateAccountPassiveSkillTable(stored, guildFacilities ? guildFacilities : LatestFacilities())),
        moreSkills(std::move(moreSkills)) {}

  // Account skills are the starting value of every line's main table, so in a deck with three
  // filled lines they count in each of the three entities that the total sums. Skills of sub
  // equipment and its runes stay in a table of their own, because the calculator takes the two
  // apart.
  ParameterInputs InputsOf(size_t index) const {
    const auto& line = calculator.Line(index);
    LinePassiveSkills skills{accountSkills, EquipmentPassiveSkill::CreateTable(line.sub)};
    skills.main += EquipmentPassiveSkill::CreateTable(line.main);
    skills.main += RunePassiveSkill::CreateTable(line.main, runes);
    skills.main += StylishPassiveSkill::CreateTable(line.stylish, stylishJobLevel);
    // Calling an empty std::function would throw, and CreateByTotal and CreateByDeckLine pass
    // none.
    if (moreSkills) skills.main += moreSkills(index);
    skills.sub += RunePassiveSkill::CreateTable(line.sub, runes);
    return calculator.InputsOf(line, skills, /*withRaceBonus=*/true);
  }

  // Public because TotalOf also asks it which lines have a front weapon and what the deck's bonus
  // is.
  const DeckCalculator calculator;

 private:
  // Static because it runs in the initialiser list, before the members exist. An id that isn't
  // among the owned pieces resolves to null; the other pointers still belong to the stored data.
  static DeckLines Resolve(const StoredContext& stored, const puser::JobDeck& deck) {
    return ResolveDeckLines(deck, [&owned = stored.Get<proto::StoredEquipment>()](uint64_t id) {
      const auto found = owned.find(id);
      return found == owned.end() ? nullptr : found->second.get();
    });
  }
  static const proto::GuildFacilityList* LatestFacilities() {
    return net::CacheLatestApiResult<proto::GuildFacilityList>::Instance().Value().get();
  }

  const OwnedRunes& runes;
  uint32_t stylishJobLevel;  // of the job being played, even for an arena deck of another job
  PassiveSkillTable accountSkills;
  std::function<PassiveSkillTable(size_t line)> moreSkills;
};

// Another player's deck: the server has listed its passive skills.
class BattlePlayerDeck {
 public:
  // Keeps a reference to the message, and its lookup hands out pointers to the equipment inside
  // it, so the message must outlive this object. The job's level comes from the sent summary, not
  // from the player's own jobs.
  explicit BattlePlayerDeck(const proto::BattlePlayer& player)
      : calculator(StoredContext::Instance(), player.player_summary().job_id(), player.player_summary().job_level(),
                   Resolve(player),
                   /*isIncludeAll=*/false),
        player(player) {}

  ParameterInputs InputsOf(size_t index) const {
    const auto& line = calculator.Line(index);
    LinePassiveSkills skills;
    AddCounts(player.deck_passive_skills(), skills.main);
    const auto& byLine = player.line_passive_skills();
    // The sent map counts lines from 1, so index 0 looks up key 1 and index 2 key 3. A line
    // without an entry still gets the skills of the whole deck, added above.
    if (const auto sent = byLine.find(static_cast<uint32_t>(index + 1)); sent != byLine.end()) {
      AddCounts(sent->second.main(), skills.main);
      AddCounts(sent->second.stylish(), skills.main);
      AddCounts(sent->second.sub(), skills.sub);
    }
    // The race bonus is switched off here, whereas OwnDeck asks for it.
    return calculator.InputsOf(line, skills, /*withRaceBonus=*/false);
  }

  const DeckCalculator calculator;

 private:
  static DeckLines Resolve(const proto::BattlePlayer& player) {
    return ResolveDeckLines(player.job_deck(), [&sent = player.equipment()](uint64_t id) {
      const auto found = sent.find(id);
      return found == sent.end() ? nullptr : &found->second;
    });
  }
  static void AddCounts(const google::protobuf::Map<uint32_t, uint32_t>& counts, PassiveSkillTable& table) {
    for (const auto& [id, count] : counts) table.Add(id, count);
  }

  const proto::BattlePlayer& player;
};

template <class Deck>
ParameterFactory::Total TotalOf(const Deck& deck, bool withLineIndexes) {
  constexpr size_t kLines = std::tuple_size_v<DeckLines>;
  std::vector<ParameterEntity> entities;
  entities.reserve(kLines);
  for (size_t i = 0; i < kLines; ++i)
    if (deck.calculator.Line(i).hasFront)
      entities.emplace_back(deck.InputsOf(i), withLineIndexes ? static_cast<int>(i) : ParameterEntity::kNoLine);
  return std::make_shared<const CompositeParameter>(std::move(entities), deck.calculator.Bonus());
}

// Returns the same object each time, so that observers don't take it for a change.
ParameterFactory::Total EmptyTotal(const std::string& reason) {
  static const auto empty = std::make_shared<const CompositeParameter>();
  engine::LogError(reason);
  return empty;
}

}  // namespace

ParameterFactory::Total ParameterFactory::CreateByTotal(const TotalOptions& options) {
  return CreateByTotal(Stored::Instance(), options);
}

ParameterFactory::Total ParameterFactory::CreateByTotal(const Stored& stored, const TotalOptions& options) {
  auto& cached = ParameterCache::Instance().playerParameter;
  // Only the live stored data and the current deck may touch the shared total. A snapshot or the
  // arena deck would otherwise replace what other callers take for the player's current stats.
  const bool isCached = &stored == &Stored::Instance() && !options.isJobDeckArena;
  if (options.useCache && cached && isCached) return cached;

  // Throws for a job that isn't owned, before any deck is looked up; a cached total has already
  // been returned by then.
  const auto& job = PlayedJob(stored);
  auto deck = app::CurrentJobDeck(stored);
  if (!deck)
    return EmptyTotal(engine::Format("Job deck not found job_id:{0} job_idx:{1}", job.job_id(), job.job_deck_idx()));
  // The arena deck replaces the current one only after that was found, so a missing current deck
  // gives the empty total for arena calls too.
  if (options.isJobDeckArena) deck = app::JobDeckArea(stored);
  if (!deck)
    return EmptyTotal(engine::Format("Job deck arena not found job_id:{0}", stored.Get<puser::Arena>()->job_deck_id()));

  const auto total =
      TotalOf(OwnDeck(stored, *deck, options.guildFacilities, /*isIncludeAll=*/false), /*withLineIndexes=*/true);
  // Stored even when useCache is false, so a fresh build also serves later callers that accept the
  // cache. The early returns for a missing deck leave the previous total in place.
  if (isCached) cached = total;
  return total;
}

// Unlike in a total, isIncludeAll is true and the front weapon isn't checked, so the result may
// differ from the same line's entry in CreateByTotal. A missing deck throws here instead of giving
// an empty result.
ParameterEntity ParameterFactory::CreateByDeckLine(size_t index, const proto::GuildFacilityList* guildFacilities) {
  const auto& stored = Stored::Instance();
  const auto deck = app::CurrentJobDeck(stored);
  if (!deck) throw engine::ArgumentOutOfRange("jobId");
  return ParameterEntity(OwnDeck(stored, *deck, guildFacilities, /*isIncludeAll=*/true).InputsOf(index));
}

// The skill table is built from all the stored data, so the filter narrows it: a skill must pass
// both AllPassiveSkillFilter and the filter for this job.
ParameterEntity ParameterFactory::CreateByJob(uint32_t jobId) {
  const auto& stored = Stored::Instance();
  return EntityOf(JobParameter::FindBaseParameter(jobId, OwnedJob(stored, jobId).level()),
                  JobSkillPassiveSkill::CreateTable(stored), [jobId](const pmaster::PassiveSkill& skill) {
                    return AllPassiveSkillFilter::Apply(skill) && JobFilter{jobId}.Apply(skill);
                  });
}

// Needs no owned job, so it works for any job and level that the base table can answer.
ParameterEntity ParameterFactory::CreateBaseParameterByJob(uint32_t jobId, uint32_t level) {
  return EntityOf(JobParameter::FindBaseParameter(jobId, level), {});
}

ParameterFactory::Total ParameterFactory::CreateByBattlePlayer(const proto::BattlePlayer& player) {
  return TotalOf(BattlePlayerDeck(player), /*withLineIndexes=*/false);
}

// Without a front weapon the result is a default entity with no kinds and power 0, in line with
// TotalOf, which skips such a line.
ParameterEntity ParameterFactory::CreateByBattlePlayerDeckLine(const proto::BattlePlayer& player, size_t index) {
  const BattlePlayerDeck deck(player);
  return deck.calculator.Line(index).hasFront ? ParameterEntity(deck.InputsOf(index)) : ParameterEntity();
}

ParameterSet ParameterFactory::CreateBaseParameterByEquipment(const puser::Equipment& equipment) {
  return EquipmentParameter::CalcMainBaseParameter(equipment);
}

ParameterSet ParameterFactory::CreateBaseParameterByEquipment(const pmaster::EquipmentAwakening& awakening) {
  return EquipmentParameter::CalcMainBaseParameter(awakening);
}

ParameterEntity ParameterFactory::CreateByEquipment(const puser::Equipment& equipment, const Stored& stored) {
  return CreateByEquipment(equipment, stored.Get<proto::StoredRune>(), stored);
}

// The calculations take a span of pieces, so the single piece is wrapped in an array of one.
// Taking the runes separately lets a caller supply a set other than the stored one.
ParameterEntity ParameterFactory::CreateByEquipment(const puser::Equipment& equipment, const OwnedRunes& runes,
                                                    const Stored& stored) {
  const std::array piece{&equipment};
  auto skills = EquipmentPassiveSkill::CreateTable(piece);
  skills += RunePassiveSkill::CreateTable(piece, runes);
  return EntityOf(EquipmentParameter::CalcMainParameter(piece, stored), skills);
}

// Works on a copy, so the caller's piece keeps its level.
ParameterEntity ParameterFactory::CreateByEquipment(const puser::Equipment& equipment, uint32_t level,
                                                    const Stored& stored) {
  auto preview = equipment;  // not ReplaceEquipmentLevel: without its awakening, a level-up would look like a loss
  preview.set_level(level);
  return CreateByEquipment(preview, stored);
}

ParameterEntity ParameterFactory::CreateByEquipment(uint64_t id, const Stored& stored) {
  const auto equipment = app::FindRecord(stored.Get<proto::StoredEquipment>(), id);
  if (!equipment) throw engine::ArgumentOutOfRange("equipment");
  return CreateByEquipment(*equipment, stored);
}

ParameterEntity ParameterFactory::CreateByAchievementRank(const pmaster::AchievementRank& rank) {
  return Preview(AchievementPassiveSkill::CreateTable(rank));
}

ParameterEntity ParameterFactory::CreateByAnimaPageLevel(const pmaster::AnimaPageLevel& level) {
  return Preview(AnimaPassiveSkill::CreateTable(level));
}

ParameterEntity ParameterFactory::CreateByTitle(const pmaster::Title& title) {
  return Preview(TitlePassiveSkill::CreateTable(title));
}

ParameterEntity ParameterFactory::CreateByPassiveSkillId(uint32_t id) {
  return Preview(SimplePassiveSkill::CreateTable(id));
}

ParameterEntity ParameterFactory::CreateByPassiveSkillIds(std::span<const uint32_t> ids) {
  return Preview(SimplePassiveSkill::CreateTable(ids));
}

ParameterEntity ParameterFactory::CreateByEquipmentLiberation(const pmaster::EquipmentLiberation& step) {
  return Preview(EquipmentLiberationPassiveSkill::CreateTable(step));
}

// With no skills the calculator isn't run at all, and the result has no kinds and power 0.
ParameterEntity ParameterFactory::CreateByEquipmentLiberation(EquipmentSpan equipments, const Stored& stored) {
  const auto skills = EquipmentLiberationPassiveSkill::CreateTable(equipments, stored);
  return skills.empty() ? ParameterEntity() : Preview(skills);
}

ParameterEntity ParameterFactory::CreateByAchievementEquipment(const Stored& stored) {
  return Preview(AchievementEquipmentPassiveSkill::CreateTable(stored));
}

ParameterEntity ParameterFactory::CreateByElixir(const Stored& stored) {
  return Preview(ElixirPassiveSkill::CreateTable(stored));
}

ParameterEntity ParameterFactory::CreateByRune(const puser::Rune& rune) {
  return Preview(RunePassiveSkill::CreateTable(rune));
}

// Takes no stored context, only the piece and a job level. ParameterMasterCache keeps the
// resulting power under a key made from these.
ParameterEntity ParameterFactory::CreateByEquipmentSpecialEffectEnhanceGroup(const puser::Equipment& equipment,
                                                                             uint32_t jobLevel) {
  return Preview(StylishPassiveSkill::CreateTable(std::array{&equipment}, jobLevel));
}

// Gives an empty list for a missing deck, without the log entry of CreateByTotal, and never
// touches the cache. Lines without a front weapon are absent, so callers should match entities by
// Index(), not by position. moreSkills is called once for each line that is present.
std::vector<ParameterEntity> CreateBattleLines(const StoredContext& stored,
                                               const proto::GuildFacilityList& guildFacilities,
                                               const std::function<PassiveSkillTable(size_t line)>& moreSkills) {
  const auto deck = app::CurrentJobDeck(stored);
  if (!deck) return {};
  const OwnDeck own(stored, *deck, &guildFacilities, /*isIncludeAll=*/false, moreSkills);
  // The total is a temporary, so its entities are copied into the returned vector before it goes
  // away.
  return TotalOf(own, /*withLineIndexes=*/true)->Entities();
}

// The default options skip reading the cache but still refresh it.
uint32_t TotalFightingPower() { return ParameterFactory::CreateByTotal()->Power(); }

proto::BattleClearParam ToBattleClearParam(const StoredContext& stored) {
  auto summary = JobParameter::CalcBattleClearParam(stored);
  // For the live data this may be the last total built; for any other context, such as a snapshot,
  // the power is worked out from that context.
  summary.set_power(ParameterFactory::CreateByTotal(stored, {.useCache = true})->Power());
  return summary;
}

}  // namespace character
