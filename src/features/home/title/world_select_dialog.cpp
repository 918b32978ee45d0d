/*
 * Starts the requests to all worlds at once, before any row exists, and lets each row show its
 * world's reply as it arrives. A click sends the world's number and closing sends 0, so no world
 * may have the number 0. The returned Disposable is the lasting owner of the worlds, so the caller
 * must keep it while the list is in use.
 */
#include "features/home/title/world_select_dialog.h"

#include "app/build_information/server_information.h"
#include "engine/scene/scene_object.h"
#include "engine/ui/scroll_area.h"
#include "features/home/title/world_information.h"
#include "features/home/title/world_select_node_view.h"
#include "ui/lists/scroll_view.h"

namespace home {

WorldSelectDialog::WorldSelectDialog() = default;
WorldSelectDialog::~WorldSelectDialog() = default;

rx::Disposable WorldSelectDialog::Setup() {
  const auto& group = app::ServerInformation::Instance().CurrentWorld();
  const uint32_t latest = group.GetLatestApiDomain().number;
  const auto worlds = std::make_shared<std::vector<std::unique_ptr<WorldInformation>>>();
  // Starts without a task; the first world that can't reach the network fills it for the others.
  const auto offline = std::make_shared<engine::Task<bool>>();
  for (const auto& domain : group.apiDomains)
    worlds->push_back(std::make_unique<WorldInformation>(domain, latest, offline));

  const auto shown = std::make_shared<rx::CompositeDisposable>();
  *shown << ObserveCloseClicked().Subscribe([this](auto) { SendResult(0); });
  scrollView->UseCells<WorldSelectNodeView>();
  scrollView->ResetList(
      static_cast<int>(worlds->size()),
      [known = std::weak_ptr(worlds)](engine::SceneObject& cell, int index) {
        // The list's callback can outlive the worlds, so it holds them weakly and leaves the cell
        // unchanged once they are gone.
        if (const auto list = known.lock())
          cell.Get<WorldSelectNodeView>()->Show(*list->at(static_cast<size_t>(index)));
      },
      [this, shown](engine::SceneObject& cell, int) {
        *shown << cell.Get<WorldSelectNodeView>()->ObserveClicked().Subscribe(
            [this](uint32_t number) { SendResult(number); });
      });
  return rx::Disposable([shown, worlds] { shown->Dispose(); });
}

}  // namespace home
