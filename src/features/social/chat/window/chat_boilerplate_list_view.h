// The list of set phrases above the input field. A tap posts a phrase.

#pragma once

#include "engine/rx/subject.h"
#include "engine/ui/button.h"
#include "engine/ui/text.h"
#include "ui/lists/scroll_list_controller.h"

namespace social {

class ChatBoilerplateView : public engine::Component {
 public:
  void SetBoilerplate(const std::string& phrase) { text->SetText(phrase); }
  rx::Observable<std::string> ObserveClick() const;

 private:
  engine::Ref<engine::Button> button{this, "button"};
  engine::Ref<engine::Text> text{this, "text"};
};

class ChatBoilerplateListView : public engine::Component {
 public:
  void Show(std::span<const std::string> phrases);
  void Hide();
  rx::Observable<std::string> ObserveSelectedBoilerPlate() const { return selected; }

 private:
  void Created() override;

  engine::Ref<ui::VerticalScrollView> content{this, "content"};
  std::optional<ui::ScrollListController<ChatBoilerplateView, std::string>> list;
  rx::CompositeDisposable clicks;
  rx::Subject<std::string> selected;
};

}  // namespace social
