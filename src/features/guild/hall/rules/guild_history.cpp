/*
 * Turns the server's guild history into sentences grouped by category. For each entry,
 * HistoryLines finds the master row with the sentence's template, ValuesOf picks the values that
 * fit its kind, and the two are joined into a line. The entry's master_id has two uses: it is the
 * key of the master row and also the Kind that selects the values. A new kind therefore needs a
 * case in ValuesOf as well as a master row.
 */
#include "features/guild/hall/rules/guild_history.h"

#include "app/currency.h"
#include "app/text/insert_values.h"
#include "app/text/localized_format_string.h"
#include "app/text/number_text.h"
#include "engine/log.h"
#include "engine/text/format.h"
#include "features/guild/hall/rules/guild_donation.h"
#include "master/enumeration_texts.h"
#include "master/look_up.h"
#include "master/master_util.h"
#include "master/queries/stages.h"
#include "pmaster/guild.pb.h"
#include "pmaster/gvg.pb.h"
#include "pmaster/item.pb.h"
#include "pmaster/stage.pb.h"
#include "proto/enum_battle.pb.h"
#include "proto/enum_guild.pb.h"
#include "proto/guild.pb.h"
#include "schema/each_row.h"
#include "schema/enumeration.h"

namespace guild {
namespace {

using Kind = proto::GuildHistoryIdentityType;
using Values = std::vector<engine::FormatValue>;

template <class Row>
std::string NameOf(const master::RowPtr<Row>& row) {
  return row ? master::MasterUtil::GetText(row->text_name()) : "";
}

// Returns the values for the placeholders of an entry's text; none for an unknown kind.
std::optional<Values> ValuesOf(const proto::GuildHistory& entry) {
  // An absent player name shows as a dash, so that the sentence has no hole.
  const std::string first = entry.player_name_1().empty() ? "-" : entry.player_name_1();
  const std::string second = entry.player_name_2().empty() ? "-" : entry.player_name_2();
  const std::string count = app::ToCommaString(entry.count());
  // A lambda, so the battlefield is looked up only for the kinds that mention it.
  const auto field = [&] { return NameOf(master::Find<pmaster::GvgBattleField>(entry.gvg_battle_field_id())); };
  switch (entry.master_id()) {
    case Kind::GuildWeeklyMission: {
      const auto mission = master::Find<pmaster::GuildWeeklyMission>(entry.weelky_mission_id());
      // A mission without a master row gives an empty name and level 0; the entry itself is kept.
      return Values{NameOf(mission), mission ? mission->lv() : 0};
    }
    case Kind::ClearGuildDungeon:
      return Values{GuildDungeonName(entry.dungeon_stage_id()), first};
    case Kind::ClearGuildDungeon2:
      return Values{GuildDungeonName(entry.dungeon_stage_id()), first, second};
    case Kind::VictoryGvg:
    case Kind::DeprivedGvGLeader:
      return Values{field()};
    case Kind::AbandonGvGLeader:
      return Values{first, field()};
    case Kind::Donation:
      // CurrencyOf names Dodo for whatever isn't one of the sands.
      return Values{first, app::CurrencyName(CurrencyOf(schema::Known<net::GuildDonateType>(entry.donation_type()))),
                    count};
    case Kind::AddMember:
    case Kind::RemoveMember:
    case Kind::SetMaster:
    case Kind::SetSubMaster:
    case Kind::RemoveSubMaster:
      return Values{first};
    case Kind::TransferMaster:
      return Values{first, second};
    case Kind::GuildLevelUp:
      return Values{app::ToCommaString(entry.guild_level())};
    case Kind::GuildFacilityLevelUp:
      return Values{NameOf(master::Find<pmaster::GuildFacility>(entry.facility_id())),
                    app::ToCommaString(entry.facility_level())};
    case Kind::CreateGuild:
    case Kind::ChangeName:
      return Values{entry.guild_name()};
    case Kind::PresentFromWarehouse:
      return Values{first, NameOf(master::Find<pmaster::Item>(entry.item_id())), count};
    default:
      // HistoryLines turns this into a line with a date but no text.
      return std::nullopt;
  }
}

}  // namespace

std::string GuildDungeonName(uint32_t stageId) {
  // Indexed by the number of stages that come before the given one: none means the small boss.
  constexpr const char* kBosses[] = {"Dungeon/GuildBossSize_Small", "Dungeon/GuildBossSize_Medium",
                                     "Dungeon/GuildBossSize_Large"};
  const auto stage = master::Find<pmaster::Stage>(stageId);
  if (!stage) return "";
  size_t depth = 0;
  // Walks back along the previous stages and counts them. For a chain 11, 12, 13, stage 13 leads
  // to 12 and then to 11, which has no predecessor, so depth is 2 and the boss is large. The bound
  // on depth also ends the walk if the rows should form a circle.
  for (auto row = stage; row->previous_stage_id() != 0 && depth < std::size(kBosses); ++depth) {
    row = master::Find<pmaster::Stage>(row->previous_stage_id());
    // A predecessor without a master row isn't counted; the depth reached so far decides.
    if (!row) break;
  }
  // From the fourth stage of a chain on, there is no size to name.
  const std::string boss = depth < std::size(kBosses) ? std::string(app::Term(kBosses[depth])) : "";
  return engine::Format("{0}({1}) {2}", NameOf(stage), master::Localize(master::GetDifficulty(*stage)), boss);
}

std::map<HistoryCategory, std::vector<HistoryLine>> HistoryLines(const proto::GuildHistoryList& list) {
  std::map<HistoryCategory, std::vector<HistoryLine>> lines;
  schema::UseEach(list.histories(), [&](const proto::GuildHistory& entry) {
    const auto kind = master::FirstWith<&pmaster::GuildHistory::id>(entry.master_id());
    // Leaves only the lambda: this entry is dropped and the next ones still follow.
    if (!kind) return engine::LogWarning(engine::Format("There is no guild history {0}.", entry.master_id()));
    const auto values = ValuesOf(entry);
    const HistoryLine line{
        entry.created_at(),
        values ? app::InsertValues(master::MasterUtil::GetText(kind->text_description()), *values) : ""};
    // Map entries come into being with their first line, so a category without history is absent
    // from the result rather than empty.
    lines[HistoryCategory::All].push_back(line);
    // A category number that the enumeration doesn't know leaves the line under All only.
    if (const auto category = schema::Member<HistoryCategory>(kind->category())) lines[*category].push_back(line);
  });
  return lines;
}

}  // namespace guild
