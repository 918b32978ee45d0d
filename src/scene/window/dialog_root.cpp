#include "scene/window/dialog_root.h"

#include <algorithm>

#include "engine/scene/scene_object.h"
#include "scene/keep_this_frame.h"

namespace scene {

void DialogRoot::Request(const std::shared_ptr<IDialog>& dialog) {
  if (list.empty()) {
    active = true;
    blind->SetActive(true);
  } else {
    list.back()->ChangeParent(*root);
    blind->MoveToFront();
  }
  list.push_back(dialog);
  watches << dialog->ObserveDisposed().First().Subscribe([this, gone = dialog.get()](auto) { Remove(gone); });
  dialog->Show(*blind);  // it may be over before this is
}

void DialogRoot::DisposeAll() {
  // From the bottom up, so that none comes to the top on the way.
  for (const auto& dialog : std::vector(list)) dialog->Dispose();
}

void DialogRoot::Remove(const IDialog* dialog) {
  const auto found = std::ranges::find(list, dialog, &std::shared_ptr<IDialog>::get);
  if (found == list.end()) return;
  const bool wasOnTop = found + 1 == list.end();
  KeepThisFrame(*found);
  list.erase(found);
  if (!wasOnTop) return;
  if (!blind) return;  // the whole window goes
  if (!list.empty()) return list.back()->ChangeParent(*blind);
  blind->SetActive(false);
  active = false;
}

}  // namespace scene
