// Rank-ups, synthesis, the evolution to LR, weapon skills and options.

#include "features/items/synthesis/rules/synthesis.h"
#include "engine/random/random.h"
#include "features/economy/passes/rules/advertisement.h"
#include "features/items/blacksmith/rules/lr_evolution.h"
#include "features/items/equipment/rules/equipment_growth.h"
#include "features/items/equipment/rules/equipment_materials.h"
#include "features/items/equipment/rules/equipment_slots.h"
#include "features/items/equipment/rules/user_equipment.h"
#include "features/items/synthesis/rules/liberation.h"
#include "features/items/synthesis/rules/option_redraw.h"
#include "features/items/synthesis/rules/rank_up.h"
#include "features/items/synthesis/rules/weapon_skills.h"
#include "master/look_up.h"
#include "pmaster/equipment.pb.h"
#include "pmaster/equipment_growth.pb.h"
#include "pmaster/item.pb.h"
#include "pmaster/skill.pb.h"
#include "proto/equipment.pb.h"
#include "world/advertisements.h"
#include "world/conditions.h"
#include "world/equipment_options.h"
#include "world/handlers/character/equipment_achievements.h"
#include "world/handlers/items/materials.h"
#include "world/routes.h"

namespace world {
namespace {

void CountSmithVideo(Request& request, proto::AdvertisingType::Enum type) {
  const auto slot = economy::AdvertisementRepository::CreateByType(type);
  Require(slot.IsValid(), "there is no such advertisement");
  CountAdvertisementView(request, slot.Id());
}

// ---- rarity

void RankUp(Request& request) {
  puser::Equipment& piece = OwnedEquipment(request, request.Id("equipment_id"));
  Require(items::IsAtLevelCap(piece), "the piece is below its level cap");
  const auto& evolution = Existing(items::NextEvolution(piece));
  const auto amounts = ReadItemAmounts(request);
  for (const auto& amount : amounts) Require(items::IsRankUpMaterial(*amount.item, piece), "the item doesn't fit");
  Require(TotalQuantity(amounts) == evolution.material_quantity(), "a rank-up needs another quantity");
  TakeItems(request, amounts);
  PayCoins(request, Campaign::EquipmentEvolutionCost, evolution.material_cost());
  piece = items::GetNextRankEquipment(piece);
}

void BatchRankUp(Request& request) {
  puser::Equipment& piece = OwnedEquipment(request, request.Id("equipment_id"));
  Require(piece.rarity() < proto::Rarity::Ur, "the piece is UR already");
  const auto amounts = ReadItemAmounts(request);
  uint32_t exp = 0, materials = 0;
  for (const auto& [item, quantity] : amounts) {
    const bool isForRank = items::IsRankUpMaterial(*item, piece);
    Require(isForRank || (items::EquipmentExp(*item) > 0 && items::CanUseMaterial(*item, piece)),
            "the item doesn't fit");
    exp += quantity * items::EquipmentExp(*item);
    if (isForRank) materials += quantity;
  }
  const auto path = items::RankPath::Of(piece);
  Require(exp >= path.exp && materials == path.materialQuantity, "the items don't take the piece to UR");
  TakeItems(request, amounts);
  PayCoins(request, Campaign::EquipmentLvUpCost, path.materialCost + items::CostCoin(piece, exp, {}));
  // What the piece reaches on the way counts as if it was raised step by step.
  for (; piece.rarity() < proto::Rarity::Ur; piece = items::GetNextRankEquipment(piece)) {
    if (!items::IsAtLevelCap(piece)) CountCondition(request, proto::ConditionTypeID::EquipmentLevelUp);
    piece.set_level(items::LevelMax(piece));
    NoteEquipmentGrowth(request);
  }
}

void Synthesize(Request& request) {
  const auto baseIds = request.Ids("equipment_ids"), materialIds = request.Ids("material_ids");
  const bool isForAd = request.Flag("ad_flag");
  Require(!baseIds.empty() && baseIds.size() == materialIds.size(), "each base needs one material");
  Require(baseIds.size() <= (isForAd ? 1 : items::SynthesisGroups::kCount), "too many pairs");
  if (isForAd) CountSmithVideo(request, proto::AdvertisingType::EquipmentEvolutionSynthesis);

  uint32_t price = 0;
  for (size_t i = 0; i < baseIds.size(); ++i) {
    const puser::Equipment base = OwnedEquipment(request, baseIds[i]);
    const auto& evolution = Existing(items::NextEvolution(base));
    const auto material = TakeMaterial(request, materialIds[i], base);
    Require(items::IsAtLevelCap(base) && items::IsSynthesisPair(base, material), "the pieces are no pair");
    price += evolution.synthesis_cost();
    OwnedEquipment(request, base.id()) = items::GetNextRankEquipment(base);
  }
  if (!isForAd) PayCoins(request, Campaign::EquipmentEvolutionSynthesisCost, price);
}

proto::EquipmentLiberation& Deliveries(Request& request, const puser::Equipment& piece) {
  Require(items::IsEnableLREvolution(piece), "the piece can't evolve");
  return (*request.Data().mutable_equipment_liberation()->mutable_list())[piece.id()];
}

void DeliverForEvolution(Request& request) {
  using Record = proto::EquipmentLiberation;
  constexpr std::array kSetDelivered{&Record::set_lr_seq_id1, &Record::set_lr_seq_id2, &Record::set_lr_seq_id3,
                                     &Record::set_lr_seq_id4, &Record::set_lr_seq_id5};
  const puser::Equipment& piece = OwnedEquipment(request, request.Id("equipment_id"));
  Record& record = Deliveries(request, piece);
  const auto stages = items::LiberationStages(piece, &record);
  const auto stage =
      std::ranges::find(stages, request.Number("seq_id"), [](const auto& each) { return each.row->seq_id(); });
  Require(stage != stages.end() && !stage->isDelivered, "there is no such open stage");
  TakeItem(request, stage->row->item_id(), stage->row->item_value());
  std::invoke(kSetDelivered.at(stage->row->seq_id() - 1), record, true);
}

void Evolve(Request& request) {
  puser::Equipment& piece = OwnedEquipment(request, request.Id("equipment_id"));
  Require(items::IsLiberated(piece, &Deliveries(request, piece)), "a stage is still open");
  piece.set_rarity(proto::Rarity::Lr);
  piece.set_exp(items::CumulativeRequiredExp(piece));  // it keeps its level
}

// ---- weapon skills

size_t ReadSkillSlot(const Request& request) {
  const uint32_t number = request.Number("slot");
  Require(1 <= number && number <= 3, "there is no such skill slot");
  return number - 1;
}

uint32_t PriceOfTry(Request& request, const items::SkillTry& next) {
  return Boosted(request, Campaign::EquipmentSkillLvUpCost, Existing(next.row).enhancement_cost());
}

bool CanPaySkillTry(Request& request, const items::SkillTry& next) {
  const puser::Player& player = request.Player();
  return player.dodo() >= PriceOfTry(request, next) && player.blue_skill_point() >= next.bluePoints &&
         player.red_skill_point() >= next.redPoints;
}

// Each try costs coins, but only a success takes the skill points.
bool TryToRaiseSkill(Request& request, puser::Equipment& weapon, size_t slot, uint32_t materialRarity) {
  using Piece = puser::Equipment;
  constexpr std::array kSetLevel{&Piece::set_weapon_skill_level1, &Piece::set_weapon_skill_level2,
                                 &Piece::set_weapon_skill_level3};
  constexpr std::array kSetBonus{&Piece::set_weapon_skill_correction_rate1, &Piece::set_weapon_skill_correction_rate2,
                                 &Piece::set_weapon_skill_correction_rate3};
  const items::SkillTry next(weapon, slot, materialRarity);
  Require(CanPaySkillTry(request, next), "the player lacks coins or skill points");
  Pay(request, app::Currency::Dodo, PriceOfTry(request, next));
  if (request.Random().Next(100) >= static_cast<int>(next.TotalPercent())) {
    std::invoke(kSetBonus[slot], weapon, next.failureBonus + next.row->bonus_rate());
    return false;
  }
  puser::Player& player = request.Player();
  player.set_blue_skill_point(player.blue_skill_point() - next.bluePoints);
  player.set_red_skill_point(player.red_skill_point() - next.redPoints);
  std::invoke(kSetLevel[slot], weapon, next.level + 1);
  std::invoke(kSetBonus[slot], weapon, 0.f);
  NoteEquipmentGrowth(request);
  return true;
}

proto::EquipmentEnhanceResponse RaiseSkillWithItem(Request& request) {
  puser::Equipment& weapon = OwnedEquipment(request, request.Id("equipment_id"));
  const size_t slot = ReadSkillSlot(request);
  const auto& item = Existing(master::Find<pmaster::Item>(request.Number("item_id")));
  Require(items::CanUseSkillMaterial(item, items::MasterOf(weapon)), "the item doesn't fit");
  const bool stopsWhenCertain = request.Flag("stop_flag");
  const bool repeats = request.Flag("loop_flag") || stopsWhenCertain;
  const auto goesOn = [&] {
    const items::SkillTry next(weapon, slot, item.rarity());
    return repeats && !(stopsWhenCertain && next.IsGaugeFull()) && CanPaySkillTry(request, next) &&
           Holds(request, {{&item, 1}});
  };

  proto::EquipmentEnhanceResponse reply;
  do {
    TakeItem(request, item.id(), 1);
    reply.set_try_count(reply.try_count() + 1);
  } while (!TryToRaiseSkill(request, weapon, slot, item.rarity()) && goesOn());
  return reply;
}

void RaiseSkillWithCopy(Request& request) {
  const puser::Equipment base = OwnedEquipment(request, request.Id("equipment_id"));
  const auto copy = TakeMaterial(request, request.Id("material_id"), base);
  Require(items::IsSkillMaterial(copy, base), "the piece is no fit copy of the weapon");
  TryToRaiseSkill(request, OwnedEquipment(request, base.id()), ReadSkillSlot(request), copy.rarity());
}

// ---- options

uint32_t RedrawOption(Request& request, const puser::Equipment& piece) {
  const uint32_t option = DrawOption(request, piece);
  Require(option != 0, "the piece has no options to draw");
  return option;
}

void RedrawOptions(Request& request) {
  puser::Equipment& piece = OwnedEquipment(request, request.Id("equipment_id"));
  Require(items::HasParamOption(piece), "the piece has no options");
  if (request.Flag("ad_flag"))
    CountSmithVideo(request, proto::AdvertisingType::OptionSkill);
  else
    Pay(request, app::Currency::RedOrb,
        Boosted(request, Campaign::EquipmentOptionChangeCost, items::OptionRedrawPrice(piece)));
  if (piece.param_option1() != 0) piece.set_param_option1(RedrawOption(request, piece));
  if (piece.param_option2() != 0) piece.set_param_option2(RedrawOption(request, piece));
  if (piece.param_option3() != 0) piece.set_param_option3(RedrawOption(request, piece));
}

const Routes synthesisRoutes = {{"/equipment/evolution/material", RankUp},
                                {"/equipment/forge/evolution", BatchRankUp},
                                {"/equipment/evolution/synthesis", Synthesize},
                                {"/equipment/liberation/material", DeliverForEvolution},
                                {"/equipment/liberation/finish", Evolve},
                                {"/equipment/weapon_skill/enhance/material", RaiseSkillWithItem},
                                {"/equipment/weapon_skill/enhance/synthesis", RaiseSkillWithCopy},
                                {"/equipment/option_skill/redraw", RedrawOptions}};

}  // namespace
}  // namespace world
