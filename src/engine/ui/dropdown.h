// Selects one of several texts from a list that opens when it is touched.

#pragma once

#include "engine/ui/selectable.h"
#include "engine/ui/value_stream.h"

namespace engine {

class ScrollArea;
class Text;
class Toggle;

class Dropdown : public Selectable, public PointerClickHandler, public CancelHandler {
 public:
  Dropdown();
  ~Dropdown() override;

  const std::vector<std::string>& Options() const { return options; }
  void SetOptions(std::vector<std::string> value);
  // The index of the selected option, limited to existing ones.
  int Value() const { return value; }
  void SetValue(int next);
  rx::Observable<int> ObserveValue() const;

  void Show();
  void Hide();
  bool IsShown() const { return static_cast<bool>(shown); }

  void OnPointerClick(PointerEvent& event) override;
  void OnCancel() override { Hide(); }

 protected:
  // Subclasses may modify the list, or create their own.
  virtual SceneObject& CreateList(const ScrollArea& original);
  virtual Toggle& CreateItem(const Toggle& original, SceneObject& parent);

  void Enabled() override;
  void Disabled() override;

 private:
  void ShowChoice();
  void AddItems(SceneObject& list);
  void AddBlocker();

  Setting<std::vector<std::string>> options{this, "options"};
  Setting<int> value{this, "value"};
  Ref<Text> caption{this, "caption", Optional};
  Template<ScrollArea> list{this, "list"};
  Template<Toggle> item{this, "item"};
  ValueStream<int> values{subscriptions};
  Weak<SceneObject> shown, blocker;
};

}  // namespace engine
