// The grid of icons in which screens list what the player owns. The view is the frame; an InventoryIconList binds
// models to its recycled icons:
//
//   engine::Ref<items::InventoryIconListView> list{this, "list"};
//
//   items::InventoryIconList<common::ItemIconView, Item> icons{*list, [](auto& icon, const Item& item) { … }};
//   icons.SetSelectedStateProvider([this](const Item& item) { return model.ObserveChosen(item); });
//   icons.SetList(owned);
//   subscriptions << icons.ObserveSelected().Subscribe([this](const Item& item) { Choose(item); });

#pragma once

#include <functional>
#include <unordered_map>
#include <vector>

#include "engine/rx/subject.h"
#include "engine/ui/text.h"
#include "ui/lists/scroll_list_controller.h"

namespace items {

class InventoryIconListView : public engine::Component {
 public:
  void Show() { Object().SetActive(true); }
  void Hide() { Object().SetActive(false); }

  // Shown while the list is empty.
  void SetEmptyMessage(std::string text) { emptyText->SetText(std::move(text)); }
  // The line above the icons. An empty text hides it.
  void SetInformation(const std::string& text);

  ui::ScrollView& ScrollView() const { return *scrollView; }

 private:
  engine::Ref<ui::VerticalScrollView> scrollView{this, "scrollView"};
  engine::Ref<engine::Text> emptyText{this, "emptyText"};
  engine::Ref<engine::Text> informationText{this, "informationText"};

  template <class, class>
  friend class InventoryIconList;
};

// An icon needs ObserveClicked(). Long presses and each provider work with icons that have the matching functions.
template <class TView, class TModel>
class InventoryIconList {
 public:
  using UpdatedNode = std::function<void(TView& icon, const TModel& model)>;
  // How one model's icon is marked, now and later. It may be empty.
  template <class T>
  using Provider = std::function<rx::Observable<T>(const TModel& model)>;

  InventoryIconList(InventoryIconListView& view, UpdatedNode updatedNode)
      : view(view), controller(view.ScrollView()), updatedNode(std::move(updatedNode)) {}

  void SetList(std::vector<TModel> models, bool scrollReset = false);
  void ClearList();
  // Fills the visible icons again, for a change that leaves the list as it is.
  void Refresh();

  // Visible icons follow a new provider at once.
  void SetSelectedStateProvider(Provider<bool> provider) { Replace(selectedProvider, std::move(provider)); }
  void SetFrameColorProvider(Provider<engine::Color> provider) { Replace(frameColorProvider, std::move(provider)); }
  void SetNewLabelStateProvider(Provider<bool> provider) { Replace(newLabelProvider, std::move(provider)); }
  void SetButtonInteractableProvider(Provider<bool> provider) { Replace(interactableProvider, std::move(provider)); }
  // For anything else that holds while an icon shows one model, such as being a tutorial's target.
  using NodeMaker = std::function<rx::Disposable(TView& icon, const TModel& model)>;
  void SetNodeMaker(NodeMaker maker) { Replace(nodeMaker, std::move(maker)); }

  // Sets the action of a long press on an icon. Without one, a long press counts as a click.
  void SetOnLongPressed(std::function<void(const TModel& model)> act) { Replace(onLongPressed, std::move(act)); }

  rx::Observable<TModel> ObserveSelected() const { return onSelect; }

 private:
  template <class T>
  void Replace(T& provider, T next) {
    provider = std::move(next);
    Refresh();
  }
  void Bind(TView& icon, const TModel& model);
  void FollowProviders(TView& icon, const TModel& model, rx::CompositeDisposable& binding);

  template <class T, class Show>
  static rx::Disposable Follow(const Provider<T>& provider, const TModel& model, const T& fallback, Show show) {
    if (provider) return provider(model).DistinctUntilChanged().Subscribe(show);
    show(fallback);
    return {};
  }

  engine::Weak<InventoryIconListView> view;
  ui::ScrollListController<TView, TModel> controller;
  UpdatedNode updatedNode;
  Provider<bool> selectedProvider, newLabelProvider, interactableProvider;
  Provider<engine::Color> frameColorProvider;
  NodeMaker nodeMaker;
  std::function<void(const TModel&)> onLongPressed;
  rx::Subject<TModel> onSelect;
  std::unordered_map<const TView*, rx::CompositeDisposable> bindings;
};

template <class TView, class TModel>
void InventoryIconList<TView, TModel>::SetList(std::vector<TModel> models, bool scrollReset) {
  bindings.clear();
  view->emptyText->Object().SetActive(models.empty());
  const auto bind = [this](TView& icon, const TModel& model) { Bind(icon, model); };
  controller.SetList(std::move(models), bind, {}, scrollReset);
}

template <class TView, class TModel>
void InventoryIconList<TView, TModel>::ClearList() {
  bindings.clear();
  controller.ClearList();
}

template <class TView, class TModel>
void InventoryIconList<TView, TModel>::Refresh() {
  for (const auto& [icon, model] : controller.GetPairs()) {
    if (icon) Bind(*icon, model);
  }
}

template <class TView, class TModel>
void InventoryIconList<TView, TModel>::Bind(TView& icon, const TModel& model) {
  rx::CompositeDisposable& binding = bindings[&icon];
  binding.Clear();
  updatedNode(icon, model);
  FollowProviders(icon, model, binding);
  // The model is copied because an observer may rebind this icon.
  binding << icon.ObserveClicked().Subscribe([this, model](auto) { onSelect.OnNext(TModel(model)); });
  if constexpr (requires { icon.ObserveLongPressed(); }) {
    if (onLongPressed)
      binding << icon.ObserveLongPressed().Subscribe([this, model](auto) { onLongPressed(TModel(model)); });
  }
  if (nodeMaker) binding << nodeMaker(icon, model);
}

template <class TView, class TModel>
void InventoryIconList<TView, TModel>::FollowProviders(TView& icon, const TModel& model,
                                                       rx::CompositeDisposable& binding) {
  const engine::Weak<TView> weak(icon);
  if constexpr (requires { icon.ActivateSelectedAnimation(); }) {
    binding << Follow(selectedProvider, model, false, [weak](bool isSelected) {
      if (weak) isSelected ? weak->ActivateSelectedAnimation() : weak->DeactivateSelectedAnimation();
    });
  }
  if constexpr (requires { icon.DefaultFrameColor(); }) {
    binding << Follow(frameColorProvider, model, engine::Color(icon.DefaultFrameColor()), [weak](const auto& color) {
      if (weak) weak->SetFrameColor(color);
    });
  }
  if constexpr (requires { icon.ActivateNewLabel(); }) {
    binding << Follow(newLabelProvider, model, false, [weak](bool isNew) {
      if (weak) isNew ? weak->ActivateNewLabel() : weak->DeactivateNewLabel();
    });
  }
  if constexpr (requires { icon.SetButtonInteractable(true); }) {
    if (!interactableProvider) return;
    binding << interactableProvider(model).Subscribe([weak](bool isInteractable) {
      if (weak) weak->SetButtonInteractable(isInteractable);
    });
  }
}

}  // namespace items
