#include "ui/controls/sort_dialog.h"

#include "app/text/localized_format_string.h"
#include "ui/dialogs/open_closable.h"

namespace ui {

engine::Task<std::optional<SortChoice>> SortDialogView::Ask(std::vector<std::string> keys, SortChoice now) {
  return AskClosable<SortDialogView>([=](auto& view) { view.Show(keys, now); });
}

SortDialogView::~SortDialogView() = default;

void SortDialogView::Created() {
  subscriptions << ObserveCloseClicked().Subscribe([this](auto) { SendResult(); });
  subscriptions << buttonOk->ObserveClick().Subscribe([this](auto) { SendResult(chosen); });
}

void SortDialogView::Show(const std::vector<std::string>& keys, SortChoice now) {
  chosen = now;
  const auto setUp = [this](TabButtonGroup& tabs, const std::vector<std::string>& names, size_t selected, auto choose) {
    std::vector<TabNodePtr> nodes;
    for (const std::string& name : names) {
      const auto node = nodes.emplace_back(std::make_shared<TabButtonGroupNode>(name));
      subscriptions << node->onSelect.Subscribe([choose, index = nodes.size() - 1](auto) { choose(index); });
    }
    tabs.Setup(nodes);
    tabs.SelectNode(selected, false);
  };
  setUp(*sortKeyTabs, keys, now.key, [this](size_t index) { chosen.key = index; });
  setUp(*sortOrderTabs, {app::Term("Sort/Descending"), app::Term("Sort/Ascending")}, now.isAscending ? 1 : 0,
        [this](size_t index) { chosen.isAscending = index == 1; });
}

}  // namespace ui
