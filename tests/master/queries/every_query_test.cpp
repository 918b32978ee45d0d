// Everything there is to ask, of the sample world: a key that two rows share, a date that nobody can read and a table
// without rows show here first.

#include "app/stored_data/stored_context.h"
#include "engine/log.h"
#include "master/look_up.h"
#include "master/master_cache.h"
#include "master/queries/boosts.h"
#include "master/queries/contents.h"
#include "master/queries/dungeons.h"
#include "master/queries/equipment.h"
#include "master/queries/events.h"
#include "master/queries/gacha.h"
#include "master/queries/guilds.h"
#include "master/queries/housing.h"
#include "master/queries/items.h"
#include "master/queries/jobs.h"
#include "master/queries/missions.h"
#include "master/queries/monsters.h"
#include "master/queries/presentation.h"
#include "master/queries/queries_test.h"
#include "master/queries/rewards.h"
#include "master/queries/runes.h"
#include "master/queries/shops.h"
#include "master/queries/skills.h"
#include "master/queries/stages.h"
#include "master/queries/stories.h"
#include "master/text_tables.h"
#include "pmaster/advertising.pb.h"
#include "pmaster/all.pb.h"
#include "pmaster/area.pb.h"
#include "pmaster/contents.pb.h"
#include "pmaster/dungeon.pb.h"
#include "pmaster/equipment.pb.h"
#include "pmaster/guild.pb.h"
#include "pmaster/gvg.pb.h"
#include "pmaster/item.pb.h"
#include "pmaster/job.pb.h"
#include "pmaster/mission.pb.h"
#include "pmaster/npc.pb.h"
#include "pmaster/passive_skill.pb.h"
#include "pmaster/roriz.pb.h"
#include "pmaster/rune.pb.h"
#include "pmaster/shop.pb.h"
#include "pmaster/skill.pb.h"

namespace master {
namespace {

using namespace pmaster;

// With keys of 0, which no row needs to have.
template <class Answer, class... Values>
void AskOne(Answer (*question)(Values...)) {
  // Value-initializes one argument per parameter: a number becomes 0 and a class type its default,
  // such as an empty player context. The decay strips const and reference, and the temporaries
  // live until the call returns, so queries that take references work too. Default arguments don't
  // apply through a function pointer, so every parameter gets a value here. The answer is dropped;
  // only a throw or a logged error can fail the test.
  question(std::decay_t<Values>()...);
}
// Takes questions of unrelated signatures in one call, since AskOne deduces the answer and
// parameters for each by itself. The fold over the comma runs them from left to right. A question
// has to be a free function or a static member, because AskOne accepts plain function pointers
// only, and its name must stand for a single function, as nothing here could choose between
// overloads.
template <class... Questions>
void Ask(Questions... questions) {
  (AskOne(questions), ...);
}

// The caller spells out Row, which fixes the parameter type of every question. That is what lets
// an overloaded name such as &Name be passed for Contents, Stage, Monster and Npc alike: only the
// overload that takes this row fits. Just the answer types are deduced, and they may differ within
// one call.
template <class Row, class... Answers>
void AskOfEach(Answers (*... questions)(const Row&)) {
  // Puts all questions to one row before moving to the next. A table without rows asks nothing and
  // passes.
  for (const auto* row : MasterRepository::Get<Row>()) (questions(*row), ...);
}

// Loads the whole sample world for each test and fails the test if a date or another value in it
// could not be parsed. The tests assert nothing about the answers themselves: a query passes when
// it returns without throwing and logs no such message.
struct EveryQueryTest : QueriesTest {
  // The base class has already set the clock, and the log member exists before this body runs, so
  // parse errors during loading are captured as well. The path is relative, so the tests must
  // start in a directory from which data/world/master can be reached.
  EveryQueryTest() { MasterRepository::Set(std::make_shared<MasterData>(ReadTextTables("data/world/master"))); }
  // Runs after the test body but before the log member and the base class are torn down, so the
  // capture is still complete here. Tests need no check of their own at the end.
  ~EveryQueryTest() override { EXPECT_FALSE(log.Contains("Parse failed")); }
  // Has to stay a member: a local in the constructor would be gone before the first query ran.
  const engine::LogCapture log;
};

// Asks the cache by key. Nearly every call uses 0, which mostly exercises the path on which
// nothing is found.
TEST_F(EveryQueryTest, ByKey) {
  using Cache = MasterCache;
  Ask(&Cache::GetRewardGroups, &Cache::GetRewards, &Cache::GetRewardConfig);
  Ask(&Cache::GetEquipmentRarity, &Cache::GetEnhancementRank, &Cache::GetEnhancementBonus,
      &Cache::GetEquipmentAwakening, &Cache::GetEquipmentPassiveSkill, &Cache::GetEquipmentPassiveSkills,
      &Cache::GetEquipmentSpecialEffectEnhanceGroup, &Cache::GetEquipmentSpecialEffectAreaByAreaId,
      &Cache::GetEquipmentSpecialEffectAreaByEquipmentId, &Cache::GetSpecialEffectRaceBonus,
      &Cache::GetEquipmentIdAndLv);
  Ask(&Cache::GetElixirs, &Cache::GetRunePassiveSkill);
  // These two get a key that surely exists, taken from the first row of their table, instead of
  // the 0 used elsewhere. Calling front() needs at least one row, so the sample world must keep
  // both tables filled.
  Cache::GetRune(MasterRepository::Get<Rune>().front()->id());
  Cache::GetRuneRarity(MasterRepository::Get<RuneRarity>().front()->rarity());
  Ask(&Cache::GetJobParameters, &Cache::GetJobLvGroups, &Cache::GetJobSkills, &Cache::GetJobSkillLv,
      &Cache::GetJobSkillMaxLevel, &Cache::GetSkillModules, &Cache::GetTargetParam);
  Ask(&Cache::GetAchievements, &Cache::GetAchievementEquipment, &Cache::GetAnimaPageLevels);
  Ask(&Cache::GetContentsAncientTowerExByContentsId, &Cache::GetAncientTowerExConfigByContentsId,
      &Cache::GetAncientTowerExConfig, &Cache::GetAreaByContentsId, &Cache::GetStageByAreaId,
      &Cache::GetStageByPreviousStageId, &Cache::GetStageSequenceByStageId, &Cache::GetWave,
      &Cache::GetWaveMonsterList);
  Ask(&Cache::GetEventByEventGroupId, &Cache::GetEventByContentsId, &Cache::GetGuildFacilityLv,
      &Cache::GetBoostBySourceMain, &Cache::GetCampaignIcons);
  Ask(&Cache::GetShopItemByShopId, &Cache::GetShopPayment, &Cache::GetShopSpecialSaleByShopItemId,
      &Cache::GetExchangeGroup);
}

// Asks the queries that search a table, by key, by period or without any condition. Functions
// without parameters fit in the same lists, since their pack of arguments is simply empty. A new
// query is covered only once its address is added here.
TEST_F(EveryQueryTest, OfATable) {
  Ask(&Find<pmaster::Boost>, &BoostMaster::IsBoostAvailable, &BoostMaster::GetBoostValueRate,
      &BoostGroupMaster::FindAll, &BoostGroupMaster::FindAllById);
  // The period queries read the current time, which the fixture holds at noon of 2024-01-12. Which
  // rows of the sample world count as open therefore doesn't depend on the day the tests run.
  Ask(&Find<pmaster::Contents>, &ContentsMaster::FindAllInPeriod, &ContentsMaster::FindInPeriodByType,
      &ContentsMaster::FindAllByType, &ContentsCostMaster::FindAllByGroupId,
      &ContentsCostMaster::FindByGroupIdByChallengeCount, &ContentsResourceMaster::FindAll,
      &ContentsResourceMaster::FindAllById, &PlayableTimeMaster::FindAllByGroupId, &AreaMaster::FindAllByContentsId,
      &AreaMaster::FindAllInPeriodByContentsId, &AreaMaster::FindInPeriodByContentsId);
  Ask(&Find<pmaster::GuildDungeon>, &RiskDungeonMaster::FindAllRiskDungeon, &RiskDungeonMaster::FindRiskDungeonByAreaId,
      &RiskDungeonMaster::FindRiskDungeonByRisk, &RiskDungeonMaster::FindAllRiskDungeonConfig,
      &RiskDungeonMaster::FindRiskDungeonConfigByAreaId, &EquipmentDungeonConfigMaster::FindByDifficulty,
      &ArenaPointRewardMaster::GetAll, &ArenaRankMaster::GetAll);
  Ask(&Find<pmaster::Equipment>, &EquipmentLvGroupMaster::FindAll, &EquipmentLvGroupMaster::FindMaxLevel,
      &EnhancementRankMaster::FindAll, &EnhancementRankMaster::FindMaxRank, &EvolutionMaster::FindBy,
      &EvolutionMaster::FindMaxRarity, &EquipmentRarityMaster::FindAllBy, &EquipmentSellingMaster::Find,
      &EquipmentRecycleMaster::Find, &EquipmentVariationColorMaster::FindById, &EquipmentVariationColorMaster::FindAll,
      &EquipmentSpecialEffectEnhanceGroupMaster::FindAllByEquipmentId, &CharacterAwakeningMaster::FindGroupById,
      &CharacterAwakeningMaster::FindAwakeningRecipeAll, &CharacterAwakeningMaster::FindAwakeningResetByLevel);
  // Called directly because these queries are asked with differing numbers of arguments: FindById
  // with one and with two here, FindBy with three here and four in the equipment tests. A bare
  // name in Ask could not express that choice.
  EquipmentLvGroupMaster::FindBy(0, 0, 0);
  EquipmentLiberationMaster::FindById(0);
  EquipmentLiberationMaster::FindById(0, 0);
  Ask(&EventMaster::FindAll, &EventMaster::FindAllInPeriod, &EventExchangeMaster::FindAll,
      &EventExchangeMaster::FindById, &EventRouletteMaster::FindByEventId, &EventSugorokuMaster::FindByEventId,
      &EventSugorokuRewardMaster::FindAllByEventId, &EventSugorokuRewardMaster::FindAllSquareRewardByEventId,
      &EventSugorokuRewardMaster::FindAllLapRewardByEventId, &ExchangeMaster::FindAll, &AprilFoolMaster::FindMember,
      &AprilFoolMaster::FindMemberInSession);
  Ask(&GuildFacilityMaster::All, &Find<pmaster::GuildFacility>, &GuildFacilityLvMaster::FindAll,
      &GuildFacilityLvMaster::FindById, &GuildHistoryMaster::FindAll, &GuildLoginRewardMaster::FindAll,
      &GuildLvMaster::FindAll, &GuildLvMaster::FindByLv, &GuildSymbolMaster::FindAll, &GuildSymbolFrameMaster::FindAll,
      &GuildWarehouseRewardLimitMaster::FindByItemType, &Find<pmaster::GuildWeeklyMission>);
  Ask(&GveMaster::FindOpen, &GveRoundRewardMaster::FindAllByGveIdAndRound, &Find<pmaster::Gvg>, &GvgMaster::FindByType,
      &GvgMaster::FindBattleFieldByPk, &GvgMaster::FindBattleMapByPk, &GvgBattleFieldMaster::All,
      &Find<pmaster::GvgBattleFieldContents>, &GvgBattleFieldContentsMaster::All, &Find<pmaster::GvgBid>,
      &GvgPracticeScheduleMaster::FindSchedule);
  Ask(&RorizApItemMaster::FindById, &RorizFurnitureMaster::FindById, &RorizItemMaster::FindById,
      &Find<pmaster::RorizItemArea>, &Find<pmaster::RorizRoomPreset>, &Find<pmaster::RorizVisitorLineup>,
      &RorizVisitorMaster::FindById, &Find<pmaster::RorizVisitorVoice>, &RorizVisitorVoiceMaster::FindByEquipmentId);
  Ask(&ItemMaster::FindAll, &Find<pmaster::Item>, &ItemMaster::FindAllByType, &ItemMaster::FindAllByTypeWithRank,
      &ElixirMaster::FindAll, &ElixirMaster::FindByIdAndRank, &ElixirMaster::FindAllById);
  Ask(&JobMaster::All, &Find<pmaster::Job>, &JobLvGroupMaster::FindAllById, &JobLvGroupMaster::FindAllByJobId,
      &MaxJobLvMaster::All);
  Ask(&MissionMaster::FindAllDailyMission, &MissionMaster::FindAllDailyMissionReward,
      &MissionMaster::FindAllGuildPersonalMission, &MissionMaster::FindAllGuildSharedMission,
      &MissionMaster::FindAllAdvertisingMission, &MissionMaster::FindAllEventMissionGroupListInPeriod,
      &MissionMaster::FindAllEventMissionByEventMissionGroupId, &MissionMaster::FindEventMissionRewardById,
      &MissionMaster::FindAllEventMissionRewardByEventMissionGroupId, &MissionMaster::FindSeasonDailyMissionById,
      &MissionMaster::FindSeasonWeeklyMissionById, &MissionMaster::FindAllImportantMissionByGroupId);
  // FindByPeriod and FindByLast depend on the clock rather than a key. FindByCurrentRank receives
  // an empty player context, so it looks for the row of rank 0.
  Ask(&SeasonPassMaster::FindByPeriod, &SeasonPassMaster::FindByLast, &SeasonPassLevelMaster::FindBySeasonPassId,
      &SeasonPassLevelMaster::FindBySeasonPassIdAndLevel, &SeasonPassLevelMaster::FindMaxLevel,
      &SeasonPassLevelMaster::FindCurrentLevel, &VipMaster::FindByRank, &VipMaster::FindByCurrentRank,
      &LoginBonusGroupMaster::FindAll, &Find<pmaster::LoginBonusGroup>, &LoginBonusMaster::FindByLoginBonusGroup,
      &RankingMaster::All, &Find<pmaster::Ranking>, &MercenaryMaster::FindAll, &TitleMaster::FindAll,
      &ConditionCategoryMaster::FindAll);
  Ask(&Find<pmaster::Npc>, &NpcLvMaster::FindByIdAndLv, &Find<pmaster::Member>);
  Ask(&TutorialMaster::FindAll, &TutorialMaster::FindByPk, &TutorialMaster::AllByOrdered, &MovieMaster::FindAll,
      &MovieMaster::FindByViewTypeToResourceId, &TipsMaster::FindAll, &TipsMaster::FindAllByViewType,
      &BannerMaster::FindAll, &Find<pmaster::Advertising>, &AdvertisingMaster::FindAllByAdType,
      &AnimaAreaMaster::GetAll, &AnimaPageMaster::FindAllByAnimaAreaId);
  Ask(&RewardMaster::FindAllByGroupId, &RewardMaster::FindRewardByPk, &RewardMaster::FindAll, &Find<pmaster::Rune>,
      &RuneMaster::FindByGroupIdAndRarity, &RuneRarityMaster::FindByRarity, &RuneLvMaster::FindAll,
      &RuneSlotMaster::FindById);
  // IsAnyBuyItemForBeginner also gets an empty player. Without an opening time for the beginners'
  // shop its answer is false, so this covers only the early way out; the shop tests cover the
  // rest.
  Ask(&ShopMaster::FindByShopId, &ShopMaster::FindAllByType, &ShopMaster::FindAllBySubCategory,
      &ShopMaster::FindBySubCategory, &ShopMaster::FindPickups, &ShopItemMaster::FindInPeriodByShopItemId,
      &ShopItemMaster::FindAllInPeriodByShopId, &ShopItemMaster::FindAllInPeriod, &Find<pmaster::ShopMission>,
      &ShopPaymentMaster::FindAllById, &SpecialItemConfigMaster::FindAllByShopItemId,
      &LabelGroupMaster::FindAllByGroupId, &IsAnyBuyItemForBeginner);
  Ask(&Find<pmaster::ActiveSkill>, &Find<pmaster::ActiveSkillGroup>, &ActiveSkillMetaTagMaster::FindById,
      &Find<pmaster::PassiveSkill>, &SkillModuleMaster::FindAllByActiveSkillId, &StatusAilmentGroupMaster::FindAll,
      &WeaponSkillLvMaster::FindByEquipmentId, &WeaponSkillLvMaster::FindEquipmentIdAndLv,
      &WeaponSkillLvMaster::FindMaxLevel, &WeaponSkillLvEnhanceMaster::FindAllByLevel);
  // FindFirstStageOfStory goes further than a lookup by 0: it descends from the open chapters
  // through episode and quest to a stage, using the rows that the sample world really has.
  Ask(&StageMaster::FindAll, &StageMaster::FindAllInPeriodByAreaId, &StageMaster::FindByAreaIdAndDifficulty,
      &StageMaster::FindAllInPeriodByQuestId, &StageMaster::FindNextStage, &StageMaster::FindFirstStageOfStory,
      &StageSkipMaster::FindByStageId, &WaveMaster::FindById, &WaveMaster::FindWaveMonsters,
      &WaveMaster::FindWaveMonsterRewards, &PopupScenarioGroupMaster::FindAllStageSequenceId,
      &PopupScenarioMaster::FindPopupScenarioGroupIds);
  Ask(&ChapterMaster::FindAllInPeriod, &Find<pmaster::Chapter>, &Find<pmaster::Episode>,
      &EpisodeMaster::FindAllInPeriodByChapterId, &QuestMaster::FindAllByEpisodeId);
}

// Hands real rows to the queries that start from one. Unlike the lookups by 0, these follow the
// ids inside the rows into other tables, so they meet references that lead nowhere and keys shared
// by several rows.
TEST_F(EveryQueryTest, OfEachRow) {
  AskOfEach<Contents>(&Name, &FindAllArea, &FindAllInPeriodArea, &FindArea, &FindAllContentsCost,
                      &FindAllContentsSpecialCost, &FindAllPlayableTime);
  // FindAllPlayableTime is asked of Contents above and of Area here; the row type picks a
  // different overload each time.
  AskOfEach<Area>(&FindContents, &FindStageList, &FindAllPlayableTime);
  AskOfEach<Chapter>(&FindEpisodeList);
  AskOfEach<Episode>(&FindQuestList);
  // WaveList passes through the stage's sequences before it reaches the waves, and IsStoryContent
  // through the area to its contents. One stage therefore touches several tables.
  AskOfEach<Stage>(&Name, &ChapterName, &GetNpcCount, &IsInSession, &StageSequences, &WaveList, &FindClearRewardList,
                   &FindFirstClearRewardList, &FindAncientTowerConfig, &IsStoryContent);
  AskOfEach<StageSequence>(&WaveMonsterList);
  AskOfEach<Wave>(&MonsterIds);
  // SkillIds has one overload for monsters and another for the levels of an Npc, asked below.
  AskOfEach<Monster>(&Name, &SkillIds, &FindVariation);
  AskOfEach<Npc>(&Name);
  AskOfEach<NpcLv>(&SkillIds);
  AskOfEach<Equipment>(&GetName, &HasActiveSkill, &GetRuneSlotIds, &HasExRuneSlot);
  AskOfEach<Item>(&ItemName, &IsBoostItemForGuildMember);
  // These are static members of JobSkillMaster that take the row, so they fit the same pointer
  // type as the free functions around them.
  AskOfEach<JobSkillLv>(&JobSkillMaster::LvGroup, &JobSkillMaster::ActiveSkill, &JobSkillMaster::SkillModule,
                        &JobSkillMaster::PassiveSkill);
  AskOfEach<ActiveSkill>(&FindGroup, &FindModules);
  AskOfEach<ActiveSkillGroup>(&GetName);
  AskOfEach<PassiveSkill>(&GetOpType, &IsDisplayAtPercentNumber);
  // This is the overload for a group; the one for a single reward has to find its group first and
  // is tested with the stages.
  AskOfEach<RewardGroup>(&GetRewardDeliveryType);
  AskOfEach<Event>(&IsDisplayedEventScene);
  AskOfEach<EventMissionGroup>(&GetName);
  AskOfEach<EventSugorokuReward>(&GetReward);
  AskOfEach<EventRouletteReward>(&GetReward);
  AskOfEach<Exchange>(&GetMaterialList, &GetResultList);
  // The session check uses the fixture's clock, as it does for stages, while the texts are built
  // for every row whether it is open or not.
  AskOfEach<Gacha>(&GetTitle, &GetDescription, &GetIntroduce, &GetNotice, &GetEndPeriod, &IsInSession,
                   &IsIncludeFreeLot, &IsAdvertisement);
  AskOfEach<Shop>(&FindShopItemList);
  AskOfEach<ShopItem>(&FindSpecialItemConfigList, &FindLabelGroupList);
  AskOfEach<FunctionalTutorial>(&GetResourceIds);
}

}  // namespace
}  // namespace master
