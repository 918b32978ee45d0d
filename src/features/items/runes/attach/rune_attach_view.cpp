#include "features/items/runes/attach/rune_attach_view.h"

#include "app/stored_data/stored_context.h"
#include "features/items/equipment/rules/user_equipment.h"
#include "master/queries/boosts.h"
#include "pmaster/passive_skill.pb.h"

namespace items {

void BlacksmithRuneAttachView::Started() {
  subscriptions << master::BoostMaster::ObserveBoostAvailable(app::StoredContext::Instance(),
                                                              proto::BoostSourceMain::RuneDetachCost)
                       .Subscribe([this](const pmaster::Boost* campaign) {
                         boostCampaignRoot->SetShow(campaign != nullptr);
                         if (campaign) boostCampaignRoot->SetValueByRate(campaign->op_value());
                       });
}

void BlacksmithRuneAttachView::SetEquipment(const puser::Equipment& equipment, const RuneTable& runes) {
  const auto records = EquipmentRune::Create(equipment, MasterOf(equipment), runes);
  for (int i = 0; i < kRuneSlotCount; ++i) {
    Slot(i).Object().SetActive(records[i].slotType != proto::RuneSlotType::None);
    Slot(i).Setup(records[i], i >= RuneSlotNum(equipment), i == kRuneSlotCount - 1);
  }
  allDetachButton->SetInteractable(AnyEquipRune(equipment));
}

void BlacksmithRuneAttachView::SetHasBase(bool hasBase) {
  SingleBaseView::SetHasBase(hasBase);
  allDetachButton->Object().SetActive(hasBase);
}

}  // namespace items
