/*
 * Switches a monster's nodes on and off by form and, in the derived view, hands that form's
 * emission to the renderer controller. The controller must be set before SetForm, or the emission
 * is skipped.
 */
#include "figures/models/form_change_view.h"

#include "engine/errors.h"
#include "engine/text/format.h"
#include "figures/models/mesh_renderer_controller.h"

namespace figures {

void FormChangeView::SetForm(int form) {
  if (form < 0 || form >= GetFormCount())
    throw engine::ArgumentOutOfRange(engine::Format("{0} has no form {1}.", Object().Name(), form), "form");
  const std::vector<std::string>& shown = forms.Get()[static_cast<size_t>(form)];
  // Walks the lists of every form, so nodes of the previous form get hidden too. A name shared by
  // two forms stays active for both.
  for (const auto& names : forms.Get()) {
    for (const std::string& name : names) {
      if (auto* const node = Object().FindRecursively(name))
        node->SetActive(std::ranges::find(shown, name) != shown.end());
    }
  }
}

void FormChangeMatarialView::SetForm(int form) {
  FormChangeView::SetForm(form);
  if (!renderers) return;
  const glm::vec2 emission = emissions->at(static_cast<size_t>(form));
  renderers->SetDefaultEmisstionParamater(emission.x, emission.y);
}

void FormChangeMatarialView::SetMeshRendererController(MeshRendererController& controller) { renderers = controller; }

}  // namespace figures
