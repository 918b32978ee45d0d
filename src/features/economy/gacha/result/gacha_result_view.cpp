/*
 * Lays out the rewards of a draw and the texts around them. SetGachaRewards spreads the rewards
 * over the rows, has GachaRewardIconView fill one icon for each, and only then lets the icons
 * appear in turn. The points and the notice don't depend on the list.
 */
#include "features/economy/gacha/result/gacha_result_view.h"

#include "engine/scene/instantiate.h"
#include "engine/task/waits.h"
#include "engine/tween/tween.h"
#include "features/common/icons/rarity_mark_view.h"
#include "features/common/rewards/rules/bonus_equipment.h"
#include "features/items/equipment/equipment_detail_dialog.h"
#include "pmaster/equipment.pb.h"
#include "ui/effects/appear_animation.h"

namespace economy {

void GachaRewardIconView::Show(const GachaResultEquipmentData& reward) {
  const auto piece = common::CreateFromBonusEquipment(reward.bonus);
  iconView->SetEquipment(*piece);
  iconView->SetNew(reward.isNew);
  // The handler captures its own `piece`, since a click comes long after this method has ended.
  subscriptions << iconView->ObserveClicked().Subscribe([piece](auto) { items::EquipmentDetailDialog().Open(piece); });
  background->SetColor(common::RarityColor(reward.Rarity()));
  background->Object().SetActive(reward.Rarity() >= proto::Rarity::Hr);
  category->Show(piece->Category());
  nameText->SetText(reward.bonus.Name());
  pickupObject->SetActive(reward.isPickup);
  bonusIconObj->SetActive(reward.hasPickupBonus);
  limitbreakValue->Object().SetActive(reward.bonus.equipmentLimitbreak != 0);
  limitbreakValue->SetText(app::Term("Blacksmith/LimitExceededRarity", reward.bonus.equipmentLimitbreak));
}

engine::Task<> GachaResultView::SetGachaRewards(RewardDataList rewards) {
  constexpr size_t kMostInOneRow = 5;
  constexpr double kInterval = 0.06;
  // Both divisions round up, which evens out the rows: 6 rewards give 2 rows of 3, not 5 and 1,
  // and 11 give rows of 4, 4 and 3. The max keeps an empty list from dividing by zero in the next
  // line.
  const size_t usedRows = std::max<size_t>((rewards.size() + kMostInOneRow - 1) / kMostInOneRow, 1);
  const size_t inOneRow = (rewards.size() + usedRows - 1) / usedRows;
  for (size_t i = 0; i < rows.size(); ++i) rows[i]->SetActive(i < usedRows);
  std::vector<engine::Weak<GachaRewardIconView>> icons;
  for (const auto& reward : rewards) {
    // The size still counts only the earlier icons, so with 5 in a row the sixth gets 5 / 5 = 1,
    // the second row. Rewards beyond the last row join it.
    const size_t row = std::min(icons.size() / inOneRow, rows.size() - 1);
    icons.emplace_back(engine::InstantiateChild(*icon, *rows[row]));
    icons.back()->Show(reward);
  }
  for (const auto& each : icons) {
    // An icon can be destroyed during the waits, hence the weak references and this check.
    if (each) each->Appear();
    co_await engine::Seconds(kInterval);
  }
  co_await ui::UntilAppeared(Object());
}

void GachaResultView::ShowGachaCeilingReceivePoint(uint32_t start, uint32_t end) {
  constexpr double kSeconds = 0.6;
  // Also keeps the unsigned `end - start` below from wrapping.
  if (start >= end) return;
  ceilingRoot->SetActive(true);
  gainText->SetText(engine::Format("+{0:#,0}", end - start));
  engine::Tween::Over(kSeconds,
                      [this, start, end](double ratio) {
                        // Rounded for display: from 120 to 130, a ratio of 0.25 gives 122.5 and
                        // shows 123. A ratio of 1 gives exactly `end`.
                        pointsText->SetText(app::Term("Gacha/Points", std::llround(std::lerp(start, end, ratio))));
                      })
      .SetTarget(this)
      .Play();
}

void GachaResultView::ShowNotice(const std::string& text) {
  noticeText->Object().SetActive(!text.empty());
  noticeText->SetText(text);
}

}  // namespace economy
