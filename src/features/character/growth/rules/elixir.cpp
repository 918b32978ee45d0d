#include "features/character/growth/rules/elixir.h"

#include <set>

#include "app/stored_data/player_queries.h"
#include "master/look_up.h"
#include "master/master_util.h"
#include "master/queries/items.h"
#include "pmaster/item.pb.h"
#include "pmaster/passive_skill.pb.h"

namespace character {
namespace {

void AddGain(StatGains& gains, Parameter kind, double value) {
  const auto found = std::ranges::find(gains, kind, &StatGains::value_type::first);
  if (found == gains.end())
    gains.emplace_back(kind, value);
  else
    found->second += value;
}

void AddRankGains(StatGains& gains, const pmaster::Elixir& rank, uint32_t levels) {
  for (const uint32_t id :
       {rank.passive_skill_id_1(), rank.passive_skill_id_2(), rank.passive_skill_id_3(), rank.passive_skill_id_4()}) {
    const auto skill = id == 0 ? nullptr : master::Find<pmaster::PassiveSkill>(id);
    if (!skill) continue;
    for (const Parameter kind : ToParameters(skill->target_param()))
      AddGain(gains, kind, levels * static_cast<double>(skill->op_value()));
  }
}

uint64_t TimesAffordable(uint64_t owned, uint32_t cost) { return cost == 0 ? 0 : owned / cost; }

}  // namespace

CharacterElixirModel::CharacterElixirModel(uint32_t elixirId, ElixirProgress stored, uint32_t totalJobLevel)
    : elixirId(elixirId), level(stored.level), row(master::ElixirMaster::FindByIdAndRank(elixirId, stored.rank)) {
  if (!row || !IsMax()) return;
  if (const auto next = NextRank(); next && next->unlock_total_job_lv() <= totalJobLevel) {
    row = next;
    level = 0;
  }
}

CharacterElixirModel CharacterElixirModel::ForPlayer(const app::StoredContext& stored, uint32_t elixirId) {
  for (const auto& [key, record] : stored.Get<proto::StoredElixir>()) {
    if (record->elixir_id() == elixirId)
      return {elixirId, {record->rank(), record->level()}, app::GetTotalJobLevel(stored)};
  }
  return {elixirId, {}, app::GetTotalJobLevel(stored)};
}

std::vector<CharacterElixirModel> CharacterElixirModel::All(const app::StoredContext& stored) {
  std::vector<CharacterElixirModel> all;
  std::set<uint32_t> seen;
  for (const auto* rank : master::ElixirMaster::FindAll()) {
    if (seen.insert(rank->id()).second) all.push_back(ForPlayer(stored, rank->id()));
  }
  std::erase_if(all, [](const CharacterElixirModel& elixir) { return !elixir.IsKnown(); });
  return all;
}

const std::string& CharacterElixirModel::ElixirName() const { return master::MasterUtil::GetText(row->text_name()); }
uint32_t CharacterElixirModel::Rank() const { return row->rank(); }
uint32_t CharacterElixirModel::MaxLevel() const { return row->max_lv(); }
uint32_t CharacterElixirModel::Dodo() const { return row->required_dodo(); }

master::RowPtr<pmaster::Elixir> CharacterElixirModel::NextRank() const {
  return master::ElixirMaster::FindByIdAndRank(elixirId, Rank() + 1);
}

StatGains CharacterElixirModel::CreateParameters(uint32_t moreLevels) const {
  StatGains gains;
  for (const auto* rank : master::ElixirMaster::FindAllById(elixirId)) {
    if (rank->rank() <= Rank()) AddRankGains(gains, *rank, rank->rank() < Rank() ? rank->max_lv() : level + moreLevels);
  }
  return gains;
}

MaterialCosts CharacterElixirModel::Materials(uint32_t levels) const {
  return {{row->essence_item_id(), row->essence_count() * levels},
          {row->bean_item_id_1(), row->bean_count1() * levels},
          {row->bean_item_id_2(), row->bean_count2() * levels},
          {row->bean_item_id_3(), row->bean_count3() * levels},
          {row->bean_item_id_4(), row->bean_count4() * levels}};
}

uint32_t CharacterElixirModel::CalcMakeableMaxCountWithInRank(const Holdings& holdings) const {
  uint64_t count = std::min<uint64_t>(CountToRankUp(), TimesAffordable(holdings.dodo, Dodo()));
  for (const auto& [itemId, cost] : Materials(1))
    count = std::min(count, TimesAffordable(holdings.quantity(itemId), cost));
  return static_cast<uint32_t>(count);
}

rx::Observable<bool> ElixirBadge::ObserveBadge(const app::StoredContext& stored) {
  // After the whole delta: items, jobs and the elixirs themselves decide together.
  return stored.ObserveStoredDataDelta()
      .AsUnit()
      .StartWith({})
      .Select([&stored](auto) {
        return std::ranges::any_of(CharacterElixirModel::All(stored), [&](const CharacterElixirModel& elixir) {
          return elixir.CalcMakeableMaxCountWithInRank(Holdings::Of(stored)) > 0;
        });
      })
      .DistinctUntilChanged();
}

}  // namespace character
