/*
 * Lets the player pick an opponent from a list held by a shared model. The dialog redraws when the
 * model publishes a list and ends with the chosen rival, or with none if it is closed. A choice
 * travels from the button in a cell through the cell's handler to the dialog. Since the model
 * lives outside the dialog, opening it again with the same model shows the same rivals without a
 * new request.
 */
#include "features/dungeons/arena/players/dungeon_arena_rival_select_dialog.h"

#include "app/text/localized_format_string.h"
#include "app/text/number_text.h"
#include "net/api/ranking_api.h"

namespace dungeons {

// Assigning the new load disposes of the one held before, and with it the wait for the older
// reply.
void DungeonArenaRivalSelectModel::RequestRivalList() { request = Load().Owned(); }

engine::Task<> DungeonArenaRivalSelectModel::Load() {
  const auto reply = co_await net::ArenaApi::GetOpponentList();
  // Publishes a new vector instead of changing the old one, so cells that still hold the earlier
  // list keep valid data.
  rivalList = std::make_shared<const std::vector<DungeonArenaRival>>(reply->list().begin(), reply->list().end());
}

void DungeonArenaRivalView::Created() {
  // Hands over a copy, so the argument stays intact even if the handler leads to this view showing
  // another rival or being destroyed.
  subscriptions << selectButton->ObserveClick().Subscribe([this](auto) { onSelected(DungeonArenaRival(*rival)); });
}

void DungeonArenaRivalView::Show(const DungeonArenaRival& value) {
  rival = value;
  rankText->SetText(app::ToCommaString(value.rank));
  player->Show(value);
}

void DungeonArenaRivalSelectDialogView::Setup(const std::shared_ptr<DungeonArenaRivalSelectModel>& shown,
                                              const Self& self) {
  model = shown;
  rankText->SetText(self.order == 0 ? "-" : app::ToCommaString(self.order));
  combatPower->SetValue(self.combatPower);
  subscriptions << ObserveCloseClicked().Subscribe([this](auto) { SendResult(); })
                << reloadButton->ObserveClick().Subscribe([this](auto) { model->RequestRivalList(); })
                << model->ObserveRivalList().Subscribe([this](const auto& list) { ResetRivalList(list); });
  // Comes after the subscriptions, so the list is already being observed when the request starts.
  // An empty list counts as none and is asked for again on the next opening.
  if (model->IsRivalListEmpty()) model->RequestRivalList();
}

void DungeonArenaRivalSelectDialogView::ResetRivalList(const DungeonArenaRivalSelectModel::RivalList& list) {
  scrollView->Object().SetActive(list != nullptr);
  if (!list) return;
  scrollView->UseCells<DungeonArenaRivalView>();
  const auto update = [list](engine::SceneObject& cell, int index) {
    cell.Get<DungeonArenaRivalView>()->Show((*list)[static_cast<size_t>(index)]);
  };
  // The handler need not be set again at each update, because a click passes on whichever rival
  // the cell shows at that moment.
  const auto created = [this](engine::SceneObject& cell, int) {
    cell.Get<DungeonArenaRivalView>()->OnSelected([this](const DungeonArenaRival& rival) { SendResult(rival); });
  };
  scrollView->ResetList(static_cast<int>(list->size()), update, created, true);
}

rx::Disposable DungeonArenaRivalSelectDialog::Open(const std::shared_ptr<DungeonArenaRivalSelectModel>& model,
                                                   const DungeonArenaRivalSelectDialogView::Self& self,
                                                   std::function<void(const DungeonArenaRival&)> onSelected) {
  return ui::OpenChoice<DungeonArenaRivalSelectDialogView>(
      [model, self](DungeonArenaRivalSelectDialogView& view) { view.Setup(model, self); }, std::move(onSelected));
}

}  // namespace dungeons
