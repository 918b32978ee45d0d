#include "features/economy/shop/rules/shop_item_gacha.h"

#include <algorithm>

#include "app/text/localized_format_string.h"
#include "engine/errors.h"
#include "features/common/rewards/rules/bonus_factory.h"
#include "master/enumeration_texts.h"
#include "master/master_util.h"
#include "master/queries/rewards.h"
#include "pmaster/reward.pb.h"
#include "pmaster/shop.pb.h"
#include "proto/enum_reward.pb.h"
#include "schema/enumeration.h"

namespace economy {
namespace {

using Step = pmaster::SpecialItemConfig;

const Step* FindStep(master::Rows<Step> steps, uint32_t number) {
  const auto found = std::ranges::find(steps, number, &Step::seq_id);
  return found == steps.end() ? nullptr : *found;
}

// "One R or better": the lowest rarity that the step's extra draw can bring.
std::string SureRarityText(uint32_t rewardGroupId) {
  const auto rows = master::RewardGroupMaster::FindAllById(rewardGroupId);
  if (rows.empty()) return {};
  const auto* lowest = std::ranges::min(rows, {}, &pmaster::RewardGroup::equipment_rarity);
  const auto rarity = schema::Known<proto::Rarity::Enum>(lowest->equipment_rarity());
  return app::Term("Shop/SettlementRarity", master::Localize(rarity));
}

}  // namespace

std::optional<ShopItemGacha> ShopItemGacha::Create(const pmaster::ShopItem& item, uint32_t purchaseCount,
                                                   master::Rows<Step> steps) {
  using Type = proto::ShopItemType;
  ShopItemGacha gacha;
  switch (item.type()) {
    case Type::GachaSingle:
    case Type::TutorialGachaSingle:
      gacha.fixedCount = "1";
      return gacha;
    case Type::GachaLump:
      gacha.fixedCount = "11";
      return gacha;
    case Type::SpecialStepGacha:
      gacha.ChooseStep(purchaseCount, steps);
      return gacha;
    default:
      return std::nullopt;
  }
}

void ShopItemGacha::ChooseStep(uint32_t lastDrawn, master::Rows<Step> steps) {
  if (steps.empty()) throw engine::ArgumentError("A step-up gacha needs steps.", "steps");
  const Step* const last = FindStep(steps, lastDrawn);
  const auto next = last ? schema::Known(last->param1(), ShopGachaStepType::End) : ShopGachaStepType::Reset;
  switch (next) {
    case ShopGachaStepType::None:
      step = FindStep(steps, lastDrawn + 1);
      canPurchase = step != nullptr;
      return;
    case ShopGachaStepType::End:
      canPurchase = false;
      [[fallthrough]];
    case ShopGachaStepType::Repeat:
      step = last;
      return;
    case ShopGachaStepType::Reset:
      step = FindStep(steps, 1);
      canPurchase = step != nullptr;
      return;
  }
}

std::string ShopItemGacha::CountText() const {
  if (!step) return fixedCount;
  const uint32_t count = step->param2() + (step->param3() != 0 ? 1 : 0);
  return count == 0 ? "" : std::to_string(count);
}

std::string ShopItemGacha::DescriptionText() const {
  if (!canPurchase) return app::Term("Shop/AllStepFinish");
  if (!step) return {};
  if (step->stepup_text() != 0) return master::MasterUtil::GetText(step->stepup_text());
  return step->param3() == 0 ? "" : SureRarityText(step->param3());
}

std::optional<common::ReceiveBonus> ShopItemGacha::ReceiveBonus() const {
  const bool hasText = !canPurchase || !step || step->stepup_text() != 0 || step->param3() != 0;
  if (hasText || step->param4() == 0) return std::nullopt;
  return common::ReceiveBonus{.bonusName = app::Term("Shop/Bonus"),
                              .bonusList = common::BonusFactory::CreateListByGroupID(step->param4())};
}

}  // namespace economy
