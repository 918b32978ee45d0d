#include "world/people.h"

#include <algorithm>

#include "app/stored_data/stored_context.h"
#include "features/character/decks/rules/deck_constants.h"
#include "features/character/decks/rules/deck_fields.h"
#include "features/dungeons/tower/rules/dungeon_tower.h"
#include "features/home/housing/rules/roriz_areas.h"
#include "features/home/housing/rules/roriz_constants.h"
#include "master/look_up.h"
#include "master/master_repository.h"
#include "master/queries/contents.h"
#include "master/queries/equipment.h"
#include "pmaster/contents.pb.h"
#include "pmaster/dungeon.pb.h"
#include "pmaster/equipment.pb.h"
#include "pmaster/roriz.pb.h"
#include "proto/common.pb.h"
#include "proto/player.pb.h"
#include "world/database.h"
#include "world/delta.h"
#include "world/refusal.h"

namespace world {

using character::DeckConstants;
using home::RorizConstants;

std::vector<uint64_t> People(Request& request) {
  std::vector<uint64_t> people;
  for (const auto& [id, records] : request.World().database.Players())
    if (!request.DataOf(id).player().nickname().empty()) people.push_back(id);
  return people;
}

bool IsBot(Request& request, uint64_t playerId) { return request.World().database.IsBot(playerId); }

std::vector<uint64_t> MemberIds(Request& request, uint64_t guildId) {
  auto ids = People(request);
  std::erase_if(ids, [&](uint64_t id) { return request.DataOf(id).guild_info().guild_id() != guildId; });
  return ids;
}

uint32_t CurrentJobLevel(const proto::StoredData& data) {
  const auto job = data.job().list().find(data.player().job_id());
  return job == data.job().list().end() ? 0 : job->second.level();
}

uint32_t HighestJobLevel(const proto::StoredData& data) {
  uint32_t highest = 0;
  for (const auto& [id, job] : data.job().list()) highest = std::max(highest, job.level());
  return highest;
}

uint32_t TowerFloorOf(const proto::StoredData& data, uint32_t contentsId) {
  const auto progress = data.contents().list().find(contentsId);
  return progress == data.contents().list().end() ? 0 : dungeons::TowerFloorNumber(progress->second.stage_id());
}

uint32_t FavoriteEquipment(const proto::StoredData& data) {
  constexpr uint32_t kFirstCompanion = 10001;
  const auto& player = data.player();
  for (const uint64_t id :
       {player.favorite_equipment_id_1(), player.favorite_equipment_id_2(), player.favorite_equipment_id_3()}) {
    const auto favorite = data.equipment().list().find(id);
    if (favorite != data.equipment().list().end()) return favorite->second.equipment_id();
  }
  return kFirstCompanion;
}

const puser::JobDeck& CurrentDeck(const proto::StoredData& data) {
  const auto job = data.job().list().find(data.player().job_id());
  if (job == data.job().list().end()) return puser::JobDeck::default_instance();
  const auto found = std::ranges::find_if(data.job_deck().list(), [&](const auto& deck) {
    return deck.second.job_id() == job->first && deck.second.idx() == job->second.job_deck_idx();
  });
  return found == data.job_deck().list().end() ? puser::JobDeck::default_instance() : found->second;
}

void UseDeck(proto::StoredData& data, const puser::JobDeck& deck) {
  data.mutable_player()->set_job_id(deck.job_id());
  (*data.mutable_job()->mutable_list())[deck.job_id()].set_job_deck_idx(deck.idx());
  (*data.mutable_job_deck()->mutable_list())[deck.id()] = deck;
}

app::StoredContext ToStoredContext(const proto::StoredData& data) {
  app::StoredContext stored;
  stored.Merge(app::StoredContext::Delta(std::make_shared<const proto::StoredData>(data)));
  return stored;
}

// ---- bots

namespace {

// Gives each line of the deck a piece of each category. `firstWeapon` is the one in the bot's thumbnail.
void Equip(proto::StoredData& data, uint32_t firstWeapon) {
  struct Range {
    uint32_t first, count;
  };
  constexpr Range kSampleRows[] = {{10001, 14}, {20001, 12}, {60001, 5}, {70001, 5}};  // as EquipmentCategories
  const puser::Job& job = data.job().list().at(data.player().job_id());
  auto& deck = (*data.mutable_job_deck()->mutable_list())[1];
  deck.set_id(1);
  deck.set_job_id(job.job_id());
  deck.set_idx(job.job_deck_idx());
  auto& owned = *data.mutable_equipment()->mutable_list();
  for (int line = 0; line < DeckConstants::Lines; ++line) {
    for (const auto category : DeckConstants::EquipmentCategories) {
      const Range& rows = kSampleRows[DeckConstants::IndexOf(category)];
      const uint64_t id = owned.size() + 1;
      auto& piece = owned[id];
      piece.set_id(id);
      piece.set_equipment_id(rows.first + (firstWeapon - kSampleRows[0].first + 5 * line) % rows.count);
      piece.set_rarity(3 + piece.equipment_id() % 4);
      const auto& row = Existing(master::Find<pmaster::Equipment>(piece.equipment_id()));
      const uint32_t maxLevel =
          master::EquipmentLvGroupMaster::FindMaxLevel(row.equipment_category(), piece.rarity(), 0);
      piece.set_level(std::min(job.level(), maxLevel));
      const uint32_t skillLevel = 1 + job.level() / 15;
      piece.set_weapon_skill_level1(skillLevel);
      piece.set_weapon_skill_level2(skillLevel);
      piece.set_weapon_skill_level3(skillLevel);
      character::DeckField::Main(line, category).Set(deck, id);
    }
  }
  constexpr int kCategories = std::size(DeckConstants::EquipmentCategories);
  data.mutable_player()->set_favorite_equipment_id_1(1);
  data.mutable_player()->set_favorite_equipment_id_2(1 + kCategories);
  data.mutable_player()->set_favorite_equipment_id_3(1 + 2 * kCategories);
}

// Furnishes the bot's room with one of the presets and its visitors.
void Furnish(proto::StoredData& data) {
  const auto presetId =
      static_cast<uint32_t>(data.player().id() % master::MasterRepository::Get<pmaster::RorizRoomPreset>().size()) + 1;
  const auto& preset = Existing(master::Find<pmaster::RorizRoomPreset>(presetId));
  auto& furniture = (*data.mutable_roriz_furniture_setting()->mutable_list())[RorizConstants::RoomId];
  furniture = home::PresetFurnitureSetting(presetId);
  furniture.set_room_number(RorizConstants::RoomId);
  for (const auto* row :
       master::AllWith<&pmaster::RorizRoomPresetArea::group_id>(preset.roriz_room_preset_group_id())) {
    auto& area = (*data.mutable_roriz_item_area()->mutable_list())[row->roriz_item_area_id()];
    area.set_room_number(RorizConstants::RoomId);
    area.set_roriz_item_area_id(row->roriz_item_area_id());
    area.set_item_id(row->item_id());
    area.set_roriz_visitor_lineup_id_1(row->roriz_visitor_lineup_id_1());
    area.set_roriz_visitor_lineup_id_2(row->roriz_visitor_lineup_id_2());
    area.set_roriz_visitor_lineup_id_3(row->roriz_visitor_lineup_id_3());
  }
}

// A bot has cleared one floor for every five levels.
void ClimbTower(proto::StoredData& data, uint32_t contentsId, const auto& floors, uint32_t level) {
  if (floors.empty()) return;
  auto& progress = (*data.mutable_contents()->mutable_list())[contentsId];
  progress.set_contents_id(contentsId);
  progress.set_stage_id(floors[std::min<size_t>(level / 5, floors.size() - 1)]->stage_id());
}

void ClimbTowers(proto::StoredData& data, uint32_t level) {
  using master::ContentsMaster;
  if (const auto tower = ContentsMaster::FindInPeriodByType(proto::ContentsType::Tower))
    ClimbTower(data, tower->id(), master::MasterRepository::Get<pmaster::AncientTowerConfig>(), level);
  if (const auto extra = ContentsMaster::FindInPeriodByType(proto::ContentsType::TowerEx))
    ClimbTower(data, extra->id(), master::AllWith<&pmaster::AncientTowerExConfig::contents_id>(extra->id()), level);
}

// Returns the id of a sample title, with a better one every ten levels.
uint32_t TitleForLevel(uint32_t level) {
  constexpr uint32_t kTitles[] = {104, 101, 202, 301, 402};
  return kTitles[std::min<size_t>(level / 10, std::size(kTitles) - 1)];
}

}  // namespace

Records MakeUpRecords(const proto::PlayerSummary& summary) {
  Records records;
  records.Get<proto::PlayerSummary>().set_power(summary.power());
  auto& data = records.Get<proto::StoredData>();
  auto& player = *data.mutable_player();
  player.set_id(summary.player_id());
  player.set_nickname(summary.nickname());
  player.set_comment(summary.comment());
  player.set_job_id(summary.job_id());
  player.set_title_id(TitleForLevel(summary.job_level()));
  player.set_max_damage(summary.power() / 3);
  player.set_total_yell(20 * summary.job_level());
  auto& job = (*data.mutable_job()->mutable_list())[summary.job_id()];
  job.set_job_id(summary.job_id());
  job.set_level(summary.job_level());
  job.set_job_deck_idx(1);
  data.mutable_guild_info()->set_guild_id(summary.guild_id());
  data.mutable_guild_info()->set_guild_member_role(summary.guild_member_type());
  data.mutable_arena()->set_total_win(12 * summary.job_level());
  data.mutable_roriz()->set_total_good_count(3 * summary.job_level());
  Equip(data, summary.favorite_equipment());
  Furnish(data);
  ClimbTowers(data, summary.job_level());
  FillPlayerIds(data, summary.player_id());
  return records;
}

void AddBots(Database& database, const std::filesystem::path& folder, int64_t unixNow) {
  Records described;
  described.MergeSamples(folder, unixNow);
  for (const auto& summary : described.Get<proto::PlayerSummaryList>().players())
    database.AddBot(summary.player_id(), MakeUpRecords(summary));
}

}  // namespace world
