#include "features/social/chat/window/chat_boilerplate_list_view.h"

#include "audio/se_helper.h"
#include "engine/text/blank.h"

namespace social {

rx::Observable<std::string> ChatBoilerplateView::ObserveClick() const {
  return button->ObserveClick().Select([this](auto) { return text->String(); });
}

void ChatBoilerplateListView::Created() { list.emplace(*content); }

void ChatBoilerplateListView::Show(std::span<const std::string> phrases) {
  if (!Object().IsActive()) audio::SeHelper::SubMenuOpen();
  Object().SetActive(true);
  clicks.Clear();
  std::vector<std::string> shown(phrases.begin(), phrases.end());
  std::erase_if(shown, [](const std::string& phrase) { return engine::IsBlank(phrase); });
  list->SetList(
      shown, [](auto& row, const auto& phrase) { row.SetBoilerplate(phrase); },
      [this](auto& row, const auto&) {
        clicks << row.ObserveClick().Subscribe([this](const std::string& phrase) { selected.OnNext(phrase); });
      });
}

void ChatBoilerplateListView::Hide() {
  if (Object().IsActive()) audio::SeHelper::SubMenuClose();
  Object().SetActive(false);
}

}  // namespace social
