/*
 * Decides which owned pieces a list shows and stores that choice as JSON, with one save slot for
 * each kind of list. A repository loads its filter when it is built, and SetData saves a new one
 * before publishing it to observers. Filter and SyntheticFilter start from the same bit masks but
 * read the background switch in opposite ways.
 */
#include "features/items/equipment/rules/filter_data.h"

#include <nlohmann/json.hpp>

#include "app/save_data/save_data.h"
#include "app/stored_data/job_deck_queries.h"
#include "app/stored_data/player_queries.h"
#include "engine/log.h"
#include "features/items/equipment/rules/equipment_growth.h"
#include "features/items/equipment/rules/user_equipment.h"
#include "pmaster/equipment.pb.h"

namespace items {
namespace {

// Ties each JSON key to its field, so that loading and saving walk the same table.
constexpr std::pair<const char*, int32_t FilterData::*> kSavedMasks[] = {
    {"FilterJob", &FilterData::filterJob},
    {"FilterRace", &FilterData::filterRace},
    {"FilterRarity", &FilterData::filterRarity},
    {"FilterBG", &FilterData::filterBG},
    {"FilterCanSelect", &FilterData::filterCanSelect},
};

bool MaskPasses(int32_t mask, uint32_t value) {
  // The shortcut is needed because kEverything leaves bit 31 clear, so value 31 would fail the bit
  // test. Otherwise the value picks a bit modulo 32: mask 0b100 passes 2, and also 34.
  return mask == FilterData::kEverything || (static_cast<uint32_t>(mask) >> value % 32 & 1) != 0;
}

bool MasksPass(const FilterData& filter, const LightweightEquipment& piece) {
  return MaskPasses(filter.filterJob, piece.Master().job_id()) &&
         MaskPasses(filter.filterRace, piece.Master().special_effect_race()) &&
         MaskPasses(filter.filterRarity, piece.User().rarity());
}

bool HasBlackBackground(const LightweightEquipment& piece) {
  return ParseBgColor(piece.Master()) == engine::Color{0, 0, 0, 1};
}

bool IsMainSkinOrFavorite(uint64_t id) {
  const auto& stored = app::StoredContext::Instance();
  const auto wears = [id](const puser::JobDeck& deck) {
    return app::IsEquipedMain(deck, id) || app::IsEquipedStylish(deck, id);
  };
  return app::FindRecordIf(stored.Get<proto::StoredJobDeck>(), wears) ||
         app::IsEquipedFavorite(*stored.Get<puser::Player>(), id);
}

app::SaveDataKey FilterKey(FilterSettings kind) {
  // Keys follow the enum's numbers: SelectionCharacterSynthetic is 3, so its key lies three after
  // CharacterFilterSettings. Reordering FilterSettings would give lists each other's saved
  // filters.
  return app::SaveDataKey::CharacterFilterSettings + static_cast<uint32_t>(kind);
}

FilterData LoadFilter(FilterSettings kind) {
  FilterData data{.settings = kind};
  const auto text = app::SaveData::Instance().GetData(FilterKey(kind));
  if (!text || text->empty()) return data;
  try {
    const auto saved = nlohmann::json::parse(*text);
    for (const auto& [name, mask] : kSavedMasks) data.*mask = saved.value(name, data.*mask);
  } catch (const nlohmann::json::exception& problem) {
    engine::LogWarning(engine::Format("Failed to load FilterData. Ex: {0}", problem.what()));
    // A mask of the wrong type can throw after earlier masks were copied, so all of them go back
    // to their defaults.
    data.Reset();
  }
  return data;
}

}  // namespace

EquipmentList FilterData::Filter(EquipmentList equipments) const {
  std::erase_if(equipments, [&](const EquipmentPtr& piece) {
    return !MasksPass(*this, *piece) || (HidesBlack() && HasBlackBackground(*piece));
  });
  return equipments;
}

EquipmentList FilterData::SyntheticFilter(EquipmentList equipments) const {
  std::erase_if(equipments, [this](const EquipmentPtr& piece) { return !PassesSyntheticFilter(*piece); });
  return equipments;
}

bool FilterData::PassesSyntheticFilter(const LightweightEquipment& equipment) const {
  return MasksPass(*this, equipment) && (!KeepsOnlyBlack() || HasBlackBackground(equipment)) &&
         CheckConsumeEquipmentState(equipment);
}

bool FilterData::CheckConsumeEquipmentState(const LightweightEquipment& equipment) const {
  if ((filterCanSelect & 0b11111) == 0) return true;
  const auto& user = equipment.User();
  if (user.is_protected() || user.level() != LevelMax(user) || user.rarity() == RarityMax(user)) return false;
  // The deck and favorite look-ups come last, so they run only for character synthesis and only
  // for pieces that passed the cheaper checks.
  return settings != FilterSettings::SelectionCharacterSynthetic || !IsMainSkinOrFavorite(equipment.Id());
}

FilterRepository::FilterRepository(FilterSettings kind) : kind(kind), filterData(LoadFilter(kind)) {}

void FilterRepository::SetData(FilterData data) {
  // A filter taken from another list adopts this repository's kind, which
  // CheckConsumeEquipmentState depends on.
  data.settings = kind;
  nlohmann::ordered_json saved;
  for (const auto& [name, mask] : kSavedMasks) saved[name] = data.*mask;
  app::SaveData::Instance().SetData(FilterKey(kind), std::optional(saved.dump()));
  filterData = data;
}

}  // namespace items
