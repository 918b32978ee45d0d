/*
 * Turns a dungeon type into a Dungeon through kModes, a table of rules. FindDungeon looks up the
 * row and hands it to ModeFinder, whose overrides choose the rows of the master data, adjust the
 * hours and build the stages and areas with the row's functions. ChallengeRightsOf and
 * IsForParties read the same table, so they follow the rules by which the stages are built. Guild
 * and HolyBeast have finders elsewhere, and any other type without a row gets the plain
 * DungeonBaseFinder.
 */
#include "features/dungeons/modes/rules/find_dungeon.h"

#include "features/dungeons/modes/rules/comeback_time.h"
#include "features/dungeons/modes/rules/dungeon_gods.h"
#include "features/dungeons/modes/rules/dungeon_hero.h"
#include "features/dungeons/modes/rules/dungeon_risk_stage.h"
#include "features/dungeons/modes/rules/dungeon_treasure.h"
#include "features/dungeons/modes/rules/dungeon_trigger_quest.h"
#include "features/dungeons/modes/rules/dungeon_week_monster.h"
#include "features/dungeons/modes/rules/dungeon_week_monster_challenge_rights.h"
#include "features/dungeons/stages/rules/start/dungeon_battle_start_cost.h"
#include "features/dungeons/tower/rules/dungeon_tower.h"
#include "features/guild/dungeon/rules/dungeon_guild_area.h"
#include "features/guild/gve/rules/gve_dungeon.h"
#include "features/guild/raid/rules/dungeon_holy_beast.h"
#include "master/queries/contents.h"
#include "master/queries/stages.h"
#include "pmaster/area.pb.h"
#include "pmaster/contents.pb.h"
#include "pmaster/stage.pb.h"
#include "schema/enumeration.h"

namespace dungeons {

namespace {

// Open takes the areas whose period is running, and OutsideEvents those of them without an event.
// First and OfWeekdays ignore the period: one takes the first area, the other those with at least
// one playable weekday.
enum class Areas { Open, OutsideEvents, First, OfWeekdays };
// The hours and weekdays that open an area. OfAreaOnAllDays ignores the weekdays.
enum class Hours { OfArea, OfAreaOnItsDays, OfContentOnItsDays, OfAreaOnAllDays };

template <class TRights>
ChallengeRightsPtr Rights(const app::StoredContext& stored, const pmaster::Contents& contents,
                          const pmaster::Stage& stage, const AreaAccess&) {
  return std::make_shared<TRights>(stored, contents, stage);
}

// The only kind of tries here that needs the area's access: the raid rights take its timer.
ChallengeRightsPtr RaidTries(const app::StoredContext& stored, const pmaster::Contents& contents,
                             const pmaster::Stage& stage, const AreaAccess& access) {
  return std::make_shared<DungeonChallengeRightsRaid>(stored, contents, stage, access.timer);
}

ChallengeRightsPtr NoLimit(const app::StoredContext& stored, const pmaster::Contents&, const pmaster::Stage&,
                           const AreaAccess&) {
  // An empty Contents takes the place of the real one, so none of the content's own limits on
  // tries apply. Being protobuf's shared default instance, it outlives the rights.
  return std::make_shared<DungeonChallengeRights>(stored, pmaster::Contents::default_instance());
}

StartCheckPtr StartCheck(const pmaster::Stage&, const StartConditions& conditions) {
  return std::make_shared<DungeonBattleStartCheck>(conditions);
}

template <class TStage>
StagePtr Stage(const pmaster::Stage& row, DungeonStage::Parts parts) {
  return std::make_shared<TStage>(row, std::move(parts));
}

template <class TArea>
AreaPtr Area(const pmaster::Area& row, std::vector<StagePtr> stages, const AreaAccess& access) {
  return std::make_shared<TArea>(row, std::move(stages), access);
}

// The rules of one mode. A row names only what differs from these defaults. Designated
// initializers must follow the order of the fields, so moving a field can stop the rows below from
// compiling.
struct Mode {
  DungeonType type;
  Areas areas = Areas::Open;
  Hours hours = Hours::OfAreaOnItsDays;
  std::optional<PlayableStageType> party = PlayableStageType::All;  // none: each stage says it itself
  ChallengeRightsPtr (*rights)(const app::StoredContext&, const pmaster::Contents&, const pmaster::Stage&,
                               const AreaAccess&) = &Rights<DungeonChallengeRights>;
  bool hasEventMonsters = true;
  bool boostsRewards = false;
  bool hasStageForDifficulty = false;   // one stage stands for all rows of a difficulty
  DungeonTimer (*season)() = nullptr;   // when the player may be here at all
  std::optional<AreaOrder> order = {};  // none: that of the master data
  StartCheckPtr (*makeStartCheck)(const pmaster::Stage&, const StartConditions&) = &StartCheck;
  StagePtr (*makeStage)(const pmaster::Stage&, DungeonStage::Parts) = &Stage<DungeonStage>;
  AreaPtr (*makeArea)(const pmaster::Area&, std::vector<StagePtr>, const AreaAccess&) = &Area<DungeonArea>;
};

// The modes that are entered with items. No event touches them.
constexpr Mode ForItems(DungeonType type) {
  return {.type = type,
          .areas = Areas::OutsideEvents,
          .hours = Hours::OfArea,
          .rights = &Rights<DungeonChallengeRightsByContentsResource>,
          .hasEventMonsters = false};
}

constexpr Mode WithRisk(DungeonType type, std::optional<PlayableStageType> party) {
  Mode mode = ForItems(type);
  mode.party = party;
  mode.makeStage = &Stage<DungeonRiskStage>;
  return mode;
}

constexpr Mode Requests() {
  Mode mode = ForItems(DungeonType::TriggerQuest);
  mode.makeStage = &MakeTriggerQuestStage;
  mode.makeArea = &MakeTriggerQuestArea;
  return mode;
}

// The guild contest is open during its rounds.
constexpr Mode GuildContest() {
  Mode mode = ForItems(DungeonType::GvE);
  // Empties the default All, so that each stage's own party type counts.
  mode.party = {};
  mode.season = &guild::GvEBattleTerms;
  mode.makeStage = &Stage<guild::DungeonGvEStage>;
  mode.makeArea = &guild::MakeGvEArea;
  return mode;
}

constexpr Mode ATower(DungeonType type) {
  return {.type = type,
          .areas = Areas::First,
          .party = PlayableStageType::SingleOnly,
          .makeStartCheck = &MakeTowerStartCheck,
          .makeStage = &MakeTowerStage};
}

using enum DungeonType;

// The order of the rows doesn't matter, but a type must not have two, since FindMode returns the
// first match.
constexpr Mode kModes[] = {
    ForItems(KingResurrection),
    Requests(),
    GuildContest(),
    WithRisk(RiskDungeon, PlayableStageType::All),
    WithRisk(RiskSolo, {}),
    WithRisk(RiskRanking, {}),
    {.type = Abyss, .hours = Hours::OfArea},
    // All areas are open every day; their weekdays only mark today's.
    {.type = WeekMonster,
     .areas = Areas::OfWeekdays,
     .hours = Hours::OfAreaOnAllDays,
     .party = PlayableStageType::SingleOnly,
     .rights = &Rights<DungeonWeekMonsterChallengeRights>,
     .boostsRewards = true,
     .makeStage = &MakeWeekMonsterStage},
    {.type = Battlefield, .areas = Areas::First, .hours = Hours::OfContentOnItsDays, .boostsRewards = true},
    {.type = Treasure,
     .areas = Areas::First,
     .party = PlayableStageType::SingleOnly,
     .rights = &Rights<DungeonTreasureChallengeRights>,
     .makeStage = &MakeTreasureStage,
     .makeArea = &Area<DungeonTreasureArea>},
    ATower(Tower),
    ATower(TowerExtra),
    ATower(TowerExtraAnother),
    {.type = TowerExtraTimeAttack,
     .areas = Areas::First,
     .hours = Hours::OfAreaOnAllDays,
     .party = PlayableStageType::SingleOnly,
     .rights = &NoLimit,
     .makeStartCheck = &MakeTimeAttackStartCheck,
     .makeStage = &MakeTowerStage},
    {.type = Hero,
     .hasStageForDifficulty = true,
     .order = AreaOrder::ClosingFirst,
     .makeStage = &Stage<DungeonHeroStage>},
    {.type = Gods, .rights = &RaidTries, .order = AreaOrder::ClosingFirst, .makeStage = &Stage<DungeonGodsStage>},
    {.type = Comeback,
     .areas = Areas::OutsideEvents,
     .hours = Hours::OfArea,
     .party = PlayableStageType::SingleOnly,
     .hasEventMonsters = false,
     .season = &ComebackTime::Timer},
};

const Mode* FindMode(DungeonType type) {
  const auto* mode = std::ranges::find(kModes, type, &Mode::type);
  return mode == std::end(kModes) ? nullptr : mode;
}

class ModeFinder : public DungeonBaseFinder {
 public:
  ModeFinder(const Mode& mode, uint32_t contentsId) : DungeonBaseFinder(mode.type, contentsId), mode(mode) {}

 private:
  master::List<pmaster::Area> AreaRows() const override {
    if (mode.areas == Areas::First || mode.areas == Areas::OfWeekdays) {
      const auto all = master::FindAllArea(contentsMaster);
      master::List<pmaster::Area> areas(all.begin(), all.end());
      // The minimum keeps an empty list empty: 5 areas become 1, and 0 stay 0, where a plain
      // resize to 1 would add a null pointer.
      if (mode.areas == Areas::First) areas.resize(std::min<size_t>(areas.size(), 1));
      if (mode.areas == Areas::OfWeekdays)
        std::erase_if(areas, [](const auto* area) { return !DungeonLimitWeekday(area->weekday()).FirstPlayableDay(); });
      return areas;
    }
    auto open = master::FindAllInPeriodArea(contentsMaster);
    if (mode.areas == Areas::OutsideEvents)
      std::erase_if(open, [](const pmaster::Area* area) { return area->event_id() != 0; });
    return open;
  }

  master::List<pmaster::Stage> StageRows(const pmaster::Area& area) const override {
    const auto all = DungeonBaseFinder::StageRows(area);
    if (!mode.hasStageForDifficulty) return all;
    master::List<pmaster::Stage> firsts;
    for (const auto* stage : all) {
      // Keeps the first row of each difficulty in the given order: difficulties 1, 1, 2, 3, 2
      // leave the first, third and fourth rows.
      if (std::ranges::count(firsts, stage->difficulty(), &pmaster::Stage::difficulty) == 0) firsts.push_back(stage);
    }
    return firsts;
  }

  // Adjusts the access before CreateDungeonStages runs, since each stage takes its start
  // conditions from it. OfAreaOnItsDays needs no case below: the access keeps the timer it was
  // built with.
  AreaPtr CreateDungeonArea(const pmaster::Area& area) const override {
    AreaAccess access = mode.hours == Hours::OfAreaOnAllDays
                            ? AreaAccess(area, LockOf(area), DungeonLimitWeekday::NoLimit())
                            : AreaAccess(area, LockOf(area));
    if (mode.areas == Areas::OutsideEvents) access.event = {};
    // Leaving out the weekdays here makes the area's playable times count alone.
    if (mode.hours == Hours::OfArea) access.timer = DungeonTimer(master::FindAllPlayableTime(area));
    // The times come from the content, but the weekdays are still the area's.
    if (mode.hours == Hours::OfContentOnItsDays)
      access.timer = DungeonTimer(master::FindAllPlayableTime(contentsMaster), access.limitWeekday);
    return mode.makeArea(area, CreateDungeonStages(area, access), access);
  }

  StagePtr CreateDungeonStage(const pmaster::Stage& stage, const AreaAccess& access) const override {
    auto conditions = access.ConditionsOf(stage, mode.rights(stored, contentsMaster, stage, access));
    // Both changes to the conditions must come before the parts are built, because the start check
    // and isMulti read them. A mode without a party leaves the type that ConditionsOf gave.
    if (mode.party) conditions.partyType = *mode.party;
    if (mode.season) conditions.additionalPlayableTimer = mode.season();
    DungeonStage::Parts parts{.lock = conditions.stageLock,
                              .battleStartCheck = mode.makeStartCheck(stage, conditions),
                              .isMulti = conditions.partyType != PlayableStageType::SingleOnly};
    if (mode.hasEventMonsters) parts.eventContent = DungeonEventContent(contentsMaster.id());
    // A mode that boosts rewards needs an entry that FindDungeonType can find, because the boost
    // source is read from it.
    if (mode.boostsRewards) parts.rewardBoost = DungeonBoostContent(FindDungeonType(mode.type)->boostSource);
    return mode.makeStage(stage, std::move(parts));
  }

  // The reference stays valid because the modes come from kModes, which lives as long as the
  // program.
  const Mode& mode;
};

}  // namespace

Dungeon FindDungeon(DungeonType type, uint32_t contentsId) {
  // This type and the next start from blank states: an empty GuildDungeonTop here, and a new
  // RaidBattleStatus for each id asked for there.
  if (type == Guild) return guild::FindGuildDungeon(contentsId, proto::GuildDungeonTop::default_instance());
  if (type == HolyBeast)
    return guild::FindHolyBeasts(contentsId, [](uint32_t) { return std::make_shared<guild::RaidBattleStatus>(); });
  const auto* mode = FindMode(type);
  if (!mode) return DungeonBaseFinder(type, contentsId).Find();
  auto dungeon = ModeFinder(*mode, contentsId).Find();
  if (mode->order) dungeon.areas = OpenAreasFirst(std::move(dungeon.areas), *mode->order);
  return dungeon;
}

ChallengeRightsPtr ChallengeRightsOf(const app::StoredContext& stored, const pmaster::Stage& stage) {
  const auto& contents = *master::FindContents(stage);
  const auto* mode = FindMode(TypeOf(contents));
  // Only RaidTries reads the access, and its mode, Gods, uses the default hours. So a plain access
  // with no lock is enough here, without the changes that CreateDungeonArea makes. A mode with
  // both raid tries and other hours would need them here too.
  return mode ? mode->rights(stored, contents, stage, AreaAccess(*master::FindArea(stage), nullptr))
              : std::make_shared<DungeonChallengeRights>(stored, contents, stage);
}

bool IsForParties(const pmaster::Stage& stage) {
  const auto contents = master::FindContents(stage);
  // A stage without contents has no type to look up in the table, and counts as the story's stages
  // do.
  if (!contents || TypeOf(*contents) == Story) return true;
  const auto* const mode = FindMode(TypeOf(*contents));
  const auto own = schema::Known<PlayableStageType>(stage.party_type());
  // The mode's party wins over the stage's: Tower is SingleOnly whatever its rows say, while
  // RiskSolo has none and leaves it to the stage, as does a type without a row.
  return (mode ? mode->party.value_or(own) : own) != PlayableStageType::SingleOnly;
}

std::vector<AreaPtr> OpenAreasFirst(std::vector<AreaPtr> areas, AreaOrder order) {
  // With ClosingFirst, open areas that close at 300 and 500 come in that order, then one that is
  // always open, then one that is closed until 200. ClosingLast negates the ticks, giving 500, 300
  // and again the always open one, whose positive maximum stays last among the open. Equal keys
  // keep their given order, as the sort is stable.
  std::ranges::stable_sort(areas, {}, [order](const AreaPtr& area) {
    const DungeonTimer& timer = area->Timer();
    if (timer.PlayableDateTimeList().empty())  // always open: after those that close
      return std::pair(false, engine::DateTime::Max().Ticks());
    const int64_t ticks = timer.NearestRemainDate().Ticks();
    return std::pair(!timer.IsInTime(), order == AreaOrder::ClosingFirst ? ticks : -ticks);
  });
  return areas;
}

}  // namespace dungeons
