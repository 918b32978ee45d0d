// Profiles: those of accounts from their records, and made up for everybody else.

#include "world/handlers/social/profiles.h"

#include "features/character/decks/rules/deck_constants.h"
#include "features/character/decks/rules/deck_fields.h"
#include "master/queries/equipment.h"
#include "pmaster/equipment.pb.h"
#include "proto/common.pb.h"
#include "proto/enum_system.pb.h"
#include "proto/guild.pb.h"
#include "proto/player.pb.h"
#include "world/database.h"
#include "world/handlers/guild/guilds.h"
#include "world/handlers/social/friends.h"
#include "world/referee/roster.h"
#include "world/refusal.h"
#include "world/routes.h"

namespace world {

using character::DeckConstants;

proto::PlayerDetail ProfileOf(const proto::StoredData& data) {
  proto::PlayerDetail detail;
  *detail.mutable_player() = data.player();
  for (const auto& [id, job] : data.job().list()) *detail.add_jobs() = job;
  const puser::Job& job = data.job().list().at(data.player().job_id());
  *detail.mutable_current_job() = job;
  for (const auto& [id, deck] : data.job_deck().list()) {
    if (deck.job_id() == job.job_id() && deck.idx() == job.job_deck_idx()) *detail.mutable_current_job_deck() = deck;
  }
  for (const auto& [id, piece] : data.equipment().list()) *detail.add_equipments() = piece;
  for (const auto& [id, elixir] : data.elixir().list()) *detail.add_elixirs() = elixir;
  detail.set_power(PlayerDeck(data, 1).power);
  detail.set_max_damage(data.player().max_damage());
  detail.set_total_yell(data.player().total_yell());
  return detail;
}

namespace {

// A piece of each kind for every line, beginning with the weapon that lists show them with.
void Equip(proto::PlayerDetail& detail, uint32_t firstWeapon) {
  struct Range {
    uint32_t first, count;
  };
  constexpr Range kSampleRows[] = {{10001, 14}, {20001, 12}, {60001, 5}, {70001, 5}};  // as EquipmentCategories
  auto& deck = *detail.mutable_current_job_deck();
  deck.set_job_id(detail.current_job().job_id());
  deck.set_idx(1);
  for (int line = 0; line < DeckConstants::Lines; ++line) {
    for (const auto category : DeckConstants::EquipmentCategories) {
      const Range& rows = kSampleRows[DeckConstants::IndexOf(category)];
      auto& piece = *detail.add_equipments();
      piece.set_id(detail.equipments_size());
      piece.set_equipment_id(rows.first + (firstWeapon - kSampleRows[0].first + 5 * line) % rows.count);
      piece.set_rarity(3 + piece.equipment_id() % 4);
      const auto& row = Existing(master::EquipmentMaster::FindById(piece.equipment_id()));
      const uint32_t maxLevel =
          master::EquipmentLvGroupMaster::FindMaxLevel(row.equipment_category(), piece.rarity(), 0);
      piece.set_level(std::min(detail.current_job().level(), maxLevel));
      character::DeckField::Main(line, category).Set(deck, piece.id());
    }
  }
  detail.mutable_player()->set_favorite_equipment_id_1(1);
  detail.mutable_player()->set_favorite_equipment_id_2(5);
}

// Of the sample rows: grander every ten levels.
uint32_t TitleForLevel(uint32_t level) {
  constexpr uint32_t kTitles[] = {104, 101, 202, 301, 402};
  return kTitles[std::min<size_t>(level / 10, std::size(kTitles) - 1)];
}

}  // namespace

proto::PlayerDetail ProfileOf(const proto::PlayerSummary& neighbour, const proto::GuildSummary* guild) {
  proto::PlayerDetail detail;
  auto& player = *detail.mutable_player();
  player.set_id(neighbour.player_id());
  player.set_nickname(neighbour.nickname());
  player.set_comment(neighbour.comment());
  player.set_job_id(neighbour.job_id());
  player.set_title_id(TitleForLevel(neighbour.job_level()));
  detail.mutable_current_job()->set_job_id(neighbour.job_id());
  detail.mutable_current_job()->set_level(neighbour.job_level());
  *detail.add_jobs() = detail.current_job();
  detail.set_power(neighbour.power());
  detail.set_floor_number(neighbour.job_level());
  detail.set_max_damage(neighbour.power() / 3);
  detail.set_total_win(12 * neighbour.job_level());
  if (guild) {
    *detail.mutable_guild_summary() = *guild;
    detail.mutable_guild_member()->set_role(neighbour.guild_member_type());
  }
  Equip(detail, neighbour.favorite_equipment());
  return detail;
}

void AssessPower(proto::PlayerDetail& detail) {
  uint32_t jobLevels = 0, enhancement = 0;
  for (const auto& job : detail.jobs()) jobLevels += job.level();
  for (const auto& piece : detail.equipments()) enhancement = std::max(enhancement, piece.enhancement());
  const std::pair<proto::PowerAssessmentType::Enum, uint32_t> steps[] = {
      {proto::PowerAssessmentType::Job, jobLevels / 10},
      {proto::PowerAssessmentType::Elixir, static_cast<uint32_t>(detail.elixirs_size())},
      {proto::PowerAssessmentType::EnhancementBonus, enhancement}};
  for (const auto& [type, step] : steps) {
    auto& assessment = *detail.add_power_assessment_list();
    assessment.set_power_assessment_type(type);
    assessment.set_step(std::min(step, 10u));
  }
  detail.set_power_assessment_rank(1 + detail.power() / 10000);
}

namespace {

proto::PlayerDetail ShowProfile(Request& request) {
  const uint64_t id = request.PathId();
  const auto* const neighbour = FindNeighbour(request, id);
  if (!neighbour && !request.World().database.FindPlayer(id)) Refuse(net::ApiErrorCode::NoneFriendRequestTargetError);
  auto detail = neighbour ? ProfileOf(*neighbour, FindGuild(request, neighbour->guild_id()))
                          : ProfileOf(request.RecordsOf(id).Get<proto::StoredData>());
  AssessPower(detail);
  if (id == request.PlayerId()) return detail;

  const auto& relation = RelationTo(request, id);
  detail.set_is_friend(relation.is_friend());
  detail.set_is_friend_request(relation.is_friend_request());
  detail.set_is_friend_approval(relation.is_friend_approval());
  detail.set_can_block(!relation.is_blocking());
  detail.set_can_guild_invite(!detail.has_guild_summary());
  return detail;
}

void ChangeFavorites(Request& request) {
  puser::Player& player = request.Player();
  const auto take = [&request](const std::string& field) {
    const uint64_t id = request.Id(field);
    if (id != 0) Owned(*request.Data().mutable_equipment(), id);
    return id;
  };
  player.set_favorite_equipment_id_1(take("equipment_id_1"));
  player.set_favorite_equipment_id_1_costume(take("equipment_id_1_costume"));
  player.set_favorite_equipment_id_1_stylish_head(take("equipment_id_1_stylish_head"));
  player.set_favorite_equipment_id_1_stylish_body(take("equipment_id_1_stylish_body"));
  player.set_favorite_equipment_id_2(take("equipment_id_2"));
  player.set_favorite_equipment_id_2_costume(take("equipment_id_2_costume"));
  player.set_favorite_equipment_id_2_stylish_head(take("equipment_id_2_stylish_head"));
  player.set_favorite_equipment_id_2_stylish_body(take("equipment_id_2_stylish_body"));
  player.set_favorite_equipment_id_3(take("equipment_id_3"));
  player.set_favorite_equipment_id_3_costume(take("equipment_id_3_costume"));
  player.set_favorite_equipment_id_3_stylish_head(take("equipment_id_3_stylish_head"));
  player.set_favorite_equipment_id_3_stylish_body(take("equipment_id_3_stylish_body"));
  Require(player.favorite_equipment_id_1() + player.favorite_equipment_id_2() + player.favorite_equipment_id_3() != 0,
          "the last favourite stays");
}

const Routes profileRoutes = {{"/player/detail", ShowProfile}, {"/player/change/favorite", ChangeFavorites}};

}  // namespace
}  // namespace world
