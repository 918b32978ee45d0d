#include "features/social/party_menu/rules/party_contents.h"

#include <algorithm>

#include "features/common/unlocks/rules/dungeon_names.h"
#include "features/dungeons/modes/rules/dungeon_data_creator.h"
#include "features/dungeons/stages/rules/dungeon_type.h"
#include "features/guild/gve/rules/gve_dungeon.h"
#include "features/social/party/rules/party_properties.h"
#include "features/social/party/rules/party_size.h"
#include "master/queries/contents.h"
#include "pmaster/contents.pb.h"
#include "proto/enum_battle.pb.h"
#include "schema/enumeration.h"

namespace social {

namespace {

using proto::ContentsType;

bool IsOneOf(const pmaster::Contents& contents, std::initializer_list<ContentsType::Enum> types) {
  return std::ranges::find(types, schema::Known<ContentsType::Enum>(contents.type())) != types.end();
}

bool IsForParties(const pmaster::Contents& contents) {
  return IsOneOf(contents, {ContentsType::Abyss, ContentsType::BattleField, ContentsType::Hero, ContentsType::King,
                            ContentsType::Island, ContentsType::Gods, ContentsType::Gods2, ContentsType::TriggerQuest,
                            ContentsType::GvE, ContentsType::RiskDungeon});
}

}  // namespace

master::List<pmaster::Contents> PartyContents::All() {
  auto all = master::ContentsMaster::FindAllInPeriod();
  std::erase_if(all, [](const auto* contents) { return !IsForParties(*contents); });
  std::ranges::stable_sort(all, {}, &pmaster::Contents::type);
  return all;
}

bool PartyContents::IsListedIn(DungeonSelectMode mode, const pmaster::Contents& contents) {
  switch (mode) {
    case DungeonSelectMode::Search:
      return true;
    case DungeonSelectMode::AutoMatching:
      return IsOneOf(contents, {ContentsType::BattleField, ContentsType::Hero, ContentsType::RiskDungeon});
    case DungeonSelectMode::Lobby4:
      return !party::IsForEight(contents.type());
    case DungeonSelectMode::Lobby8:
      return party::IsForEight(contents.type());
  }
  return false;
}

std::vector<dungeons::AreaPtr> PartyContents::AreasOf(const pmaster::Contents& contents) {
  // These contents have no stages to choose.
  if (IsOneOf(contents, {ContentsType::Island, ContentsType::Gods2})) return {};
  auto areas = dungeons::FindDungeonOf(contents).areas;
  if (IsOneOf(contents, {ContentsType::GvE}))
    std::erase_if(areas, [](const auto& area) { return !guild::IsMultiArea(*area); });
  return areas;
}

int PartyContents::MaxPlayersFor(uint32_t stageId) {
  const auto& contents = common::DungeonNameRepository::Get(stageId).contents;
  return contents && party::IsForEight(contents->type()) ? party::RoomProperty::MaxPlayer8
                                                         : party::RoomProperty::MaxPlayer4;
}

}  // namespace social
