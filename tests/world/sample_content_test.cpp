// Checks the sample content of data/world. References to other rows are found by the names of their fields.

#include <gmock/gmock.h>

#include <filesystem>
#include <nlohmann/json.hpp>
#include <regex>
#include <set>

#include "app/asset_names/asset_names.h"
#include "app/clock/app_date_time.h"
#include "engine/io/files.h"
#include "engine/loop/frame_loop.h"
#include "engine/sound/cue_sheet.h"
#include "features/items/runes/rules/rune_rarity_up.h"
#include "figures/actions/commands/command.h"
#include "master/look_up.h"
#include "master/master_repository.h"
#include "master/master_util.h"
#include "master/queries/events.h"
#include "master/queries/stages.h"
#include "master/row_text.h"
#include "master/text_tables.h"
#include "pmaster/all.pb.h"
#include "proto/battle_result.pb.h"
#include "proto/enum_battle.pb.h"
#include "proto/enum_item.pb.h"
#include "proto/enum_reward.pb.h"
#include "proto/enum_system.pb.h"
#include "proto/guild.pb.h"
#include "proto/player.pb.h"
#include "proto/stored_data.pb.h"
#include "world/art/art_catalogue.h"
#include "world/art/icon_art.h"
#include "world/art/portrait_art.h"
#include "world/art/room_art.h"
#include "world/art/voice_art.h"
#include "world/database.h"
#include "world/game_world.h"
#include "world/referee/roster.h"
#include "world/server/notice_pages.h"

namespace world {
namespace {

using google::protobuf::FieldDescriptor;
using google::protobuf::Message;

// `item_id`, `item_id_2` and `limit_break_item_id` refer to the table `item`. These fields refer to another table, or
// to none.
const std::map<std::string, std::string> kReferredTables = {
    {"pmaster.PassiveSkill.job_id", ""},  // bit masks
    {"pmaster.PassiveSkill.equipment_job_id", ""},
    {"pmaster.Equipment.rune_slot_id_ex", "rune_slot"},
    {"pmaster.EnhancementRank.material_id", "item"},
    {"pmaster.EnhancementRank.blessing_material_id", "item"},
    {"pmaster.EquipmentAwakening.recipe_id", "equipment_awakening_recipe"},
    {"pmaster.Monster.skill_id", "active_skill"},
    {"pmaster.WeaponSkillLv.active_skill_id_slot", "active_skill"},
    {"pmaster.SkillModule.dependence_param_group_id", "skill_module_dependence_param_group"},
    {"pmaster.SkillModule.grant_status_ailment_group_id", "skill_module_status_ailment_group"},
    {"pmaster.SkillModule.recovery_status_ailment_group_id", "skill_module_status_ailment_group"},
    {"pmaster.SkillModule.buff_debuff_target_param_group_id", "skill_module_target_param_group"},
    {"pmaster.MonsterBreakSetting.break_monster_status_ailment_group_id", "skill_module_status_ailment_group"},
    {"pmaster.MonsterBreakSetting.break_player_status_ailment_group_id", "skill_module_status_ailment_group"},
    {"puser.Equipment.param_option", "target_param_option"},
    {"puser.Rune.random_param_option", "target_param_option"},
    {"puser.JobSkill.skill_id", "job_skill"},
};
// In these tables the rows with one id are a group, which has to be in one file.
const std::set<std::string> kTablesOfGroups = {"achievement_equipment",
                                               "elixir",
                                               "equipment_awakening",
                                               "equipment_awakening_reset",
                                               "equipment_recycle",
                                               "event_contents_group",
                                               "exchange_group",
                                               "gacha_option",
                                               "gacha_pool",
                                               "gvg_mob",
                                               "job_lv_group",
                                               "ranking_reward",
                                               "reward",
                                               "reward_group",
                                               "roriz_visitor_point_reward",
                                               "skill_module_status_ailment_group",
                                               "wave_monster_reward"};
const std::map<uint32_t, std::string> kRewardTables = {{1, "item"}, {2, "equipment"}, {6, "rune"}};

using Ids = std::map<std::string, std::set<uint32_t>>;  // by table

void ForEachId(const Message& tables, const std::function<void(const std::string& table, uint32_t id)>& visit) {
  const auto& access = *tables.GetReflection();
  for (int i = 0; i < tables.GetDescriptor()->field_count(); ++i) {
    const auto* const table = tables.GetDescriptor()->field(i);
    const auto* const id = table->message_type()->FindFieldByName("id");
    if (!id || id->cpp_type() != FieldDescriptor::CPPTYPE_UINT32) continue;
    for (int place = 0; place < access.FieldSize(tables, table); ++place) {
      const Message& row = access.GetRepeatedMessage(tables, table, place);
      visit(table->name(), row.GetReflection()->GetUInt32(row, id));
    }
  }
}

Ids IdsOf(const Message& tables) {
  Ids ids;
  ForEachId(tables, [&ids](const std::string& table, uint32_t id) { ids[table].insert(id); });
  return ids;
}

class ReferenceCheck {
 public:
  explicit ReferenceCheck(const Message& tables) : ids(IdsOf(tables)) {}

  // Checks a record and all records within it.
  void Check(const Message& record) {
    const auto& access = *record.GetReflection();
    std::vector<const FieldDescriptor*> fields;
    access.ListFields(record, &fields);
    for (const auto* field : fields) {
      if (field->message_type() && field->is_repeated()) {
        for (int i = 0; i < access.FieldSize(record, field); ++i) Check(access.GetRepeatedMessage(record, field, i));
      } else if (field->message_type()) {
        Check(access.GetMessage(record, field));
      } else if (field->cpp_type() == FieldDescriptor::CPPTYPE_UINT32 && !field->is_repeated()) {
        CheckField(record, *field);
      }
    }
  }

  std::vector<std::string> problems;
  int references = 0;

 private:
  void CheckField(const Message& row, const FieldDescriptor& field) {
    if (!referredTables.contains(&field)) referredTables[&field] = ReferredTable(field);
    const auto table = field.full_name() == "pmaster.Reward.target_id" ? RewardTable(row) : referredTables[&field];
    if (table.empty()) return;
    ++references;
    if (!ids[table].contains(row.GetReflection()->GetUInt32(row, &field)))
      problems.push_back(field.full_name() + " is not in " + table + ": " + row.ShortDebugString());
  }

  static std::string RewardTable(const Message& row) {
    const auto* const type = row.GetDescriptor()->FindFieldByName("target_type");
    const auto found = kRewardTables.find(row.GetReflection()->GetUInt32(row, type));
    return found == kRewardTables.end() ? "" : found->second;
  }

  std::string ReferredTable(const FieldDescriptor& field) const {
    static const std::regex number("_?[0-9]+$");
    const auto listed = kReferredTables.find(std::regex_replace(field.full_name(), number, ""));
    if (listed != kReferredTables.end()) return listed->second;
    const std::string name = "_" + std::regex_replace(field.name(), number, "");
    if (name.starts_with("_text_")) return "text_lang";
    if (name.ends_with("resource_id")) return "";
    std::string longest;
    for (const auto& [table, known] : ids)
      if (name.ends_with("_" + table + "_id") && table.size() > longest.size()) longest = table;
    return longest;
  }

  Ids ids;
  std::map<const FieldDescriptor*, std::string> referredTables;
};

TEST(SampleContent, RefersOnlyToRowsThatExist) {
  const auto tables = master::ReadTextTables("data/world/master");
  Database database("data/world", {}, 1'800'000'000);
  const uint64_t sample = database.OpenAccount("sample"), beginner = database.OpenAccount("beginner");
  database.CreateNewPlayer(beginner);
  Records seasoned;
  seasoned.MergeSamples("data/world/seasoned/player", 1'800'000'000);

  ReferenceCheck check(*tables);
  check.Check(*tables);
  for (const uint64_t id : {sample, beginner}) check.Check(database.FindPlayer(id)->Get<proto::StoredData>());
  check.Check(seasoned.Get<proto::StoredData>());
  EXPECT_THAT(check.problems, testing::IsEmpty());
  EXPECT_GT(check.references, 1000);
}

TEST(SampleContent, KeepsRowsThatPlayersOwn) {
  const auto tables = master::ReadTextTables("data/world/master");
  ReferenceCheck check(*tables);
  for (const auto& file : std::filesystem::recursive_directory_iterator("tests/journey/releases")) {
    const auto save = file.path().string();
    if (!save.ends_with("world/player-7.txt")) continue;
    Records records;
    records.Merge(engine::ReadFile(save).value(), save);
    const auto& data = records.Get<proto::StoredData>();
    for (const Message* owned : std::initializer_list<const Message*>{&data.item(), &data.equipment(), &data.rune(),
                                                                      &data.title(), &data.anima(), &data.job()})
      check.Check(*owned);
  }
  EXPECT_THAT(check.problems, testing::IsEmpty());
}

// These would only add to players' combat power: magic follows the attack that players see, too, and no skill ever
// waited for MP.
TEST(SampleContent, NothingRaisesMagicAttackOrMp) {
  const master::MasterData tables(master::ReadTextTables("data/world/master"));
  const master::MasterRepository::Override ofWorld(tables);
  const auto check = [](const auto& rows) {
    for (const auto* row : rows) EXPECT_EQ(row->mag_atk_max() + row->mp_max(), 0) << row->ShortDebugString();
  };
  check(master::MasterRepository::Get<pmaster::JobParameter>());
  check(master::MasterRepository::Get<pmaster::EquipmentRarity>());
  for (const auto* skill : master::MasterRepository::Get<pmaster::PassiveSkill>())
    EXPECT_TRUE(skill->target_param() != proto::TargetParam::MagAtk && skill->target_param() != proto::TargetParam::Mp)
        << skill->ShortDebugString();
  for (const auto* skill : master::MasterRepository::Get<pmaster::ActiveSkill>())
    EXPECT_EQ(skill->mp(), 0) << skill->ShortDebugString();
}

// What has no source could only be owned by the sample player, and nobody else could pay with it or wear it.
TEST(SampleContent, PlayersCanGetAllThings) {
  const master::MasterData tables(master::ReadTextTables("data/world/master"));
  const master::MasterRepository::Override ofWorld(tables);
  std::map<uint32_t, std::set<uint32_t>> found;  // by category
  const auto add = [&found](const auto& row) { found[row.target_type()].insert(row.target_id()); };
  auto& items = found[proto::RewardItemCategory::Item];
  auto& equipment = found[proto::RewardItemCategory::Equipment];
  auto& runes = found[proto::RewardItemCategory::Rune];
  for (const auto* reward : master::MasterRepository::Get<pmaster::Reward>()) add(*reward);
  for (const auto* exchange : master::MasterRepository::Get<pmaster::Exchange>())
    for (const auto* result : master::GetResultList(*exchange)) add(*result);
  for (const auto* anima : master::MasterRepository::Get<pmaster::AnimaPage>()) items.insert(anima->item_id());
  for (const auto* drawn : master::MasterRepository::Get<pmaster::GachaPool>()) equipment.insert(drawn->equipment_id());
  // Players of earlier releases may own these, so their rows stay.
  const std::set<uint32_t> retired{18001, 19001};
  for (const auto* item : master::MasterRepository::Get<pmaster::Item>())
    EXPECT_TRUE(items.contains(item->id()) || retired.contains(item->id()))
        << "Nothing gives " << item->ShortDebugString();
  for (const auto* piece : master::MasterRepository::Get<pmaster::Equipment>())
    EXPECT_TRUE(equipment.contains(piece->id()) || !piece->release_flag())  // guests in battles aren't released
        << "Nothing gives " << piece->ShortDebugString();
  for (const auto* rune : master::MasterRepository::Get<pmaster::Rune>()) {
    EXPECT_TRUE(runes.contains(rune->id())) << "Nothing gives " << rune->ShortDebugString();
    if (const auto refined = items::NextRarityOf(*rune)) runes.insert(refined->id());
  }
}

// A reward without a rarity is shown without one, and arrives in the lowest.
TEST(SampleContent, GivenEquipmentHasARarity) {
  const master::MasterData tables(master::ReadTextTables("data/world/master"));
  const master::MasterRepository::Override ofWorld(tables);
  const auto check = [](uint32_t equipmentId, uint32_t rarity, const Message& source) {
    const auto piece = master::Find<pmaster::Equipment>(equipmentId);
    EXPECT_TRUE(rarity != proto::Rarity::None && rarity <= piece->max_rarity())
        << master::MasterUtil::GetText(piece->text_name()) << " from " << source.ShortDebugString();
  };
  for (const auto* group : master::MasterRepository::Get<pmaster::RewardGroup>())
    for (const auto* reward : master::AllWith<&pmaster::Reward::id>(group->reward_id()))
      if (reward->target_type() == proto::RewardItemCategory::Equipment)
        check(reward->target_id(), group->equipment_rarity(), *group);
  for (const auto* given : master::MasterRepository::Get<pmaster::ExchangeGroup>())
    if (given->target_type() == proto::ExchangeItemCategory::Equipment)
      check(given->target_id(), given->equipment_rarity(), *given);
  for (const auto* drawn : master::MasterRepository::Get<pmaster::GachaPool>())
    check(drawn->equipment_id(), drawn->rarity(), *drawn);
}

TEST(SampleContent, ThingsHaveATextAndAPicture) {
  const auto tables = master::ReadTextTables("data/world/master");
  const auto& all = dynamic_cast<const pmaster::All&>(*tables);
  auto pictures = IconBundles(all);
  pictures.merge(PortraitBundles(all, "data/world/art"));
  const auto check = [&pictures](const auto& row, std::initializer_list<uint32_t> texts,
                                 std::initializer_list<uint32_t> icons) {
    for (const uint32_t text : texts) EXPECT_NE(text, 0u) << "A text is missing: " << row.ShortDebugString();
    for (const uint32_t icon : icons)
      EXPECT_TRUE(pictures.contains(icon)) << "No picture " << icon << ": " << row.ShortDebugString();
  };
  for (const auto& row : all.item()) check(row, {row.text_name(), row.text_description()}, {row.resource_id()});
  for (const auto& row : all.equipment())
    check(row, {row.text_name()}, {row.icon_m(), row.icon_l(), row.icon_ll(), row.icon_xl()});
  for (const auto& row : all.monster())
    check(row, {row.text_name()}, {uint32_t(app::ToMonsterIconId(int(row.model_id())))});
}

// Battles go on giving an anima's tokens after its last level. They lie in the bag, and nothing else takes them.
TEST(SampleContent, TokensOfFullAnimasCanBeSold) {
  const auto tables = master::ReadTextTables("data/world/master");
  for (const auto& item : dynamic_cast<const pmaster::All&>(*tables).item())
    EXPECT_TRUE(item.type() != proto::ItemCategory::MonsterAnima || item.sell_price() > 0) << item.ShortDebugString();
}

// Players tell the things in their bag apart by their pictures.
TEST(SampleContent, NoTwoItemsShareAPicture) {
  const auto tables = master::ReadTextTables("data/world/master");
  const auto& all = dynamic_cast<const pmaster::All&>(*tables);
  auto pictures = MakeRoomBundles(all, "data/world/art");
  pictures.merge(IconBundles(all));
  std::map<std::string, uint32_t> owners;
  for (const auto& row : all.item()) {
    const std::string picture = nlohmann::json::parse(pictures.at(row.resource_id())).front().dump();
    const auto [owner, isNew] = owners.emplace(picture, row.id());
    EXPECT_TRUE(isNew) << row.id() << " looks like " << owner->second;
  }
}

TEST(SampleContent, MonstersFightSomewhereAndCountInTheGuildContest) {
  const auto tables = master::ReadTextTables("data/world/master");
  const auto& all = dynamic_cast<const pmaster::All&>(*tables);
  std::map<uint32_t, std::set<uint32_t>> monstersOfWave;
  std::set<uint32_t> met, scored;
  for (const auto& row : all.wave_monster()) {
    monstersOfWave[row.wave_id()].insert(row.monster_id());
    met.insert(row.monster_id());
  }
  for (const auto& row : all.monster()) EXPECT_TRUE(met.contains(row.id())) << row.ShortDebugString();

  for (const auto& row : all.gve_monster_subjugation()) scored.insert(row.monster_id());
  const master::MasterData rows(master::ReadTextTables("data/world/master"));
  const master::MasterRepository::Override ofWorld(rows);
  for (const auto& round : all.stage_sequence()) {
    const auto stage = master::Find<pmaster::Stage>(round.stage_id());
    if (!stage || master::GetContentType(*stage) != proto::ContentsType::GvE) continue;
    for (const uint32_t monster : monstersOfWave[round.wave_id()])
      EXPECT_TRUE(scored.contains(monster)) << "Monster " << monster << " of stage " << stage->id() << " has no score";
  }
}

std::set<std::string> MonstersOf(const pmaster::Stage& stage) {
  std::set<std::string> names;
  for (const auto* wave : master::WaveList(stage))
    for (const uint32_t id : master::MonsterIds(*wave))
      names.insert(master::MasterUtil::GetText(master::Find<pmaster::Monster>(id)->text_name()));
  return names;
}

// The button "Find" of an anima leads to these stages, which give its tokens.
TEST(SampleContent, AnimasAreFoundWhereTheirMonstersFight) {
  const master::MasterData tables(master::ReadTextTables("data/world/master"));
  const master::MasterRepository::Override ofWorld(tables);
  int animas = 0;
  for (const auto* anima : master::MasterRepository::Get<pmaster::AnimaPage>()) {
    if (anima->monster_id() == 0) continue;
    ++animas;
    const auto name = master::MasterUtil::GetText(master::Find<pmaster::Monster>(anima->monster_id())->text_name());
    for (const uint32_t id : {anima->stage_id(), anima->trigger_quest_stage_id()})
      if (id != 0) EXPECT_THAT(MonstersOf(*master::Find<pmaster::Stage>(id)), testing::Contains(name)) << id;
  }
  EXPECT_GT(animas, 0);
}

// "Golem" in the texts of a stage or its area promises a quarry golem, on each difficulty. "The ferryman's fare"
// promises none.
TEST(SampleContent, StagesHoldTheMonstersThatTheyName) {
  const master::MasterData tables(master::ReadTextTables("data/world/master"));
  const master::MasterRepository::Override ofWorld(tables);
  std::map<std::string, std::regex> kinds;  // such as "golem"
  for (const auto* monster : master::MasterRepository::Get<pmaster::Monster>()) {
    const auto name = master::MasterUtil::GetText(monster->text_name());
    const std::string kind = name.substr(name.rfind(' ') + 1);
    if (kind != "light") kinds.try_emplace(kind, "\\b" + kind + "s?\\b(?!')", std::regex::icase);
  }
  int promises = 0;
  for (const auto* stage : master::StageMaster::FindAll()) {
    std::string texts;
    const auto add = [&texts](uint32_t id) { texts += id == 0 ? "" : master::MasterUtil::GetText(id) + "\n"; };
    add(stage->text_name());
    add(stage->text_narration());
    if (const auto area = master::Find<pmaster::Area>(stage->area_id()))
      for (const uint32_t id : {area->text_name(), area->text_description1(), area->text_description2()}) add(id);
    const auto monsters = MonstersOf(*stage);
    if (monsters.empty()) continue;  // a scene
    for (const auto& [kind, pattern] : kinds) {
      if (!std::regex_search(texts, pattern)) continue;
      ++promises;
      EXPECT_THAT(monsters, testing::Contains(testing::EndsWith(kind))) << stage->id() << ": " << texts;
    }
  }
  EXPECT_GT(promises, 0);
}

// Most contents record only a player's furthest stage. A later stage that could be won first would take away the
// rewards for the first victory at this one.
TEST(SampleContent, StagesWithAFirstRewardCannotBeSkipped) {
  const master::MasterData tables(master::ReadTextTables("data/world/master"));
  const master::MasterRepository::Override ofWorld(tables);
  const auto stages = master::MasterRepository::Get<pmaster::Stage>();
  int rewarded = 0;
  for (const auto* stage : stages) {
    const auto contents = master::FindContents(*stage);
    if (stage->first_clear_reward_group_id() == 0 || !contents) continue;
    if (contents->type() == proto::ContentsType::WeekMonster) continue;  // records each stage
    ++rewarded;
    for (const auto* later : stages) {
      if (later->id() <= stage->id() || master::FindContents(*later) != contents) continue;
      EXPECT_GE(later->previous_stage_id(), stage->id()) << later->id() << " can be won before " << stage->id();
    }
  }
  EXPECT_GT(rewarded, 0);
}

// Strong players climb only for better rewards. The lamp tower's floors are swept together, so each of them pays.
TEST(SampleContent, HigherFloorsPayMore) {
  const master::MasterData tables(master::ReadTextTables("data/world/master"));
  const master::MasterRepository::Override ofWorld(tables);
  const auto pay = [](const pmaster::Stage& stage) {
    uint64_t sum = 0;
    for (const auto* group : master::AllWith<&pmaster::RewardGroup::id>(stage.clear_reward_group_id()))
      for (const auto* reward : master::AllWith<&pmaster::Reward::id>(group->reward_id())) sum += reward->quantity();
    return sum;
  };
  constexpr uint32_t kGreatHollow = 2003, kMirrorTower = 19001;
  for (const uint32_t area : {kGreatHollow, kMirrorTower}) {
    const auto floors = master::AllWith<&pmaster::Stage::area_id>(area);
    EXPECT_TRUE(std::ranges::is_sorted(floors, {}, [&](const auto* floor) { return pay(*floor); })) << area;
    EXPECT_GE(pay(*floors.back()), 2 * pay(*floors.front())) << area;
  }
}

// The list of floors shows one picture for each background, by day, at sunset or by night.
TEST(SampleContent, TowerBattlesLookLikeTheirFloorInTheList) {
  const master::MasterData tables(master::ReadTextTables("data/world/master"));
  const master::MasterRepository::Override ofWorld(tables);
  constexpr size_t kFloorsOfBackground = 5;
  for (const uint32_t tower : {6001, 19001, 23001}) {
    const auto rows = master::AllWith<&pmaster::Stage::area_id>(tower);
    const std::vector<const pmaster::Stage*> floors(rows.rbegin(), rows.rend());
    ASSERT_GE(floors.size(), kFloorsOfBackground) << tower;
    const size_t pictures = floors.size() / kFloorsOfBackground;
    for (size_t i = 0; i < floors.size(); ++i) {
      const size_t picture = std::min(i / kFloorsOfBackground, pictures - 1);  // the lowest one continues to the ground
      EXPECT_EQ(floors[i]->map_id(), floors[picture * kFloorsOfBackground + kFloorsOfBackground - 1]->map_id())
          << floors[i]->id();
    }
  }
}

// Lamps burn only on stages for players who have seen the end of the story, where they are lit.
TEST(SampleContent, LampsAreOutUntilTheStoryEnds) {
  const master::MasterData tables(master::ReadTextTables("data/world/master"));
  const master::MasterRepository::Override ofWorld(tables);
  constexpr uint32_t kStory = 1001, kLitMarsh = 3000031, kLitCave = 3000041;
  uint32_t lastPower = 0;
  for (const auto* stage : master::AllWith<&pmaster::Stage::area_id>(kStory)) {
    lastPower = std::max(lastPower, stage->power());
    EXPECT_NE(stage->map_id(), kLitCave) << stage->id();
  }
  for (const auto* stage : master::AllWith<&pmaster::Stage::map_id>(kLitMarsh))
    EXPECT_GT(stage->power(), lastPower) << stage->id();
}

// The shop's "Chances" button opens this page.
TEST(SampleContent, PageOfChancesFitsTheLuckyDraws) {
  constexpr uint32_t kLot = 520031;
  const auto page = engine::ReadFile("data/world/notices/news/gacha.html").value();
  const master::MasterData tables(master::ReadTextTables("data/world/master"));
  const master::MasterRepository::Override ofWorld(tables);
  const auto rewards = master::AllWith<&pmaster::Reward::id>(kLot);
  EXPECT_FALSE(rewards.empty());
  for (const auto* reward : rewards) {
    const auto item = master::Find<pmaster::Item>(reward->target_id());
    const std::string amount = reward->quantity() == 1 ? "" : " ×" + std::to_string(reward->quantity());
    const auto line = master::MasterUtil::GetText(item->text_name()) + amount + ": " + std::to_string(reward->weight());
    EXPECT_THAT(page, testing::HasSubstr(line + "%"));
  }
}

// The client opens the news at each start.
TEST(SampleContent, NewsNameTheEventsOfTheWeek) {
  constexpr int64_t kWeek = 7 * 24 * 3600;
  const auto lower = [](std::string text) {
    std::ranges::transform(text, text.begin(), [](unsigned char letter) { return std::tolower(letter); });
    return text;
  };
  const NoticePages notices("data/world/notices");
  for (int week = 0; week < 4; ++week) {
    const int64_t monday = master::FirstRound() + week * kWeek;
    const std::string page = lower(notices.Answer("/notices/news/top/android", monday + kWeek / 2).body);
    const master::MasterData tables(master::ReadTextTables("data/world/master", {}, monday));
    const master::MasterRepository::Override ofWorld(tables);
    const auto expectNamed = [&](const auto& row) {
      const auto from = app::AppDateTime::ToUnixTime(app::AppDateTime::ParseDateTime(row.open_date()));
      const auto until = app::AppDateTime::ToUnixTime(app::AppDateTime::ParseDateTime(row.close_date()));
      const std::string name = lower(master::MasterUtil::GetText(row.text_name()));
      EXPECT_EQ(page.find(name) != std::string::npos, from < monday + kWeek && until > monday)
          << name << " in week " << week + 1;
    };
    for (const auto* const group : master::MasterRepository::Get<pmaster::EventGroup>()) expectNamed(*group);
    for (const uint32_t doubleRewards : {540001, 3300001}) expectNamed(*master::Find<pmaster::Boost>(doubleRewards));
  }
}

// Of two rows with the same id, only the first counts.
TEST(SampleContent, IdsAreUnique) {
  std::map<std::string, std::string> files;
  master::RowText shorthands(1'800'000'000);
  for (const auto& file : master::TextFiles("data/world/master")) {
    pmaster::All tables;
    master::MergeText(shorthands.Expand(engine::ReadFile(file).value()), file.string(), tables);
    ForEachId(tables, [&](const std::string& table, uint32_t id) {
      if (table == "contents_resource") return;  // here all costs of an area have the same id
      if (id == 0) return;                       // these rows have another key
      const auto [first, isNew] = files.try_emplace(table + " " + std::to_string(id), file.string());
      const bool isGroup = kTablesOfGroups.contains(table) && first->second == file;
      EXPECT_TRUE(isNew || isGroup) << first->first << " is in " << first->second << " and again in " << file.string();
    });
  }
}

TEST(SampleContent, EveryBossHasAnEntrance) {
  const auto tables = master::ReadTextTables("data/world/master");
  const auto& all = dynamic_cast<const pmaster::All&>(*tables);
  std::set<uint32_t> bossWaves;
  for (const auto& monster : all.wave_monster())
    if (monster.boss_type() != 0) bossWaves.insert(monster.wave_id());
  for (const auto& wave : all.wave())
    if (bossWaves.contains(wave.id())) EXPECT_NE(wave.boss_start_id(), 0u) << "wave " << wave.id();
}

// Players have to notice a long cast, and see what comes of it.
TEST(SampleContent, LongCastsOfBossesAreFilmed) {
  constexpr float kLongCast = 5;
  const auto tables = master::ReadTextTables("data/world/master");
  const auto& all = dynamic_cast<const pmaster::All&>(*tables);
  std::map<uint32_t, uint32_t> actionOfGroup, groupOfSkill;
  for (const auto& group : all.active_skill_group()) actionOfGroup[group.id()] = group.state_num();
  for (const auto& skill : all.active_skill())
    if (skill.max_cast_time() >= kLongCast) groupOfSkill[skill.id()] = skill.active_skill_group_id();
  std::set<uint32_t> bosses, actions;
  for (const auto& monster : all.wave_monster())
    if (monster.boss_type() != 0) bosses.insert(monster.monster_id());
  for (const auto& monster : all.monster()) {
    if (!bosses.contains(monster.id())) continue;
    for (const uint32_t skill :
         {monster.skill_id_1(), monster.skill_id_2(), monster.skill_id_3(), monster.skill_id_4()})
      if (groupOfSkill.contains(skill)) actions.insert(actionOfGroup[groupOfSkill[skill]]);
  }

  ArtCatalogue art("data/world/art");
  const Json& timelines = art.File("actions");
  EXPECT_FALSE(actions.empty());
  for (const uint32_t action : actions) {
    const std::string name = timelines["bossStates"].value("Skill" + std::to_string(action - 40), "");
    ASSERT_NE(name, "") << action;
    const Json& tracks = timelines["timelines"][name]["tracks"];
    EXPECT_NE(std::ranges::find(tracks, Json("film")), tracks.end()) << name;
  }
}

// Each command that the client supports should be seen in some timeline.
TEST(SampleContent, TimelinesUseEveryCommand) {
  const std::set<std::string> kUnused = {
      "ChangeEquipmentMonsterState",  // no sample monster carries another
      "Dissolve",                     // the same as DissolveMaterialNo without a number
      "HideWeapon",                   // no character supports it
      "PlayAnimator",                 // not for battles
      "PlayVoice",                    // companions share their timelines
  };
  ArtCatalogue art("data/world/art");
  std::set<std::string> used;
  const auto note = [&used](const Json& tracks) {
    for (const Json& track : tracks)
      if (track.is_object()) used.insert(track["type"]);
  };
  for (const Json& part : art.File("actions")["parts"]) note(part);
  for (const Json& timeline : art.File("actions")["timelines"]) note(timeline["tracks"]);
  for (const auto& family : figures::AllCommandFamilies()) {
    const std::string type(family.type);
    EXPECT_NE(used.contains(type), kUnused.contains(type)) << type;
  }
}

TEST(SampleContent, WarsHaveMusic) {
  const auto cues = engine::CueSheet::Parse(engine::ReadFile("data/world/resources/991100000.json").value());
  const auto tables = master::ReadTextTables("data/world/master");
  for (const auto& field : dynamic_cast<const pmaster::All&>(*tables).gvg_battle_field())
    for (const uint32_t music : {field.fileld_bgm_id(), field.battle_bgm_id()})
      EXPECT_TRUE(cues.Find(static_cast<int>(music))) << field.ShortDebugString();
}

// A missing cue would be an error in the middle of a battle.
TEST(SampleContent, CompanionsHaveAllVoiceLines) {
  ArtCatalogue art("data/world/art");
  const auto cues = engine::CueSheet::Parse(MakeVoiceSheet("data/world/art"));
  const auto tables = master::ReadTextTables("data/world/master");
  const auto& all = dynamic_cast<const pmaster::All&>(*tables);
  std::set<uint32_t> lines;
  const auto note = [&lines](const Json& tracks) {
    for (const Json& track : tracks)
      if (track.is_object() && track["type"] == "PlayAvatarVoice")
        for (const Json& clip : track["clips"]) lines.insert(clip["index"].get<uint32_t>());
  };
  for (const Json& part : art.File("actions")["parts"]) note(part);
  for (const Json& timeline : art.File("actions")["timelines"]) note(timeline["tracks"]);
  EXPECT_FALSE(lines.empty());
  for (const auto& look : all.equipment()) {
    const auto character =
        std::ranges::find(all.equipment_character(), look.equipment_character_id(), &pmaster::EquipmentCharacter::id);
    if (look.member_id() == 0 || character == all.equipment_character().end()) continue;
    for (const uint32_t line : lines) {
      const auto name = app::GetAvatarVoiceID(look.member_id(), character->voice_index(), line);
      EXPECT_TRUE(cues.Find(name)) << look.text_name() << " lacks " << name;
    }
  }
}

// Icons have the name of an ailment's group, and descriptions that of its kind. Both must be the same.
TEST(SampleContent, AilmentsHaveOneName) {
  const auto tables = master::ReadTextTables("data/world/master");
  for (const auto& group : dynamic_cast<const pmaster::All&>(*tables).status_ailment_group())
    EXPECT_EQ(group.text_name(), 1000 * proto::EnumGroup::StatusAilment + group.id());
}

// Lists of friends show a bot's described power, and those of mercenaries that of its deck.
TEST(SampleContent, BotPowerMatchesTheirDecks) {
  constexpr uint32_t kHighestLevel = 50;  // of the sample jobs; the leaders of the rankings have higher ones
  const engine::FrameLoop loop;
  GameWorld world{{}};
  const master::MasterData tables(master::ReadTextTables("data/world/master"));
  const master::MasterRepository::Override ofWorld(tables);
  const auto bots = world.Bots();
  for (const auto& bot : bots.players()) {
    if (bot.job_level() > kHighestLevel) continue;
    EXPECT_EQ(bot.power(), JobSummaryOf(world.Player(bot.player_id()).Get<proto::StoredData>()).power())
        << bot.nickname() << "'s power in data/world/people";
  }

  std::map<uint64_t, uint64_t> powers;
  for (const auto& bot : bots.players()) powers[bot.guild_id()] += bot.power();
  for (const auto& guild : world.Shared().Get<proto::GuildSummaryList>().guilds())
    EXPECT_EQ(guild.power(), powers[guild.guild_id()]) << guild.name() << "'s power in data/world/shared";
}

}  // namespace
}  // namespace world
