// Limits of the balance, with margins for chance. After changing monsters, look at the whole table of scripts/balance.

#include <gmock/gmock.h>

#include "app/clock/app_date_time.h"
#include "app/stored_data/stored_context.h"
#include "features/common/unlocks/rules/content_lock.h"
#include "features/dungeons/stages/rules/dungeon_type.h"
#include "features/economy/passes/advertisement_links.h"
#include "features/goals/missions/rules/mission_lists.h"
#include "features/home/hub/rules/hub_promotions.h"
#include "features/home/hub/rules/offer_wall_model.h"
#include "master/look_up.h"
#include "master/master_repository.h"
#include "master/queries/contents.h"
#include "master/queries/owned.h"
#include "master/queries/stages.h"
#include "pmaster/advertising.pb.h"
#include "pmaster/area.pb.h"
#include "pmaster/condition.pb.h"
#include "pmaster/contents.pb.h"
#include "pmaster/dungeon.pb.h"
#include "pmaster/gvg_building.pb.h"
#include "pmaster/stage.pb.h"
#include "proto/arena.pb.h"
#include "proto/enum_battle.pb.h"
#include "realtime/events/raise_event_result.h"
#include "realtime/messages/progress_messages.h"
#include "scene/links/transition_link_parser.h"
#include "support/sample_ids.h"
#include "world/arena/arena_league.h"
#include "world/conditions.h"
#include "world/handlers/gvg/wars.h"
#include "world/people.h"
#include "world/referee/roster.h"
#include "world/referee/trials.h"

namespace world {
namespace {

constexpr uint32_t kBattle = 1;
constexpr uint32_t kDungeonTutorial = 1, kMenuTutorial = 3;  // what a functional tutorial's value1 names

struct Balance : BalanceTest {};

// The share of `fights` that `members` with that team win.
double ShareWon(const Recommendation& meant, const FightingDeck& team, Style style, int16_t members, int fights) {
  int wins = 0;
  for (int seed = 1; seed <= fights; ++seed) {
    Fight fight(*meant.stage, seed, meant.waves);
    wins += FightOut(fight, team, style, members).isWon;
  }
  return static_cast<double>(wins) / fights;
}

// Players of the first three jobs, with different draws, who follow the story and grow as its guide suggests.
TEST_F(Balance, NewPlayersAreStrongEnoughForTheStory) {
  constexpr int kNewcomers = 12;
  std::vector<uint64_t> newcomers;
  for (uint32_t i = 0; i < kNewcomers; ++i) newcomers.push_back(AddNewcomer(i % 3 + 1));

  for (const auto* stage : StoryInOrder()) {
    if (stage->power() != 0) EXPECT_GE(MeanPower(newcomers), 0.92 * stage->power()) << stage->id() << " asks too much";
    if (stage->boss() != 0) EXPECT_LE(MeanPower(newcomers), 1.12 * stage->power()) << stage->id() << " asks too little";
    std::map<Style, int> wins;
    int seed = 0;
    for (const uint64_t id : newcomers) {
      if (stage->type() == kBattle) {
        const auto team = TrainedTeam(Data(id), 1);
        ++seed;
        for (const auto style : {Style::Auto, Style::Lazy, Style::Skilled}) {
          Fight fight(*stage, seed);
          wins[style] += FightOut(fight, team, style).isWon;
        }
      }
      Clear(id, *stage);
      Grow(id, *stage);
    }
    if (stage->type() != kBattle) continue;
    EXPECT_GE(wins[Style::Skilled], kNewcomers - 2) << "stage " << stage->id();
    EXPECT_GE(wins[Style::Auto], stage->boss() != 0 ? kNewcomers / 3 : kNewcomers - 2) << "stage " << stage->id();
    EXPECT_GE(wins[Style::Lazy], stage->boss() != 0 ? kNewcomers / 4 : kNewcomers - 3) << "stage " << stage->id();
  }
}

// Each boss is won by skill or by more power than recommended.
TEST_F(Balance, ChapterBossesNeedSkillAndPower) {
  constexpr uint32_t kBosses[] = {sample::kBossStage, 212003};
  constexpr int kFights = 8;
  constexpr uint32_t kNewcomers = 6;
  std::vector<uint64_t> players;
  for (uint32_t i = 0; i < kNewcomers; ++i) players.push_back(AddNewcomer(i % 3 + 1));
  for (const auto* stage : StoryInOrder()) {
    if (std::ranges::count(kBosses, stage->id()) > 0) {
      const auto shareWon = [&](double power, Style style) {
        double sum = 0;
        for (const uint64_t id : players)
          sum += ShareWon({stage, 0, {}}, TeamOfPower(Data(id), static_cast<uint32_t>(stage->power() * power)), style,
                          1, kFights);
        return sum / static_cast<double>(players.size());
      };
      EXPECT_LE(shareWon(0.6, Style::Skilled), 0.4) << stage->id();
      EXPECT_LE(shareWon(1, Style::Auto), 0.8) << stage->id();
      EXPECT_GE(shareWon(1, Style::Skilled), 0.75) << stage->id();
      EXPECT_GE(shareWon(1.5, Style::Auto), 0.75) << stage->id();
    }
    for (const uint64_t id : players) {
      Clear(id, *stage);
      Grow(id, *stage);
    }
  }
}

// A stage's named monster doesn't fall before its first skill has been cast, or stopped.
TEST_F(Balance, NamedMonstersOfTheStoryShowASkill) {
  constexpr std::pair<uint32_t, uint32_t> kNamed[] = {{111012, 406}, {112003, 407}, {112004, 408},
                                                      {211003, 420}, {211005, 413}, {212003, 414}};
  constexpr int kFights = 12;
  std::vector<uint64_t> players;
  for (uint32_t jobId = 1; jobId <= 3; ++jobId) players.push_back(AddNewcomer(jobId));
  for (const auto* stage : StoryInOrder()) {
    const auto* const named = std::ranges::find(kNamed, stage->id(), &std::pair<uint32_t, uint32_t>::first);
    for (const auto style : {Style::Auto, Style::Skilled}) {
      if (named == std::end(kNamed)) break;
      int fallenAtOnce = 0;
      for (int seed = 1; seed <= kFights; ++seed) {
        Fight fight(*stage, seed);
        bool isShown = false;
        fight.listener.raise = [&](realtime::EvCode code, const realtime::Content& content, int32_t) {
          const realtime::RaiseEventResult event{code, content};
          const auto used = event.As<messages::SkillInvokeResponse>();
          const auto stopped = event.As<messages::SkillCancelResponse>();
          const auto* const deck = fight.Find(used ? used->id : stopped ? stopped->id : int16_t{0});
          if (!deck || !deck->IsAlive() || deck->Front().look.dataId != named->second) return;
          isShown |= (used ? used->skillId : stopped->skillId) != deck->Front().skills.front().Id();
        };
        const uint64_t player = players[static_cast<size_t>(seed) % players.size()];
        const auto trial = FightOut(fight, TeamOfPower(Data(player), stage->power()), style);
        fallenAtOnce += trial.isWon && !isShown;
      }
      EXPECT_LE(fallenAtOnce, kFights / 6) << stage->id() << " style " << static_cast<int>(style);
    }
    for (const uint64_t id : players) {
      Clear(id, *stage);
      Grow(id, *stage);
    }
  }
}

// A player who plays well wins with the recommended power. "Auto" wins with 1.5 times as much, and loses with 0.6
// times.
TEST_F(Balance, RecommendedPowerPredictsVictory) {
  constexpr int kFights = 6;
  constexpr uint32_t kWeakest = 8000;  // a new player's
  const uint64_t beginner = AddNewcomer(1), sample = database.OpenAccount("sample");
  for (const auto* stage : StoryInOrder()) Clear(beginner, *stage);
  for (const auto& meant : Recommendations()) {
    const auto shareWon = [&](double share, Style style) {
      const auto power = static_cast<uint32_t>(meant.power * share);
      const bool isBeginners = TrainedTeam(Data(beginner), 1).power >= power;
      return ShareWon(meant, TeamOfPower(Data(isBeginners ? beginner : sample), power), style, PartyOf(*meant.stage),
                      kFights);
    };
    const std::string name = std::to_string(meant.stage->id()) + " at " + std::to_string(meant.power);
    EXPECT_GE(shareWon(1.5, Style::Auto), 0.8) << name;
    EXPECT_GE(shareWon(1, Style::Skilled), 0.6) << name;
    if (meant.power * 3 / 5 >= kWeakest) EXPECT_LE(shareWon(0.6, Style::Auto), 0.5) << name;
  }
}

TEST_F(Balance, EachModeHasAStageForASeasonedPlayer) {
  using Type = proto::ContentsType;
  constexpr Type::Enum kForOthers[] = {Type::Story, Type::ComeBack};
  const uint32_t power = TrainedTeam(Data(database.OpenAccount("sample")), 1).power;
  std::map<int, uint32_t> hardest;  // by the type of its content
  for (const auto* stage : master::StageMaster::FindAll()) {
    if (stage->type() != kBattle || stage->power() == 0) continue;
    uint32_t& known = hardest[master::GetContentType(*stage)];
    known = std::max(known, stage->power());
    for (const auto* risk : master::AllWith<&pmaster::RiskDungeon::area_id>(stage->area_id()))
      known = std::max(known, risk->power());
  }
  for (const auto& [type, recommended] : hardest)
    if (std::ranges::count(kForOthers, type) == 0) EXPECT_GE(recommended, power * 9 / 10) << "content type " << type;
}

// Elsewhere "Start" refuses a player without a party, or leads to a lobby.
TEST_F(Balance, RecommendedPowerIsForOneWhereStartLeadsAlone) {
  using Type = proto::ContentsType;
  constexpr Type::Enum kForParties[] = {Type::BattleField, Type::Hero, Type::GuildDungeon, Type::HolyBeast};
  for (const auto& meant : Recommendations()) {
    const bool isForParties = std::ranges::count(kForParties, master::GetContentType(*meant.stage)) > 0;
    EXPECT_EQ(PartyOf(*meant.stage) > 1, isForParties) << meant.stage->id();
  }
}

TEST_F(Balance, PartyStagesNeedAParty) {
  constexpr uint32_t kStages[] = {3400014, 3700131, 3700231, 3909243, 3100014, 3100024};
  const uint64_t sample = database.OpenAccount("sample");
  for (const uint32_t id : kStages) {
    const auto* stage = &*master::Find<pmaster::Stage>(id);
    const auto team = TeamOfPower(Data(sample), stage->power() * 11 / 10);
    EXPECT_GE(ShareWon({stage, 0, {}}, team, Style::Skilled, PartyOf(*stage), 6), 0.6) << id;
    EXPECT_LT(ShareWon({stage, 0, {}}, team, Style::Skilled, 1, 6), 0.5) << id;
  }
}

TEST_F(Balance, HarderDifficultiesAskForMorePower) {
  std::map<uint32_t, std::map<uint32_t, uint32_t>> powers;  // by area and difficulty: of its strongest stage
  for (const auto* stage : master::StageMaster::FindAll()) {
    if (stage->type() != kBattle || stage->power() == 0 || stage->quest_id() != 0) continue;
    uint32_t& power = powers[stage->area_id()][stage->difficulty()];
    power = std::max(power, stage->power());
  }
  for (const auto& [areaId, ofArea] : powers) {
    uint32_t easier = 0;
    for (const auto& [difficulty, power] : ofArea)
      EXPECT_GT(power, std::exchange(easier, power)) << "area " << areaId << ", difficulty " << difficulty;
  }
}

// A player who has just unlocked guilds beats a war's beasts alone, and any building's monsters with two others.
TEST_F(Balance, NewPlayersCanHelpInAWar) {
  constexpr uint32_t kGuilds = 101;
  std::vector<uint64_t> newcomers;
  for (uint32_t jobId = 1; jobId <= 3; ++jobId) newcomers.push_back(AddNewcomer(jobId));
  for (const auto* stage : StoryInOrder()) {
    if (stage->id() > master::Find<pmaster::FunctionalUnlock>(kGuilds)->stage_id()) break;
    for (const uint64_t id : newcomers) Clear(id, *stage);
  }
  const auto shareWon = [&](uint32_t waveId, int16_t members) {
    int fights = 0, wins = 0;
    for (const uint64_t id : newcomers) {
      for (int i = 0; i < 4; ++i) {
        Fight fight(*master::Find<pmaster::Stage>(sample::kWarStage), ++fights, {waveId});
        wins += FightOut(fight, TrainedTeam(Data(id), 1), Style::Auto, members).isWon;
      }
    }
    return static_cast<double>(wins) / fights;
  };
  std::set<uint32_t> ofBeasts, ofBuildings;
  for (const auto* beast : master::MasterRepository::Get<pmaster::GvgMob>()) ofBeasts.insert(beast->wave_id());
  for (const auto* building : master::MasterRepository::Get<pmaster::GvgBuilding>())
    ofBuildings.insert({building->neutral_mob_wave_id(), building->defense_wave_id()});
  for (const uint32_t waveId : ofBeasts) EXPECT_GE(shareWon(waveId, 1), 0.9) << waveId;
  for (const uint32_t waveId : ofBuildings) EXPECT_GE(shareWon(waveId, 3), 0.9) << waveId;
}

// Defenders need time to see the attack and to come.
TEST_F(Balance, BuildingsOfAGuildStopAStrongAttacker) {
  const auto team = TrainedTeam(Data(database.OpenAccount("sample")), 1);
  std::set<uint32_t> waves;
  for (const auto* building : master::MasterRepository::Get<pmaster::GvgBuilding>())
    waves.insert(building->defense_wave_id());
  for (const uint32_t waveId : waves) {
    constexpr int kFights = 6;
    float seconds = 0;
    for (int seed = 1; seed <= kFights; ++seed) {
      Fight fight(*master::Find<pmaster::Stage>(sample::kWarStage), seed, {waveId});
      seconds += FightOut(fight, team).seconds;
    }
    EXPECT_GE(seconds / kFights, 30) << waveId;
  }
}

// Three fighters of each side take part. The small guild has two members, and a helper as strong as its opponent.
TEST_F(Balance, WarSidesAreEven) {
  constexpr uint32_t kField = 1, kSmallGuild = 4;
  AddBots(database, "data/world/people", now);
  std::optional<WarTerms> terms;
  api.Edit(database.OpenAccount("sample"), now, [&](Request& request) { terms = TermsOfWar(request, kField); });
  ASSERT_TRUE(terms && terms->guilds.size() == 2);
  const size_t small = terms->guilds[0].guild_id() == kSmallGuild ? 0 : 1;
  const auto powerOf = [&](size_t side, size_t place) { return terms->fighters[side].at(place).power(); };
  for (const size_t place : {0, 1}) EXPECT_GE(powerOf(1 - small, place), powerOf(1 - small, place + 1));
  EXPECT_NEAR(powerOf(small, 2), powerOf(1 - small, 2), powerOf(1 - small, 2) / 4.);
}

TEST_F(Balance, ArenaOpponentsMatchTheirPower) {
  AddBots(database, "data/world/people", now);
  const uint64_t sample = database.OpenAccount("sample");
  const auto team = TrainedTeam(Data(sample), 1);
  const auto shareWon = [&](double share) {
    int fights = 0, wins = 0;
    for (auto& [id, records] : database.Players()) {
      if (!database.IsBot(id)) continue;
      records.Get<proto::PlayerSummary>().set_power(static_cast<uint32_t>(team.power * share));
      Fight fight(*master::Find<pmaster::Stage>(sample::kArenaStage), ++fights);
      std::erase_if(fight.decks, [](const auto& deck) { return !deck.IsAlly(); });
      api.Edit(sample, now, [&](Request& request) { fight.decks.push_back(ArenaDeck(request, id, 1011)); });
      wins += FightOut(fight, team).isWon;
    }
    return static_cast<double>(wins) / fights;
  };
  EXPECT_GE(shareWon(0.7), 0.9);
  EXPECT_THAT(shareWon(1), testing::AllOf(testing::Ge(0.4), testing::Le(0.8)));
  EXPECT_LE(shareWon(1.5), 0.1);
}

TEST_F(Balance, ArenaOffersNewcomersSomebodyToBeat) {
  AddBots(database, "data/world/people", now);
  const uint64_t newcomer = AddNewcomer(1);
  const uint32_t level = master::Find<pmaster::Stage>(sample::kArenaStage)->min_job_lv();
  for (const auto* stage : StoryInOrder()) {
    if (LevelOf(newcomer) >= level) break;
    Clear(newcomer, *stage);
    Grow(newcomer, *stage);
  }
  const uint32_t power = TrainedTeam(Data(newcomer), 1).power;
  for (int list = 0; list < 20; ++list) {
    proto::ArenaOpponentResponse offered;
    offered.ParseFromString(Send(newcomer, "/arena/opponent", ""));
    const auto isWeaker = [power](const auto& each) { return each.opponent().player_summary().power() < power; };
    EXPECT_EQ(offered.list_size(), 5);
    EXPECT_TRUE(std::ranges::any_of(offered.list(), isWeaker)) << list;
  }
}

// Whatever a new player's client offers along the story can be done: dungeons, missions, banners, pop-ups and videos.
TEST_F(Balance, NewPlayersCanDoWhatIsOffered) {
  using client::ContentType;
  using common::ContentLock;
  constexpr int64_t kDay = 24 * 3600;  // some pop-ups wait for a player's second day
  const uint64_t newcomer = AddNewcomer(1);
  std::map<std::string, uint32_t> refused;  // offers, with the stage after which they come first
  for (const auto* stage : StoryInOrder()) {
    Clear(newcomer, *stage);
    Grow(newcomer, *stage);
    api.Edit(newcomer, now, [](Request& request) {  // what the missions ask for at the blacksmith
      CountCondition(request, proto::ConditionTypeID::EquipmentLevelUp);
      CountCondition(request, proto::ConditionTypeID::EquipmentEnhancement);
    });
    ReceiveMainMissions(newcomer);
    const auto playable = PlayableStages(newcomer);

    const ClientOf client(Data(newcomer), now + kDay);
    const auto& stored = app::StoredContext::Instance();
    const auto expect = [&](bool canBeDone, const std::string& offer) {
      if (!canBeDone) refused.emplace(offer, stage->id());
    };
    const auto expectLink = [&](const std::string& link, const std::string& offer) {
      const auto target = scene::TransitionLinkParser::TryParse(link);
      expect(target && !ContentLock::IsLock(target->contentType), offer + ", which leads to " + link);
    };

    std::map<ContentType::Enum, bool> sections;  // with whether one of their dungeons is open
    for (const auto* content : master::MasterRepository::Get<pmaster::Contents>()) {
      const auto* kind = dungeons::FindDungeonType(dungeons::TypeOf(*content));
      if (!kind || kind->section == ContentType::Default || kind->section == ContentType::Comeback) continue;
      const bool followsStory = kind->type != dungeons::DungeonType::TowerExtraTimeAttack;  // it follows another tower
      bool isReached = false, isPlayable = false;
      for (const auto* area : master::FindAllArea(*content)) {
        if (followsStory && master::LastClearedStoryStageId(stored) < area->unlock_story_stage_id()) continue;
        isReached = true;
        isPlayable |= std::ranges::any_of(master::AllWith<&pmaster::Stage::area_id>(area->id()),
                                          [&](const auto* each) { return playable.contains(each->id()); });
      }
      const std::string name = master::Name(*content);
      const bool hasBadge = kind->badgeUnlock != ContentType::Default && !ContentLock::IsLock(kind->badgeUnlock) &&
                            kind->IsShowBadge(stored, *content);
      expect(isPlayable || !hasBadge, "the badge of \"" + name + "\"");
      if (ContentLock::IsLock(kind->section)) {
        const auto guide = master::First(
            master::MasterRepository::Get<pmaster::FunctionalTutorial>(),
            [&](const auto& row) { return row.type() == kDungeonTutorial && row.value1() == content->id(); });
        expect(!isPlayable || !guide, "the announcement of \"" + name + "\"");
        continue;
      }
      expect(isPlayable || !isReached, "the dungeon \"" + name + "\"");
      sections[kind->section] |= isReached;
    }
    for (const auto& [section, isOpen] : sections) expect(isOpen, "the section " + ContentType::Enum_Name(section));

    for (const auto type : {goals::MissionType::Important, goals::MissionType::Daily})
      for (const auto& mission : goals::BuildMissionList(type))
        if (!mission->LinkTarget().empty())
          expectLink(mission->LinkTarget(), "the mission \"" + mission->GetTitle() + "\"");
    for (const auto* banner : home::FindOpenBanners(app::AppDateTime::Now())) expectLink(banner->target(), "a banner");
    const home::OfferWallModel walls(/*joinedGuild=*/false, /*ignoreTodayShowCount=*/true);
    for (const auto* wall : walls.OfferWallList()) expectLink(wall->target_scene_name(), "a pop-up");
    if (ContentLock::IsLock(ContentType::AdvertisingPortal)) continue;
    const auto videos = economy::FindUnlockedOffers();
    expect(!videos.empty(), "the list of videos");
    for (const auto& video : videos) expect(!ContentLock::IsLock(economy::GetContent(video.type)), video.name);
  }
  for (const auto& [offer, stageId] : refused) ADD_FAILURE() << offer << ", from stage " << stageId << " on";
}

// An announcement leads away from the story, so few features have one.
TEST_F(Balance, StoryAnnouncesFewFeatures) {
  constexpr uint32_t kLastOfFirstChapter = sample::kBossStage;
  const uint64_t newcomer = AddNewcomer(1);
  const auto isCleared = [&](uint32_t stageId) {
    const auto& story = Data(newcomer).contents().list();
    return stageId == 0 || (story.contains(1) && story.at(1).stage_id() >= stageId);
  };
  const auto isOpenArea = [&](const pmaster::Area* area) {
    const auto stages = master::AllWith<&pmaster::Stage::area_id>(area->id());
    return isCleared(area->unlock_story_stage_id()) && stages.front()->min_job_lv() <= LevelOf(newcomer);
  };
  const auto isAnnounced = [&](const pmaster::FunctionalTutorial& tutorial) {
    if (tutorial.type() == kDungeonTutorial)
      return std::ranges::any_of(master::AllWith<&pmaster::Area::contents_id>(tutorial.value1()), isOpenArea);
    if (tutorial.type() != kMenuTutorial) return false;
    const auto unlock = master::Find<pmaster::FunctionalUnlock>(tutorial.value1());
    return isCleared(unlock->stage_id()) && LevelOf(newcomer) >= unlock->job_lv();
  };
  std::set<uint32_t> announced;
  size_t before = 0;
  for (const auto* stage : StoryInOrder()) {
    if (stage->type() == kBattle) {
      EXPECT_LE(announced.size(), before + 1) << "before stage " << stage->id();
      before = announced.size();
    }
    Clear(newcomer, *stage);
    for (const auto* tutorial : master::MasterRepository::Get<pmaster::FunctionalTutorial>())
      if (isAnnounced(*tutorial)) announced.insert(tutorial->id());
    if (stage->id() == kLastOfFirstChapter) EXPECT_LE(announced.size(), 3u);
  }
  EXPECT_GE(announced.size(), 4u);
}

}  // namespace
}  // namespace world
