#include "features/character/decks/edit/deck_edit_context.h"

#include "audio/se_helper.h"
#include "features/character/decks/rules/deck_helper.h"
#include "features/items/equipment/equipment_detail_dialog.h"
#include "net/api/job_api.h"
#include "ui/alerts/alert_dialog.h"

namespace character {

items::EquipmentState EquipmentStateProviderForDeckScene::GetEquipmentState(uint64_t id) const {
  const auto state = DeckEquipmentStateProvider::GetEquipmentState(id);
  return state == items::EquipmentState::EquippedAsOther ? items::EquipmentState::Free : state;
}

engine::Task<> ApplyDeckEdit(DeckEdit edit) {
  if (edit.refusal) ui::OpenOk(*edit.refusal);
  if (!edit.record) co_return;
  co_await net::DeckApi::JobDeckSet(*edit.record);
  if (edit.placed) DeckHelper::PlayVoice(edit.placed->Master());
}

rx::Disposable OpenSlotDetail(const items::EquipmentPtr& equipment) {
  audio::SeHelper::Ok();
  return ui::Owned(items::EquipmentDetailDialog().Open(equipment, {.editable = true, .enableMenu = true}));
}

}  // namespace character
