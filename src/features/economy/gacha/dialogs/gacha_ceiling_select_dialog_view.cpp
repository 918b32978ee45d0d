#include "features/economy/gacha/dialogs/gacha_ceiling_select_dialog_view.h"

#include "features/common/rewards/item_get.h"
#include "features/common/rewards/rules/bonus_factory.h"
#include "features/economy/gacha/rules/gacha_repository.h"
#include "master/master_cache.h"
#include "master/queries/equipment.h"
#include "net/api/shop_api.h"
#include "proto/nocontent.pb.h"
#include "ui/alerts/alert_dialog.h"

namespace economy {
namespace {

items::EquipmentPtr AsHandedOut(const pmaster::GachaPool& candidate) {
  return items::LightweightEquipment::SimulateNormalGrowth(*master::MasterCache::GetEquipment(candidate.equipment_id()),
                                                           candidate);
}

common::Bonus RewardOf(const items::LightweightEquipment& piece) {
  return common::BonusFactory::Create({.type = common::BonusType::Equipment,
                                       .id = piece.User().equipment_id(),
                                       .rarity = piece.User().rarity(),
                                       .equipmentLevel = piece.User().level(),
                                       .equipmentEnhancement = piece.User().enhancement()});
}

}  // namespace

void GachaCeilingSelectItemNode::Show(const pmaster::GachaPool& candidate, uint32_t ownedPoint,
                                      std::function<void()> onSelect) {
  equipment->SetEquipment(AsHandedOut(candidate));
  pointsText->SetText(app::Term("Gacha/Points", candidate.exchange_point()));
  selectButton->SetInteractable(ownedPoint >= candidate.exchange_point());
  selection = selectButton->ObserveClick().Subscribe([onSelect = std::move(onSelect)](auto) { onSelect(); });
}

void GachaCeilingSelectDialogView::Show(const GachaModel& shown) {
  gacha = shown;
  const auto start = app::AppDateTime::ParseDateTime(gacha->Master().start_date());
  const auto end = app::AppDateTime::ParseDateTime(gacha->Master().end_date());
  txtExchangePeriod->SetText(app::AppDateTime::IsIndefinite(end) ? app::Term("Gacha/ExchangePeriodIndefinite")
                                                                 : app::Term("Gacha/ExchangePeriod", start, end));
  scrollList.emplace(*scrollView);
  ShowPoints();
  RunOn(rx::Observable<const pmaster::GachaPool*>(selected),
        [this](const pmaster::GachaPool* candidate) { return ExecuteExchangeAsync(candidate); });
}

void GachaCeilingSelectDialogView::ShowPoints() {
  txtOwnedPoint->SetText(app::Term("Gacha/Points", gacha->GetOwnedPoint()));
  scrollList->SetList(gacha->ExchangeCandidates(), [this](GachaCeilingSelectItemNode& row, const auto* candidate) {
    row.Show(*candidate, gacha->GetOwnedPoint(), [this, candidate] { selected.OnNext(candidate); });
  });
}

engine::Task<> GachaCeilingSelectDialogView::ExecuteExchangeAsync(const pmaster::GachaPool* candidate) {
  const auto piece = AsHandedOut(*candidate);
  const uint32_t owned = gacha->GetOwnedPoint();
  if (!co_await ui::Confirm(app::Term("Gacha/ConfirmSelectedMemberBySpendingPoints", master::GetName(piece->Master()),
                                      owned, owned - candidate->exchange_point())))
    co_return;

  co_await net::GachaApi::Exchange(gacha->Id(), candidate->id(), candidate->group_id(), candidate->seq());
  if (IsDestroyed()) co_return;
  gacha = GachaRepository::CreateGacha(gacha->Master());
  ShowPoints();
  const common::ItemGetOptions options{.title = app::Term("Gacha/GachaCeilingTitleReward"),
                                       .rewardDeliveryType = master::RewardDeliveryType::MaxAsEquipment};
  co_await common::ItemGet::Open(common::Bonuses(1, RewardOf(*piece)), options);
}

}  // namespace economy
