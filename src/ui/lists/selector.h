// A list of models from which the player selects one. Models are compared by identity:
//
//   class AreaOption : public ui::SelectorOption<Area> { void Show(const Area& area) override; };
//   class AreaSelector : public ui::Selector<AreaOption, Area> {};
//
//   const auto areas = selector->SetModels(models);
//   subscriptions << areas->ObserveSelected().Subscribe([this](const auto& area) { ShowStages(*area); });

#pragma once

#include "engine/rx/subject.h"
#include "engine/ui/button.h"
#include "ui/lists/dynamic_scroll_view.h"

namespace ui {

template <class TModel>
class SelectableModelCollection {
 public:
  using ModelPtr = std::shared_ptr<const TModel>;

  explicit SelectableModelCollection(std::vector<ModelPtr> models) : models(std::move(models)) {}

  const std::vector<ModelPtr>& Models() const { return models; }
  void Select(const ModelPtr& model) {
    marked = model;
    selected = model;
  }
  // Keeps the visible selection, but emits the next one even for the same model.
  void ResetSelection() { selected = nullptr; }
  rx::Observable<ModelPtr> ObserveSelected() const {
    return selected.Observe().Where([](const ModelPtr& model) { return model != nullptr; });
  }
  rx::Observable<ModelPtr> ObserveMarked() const { return marked.Observe(); }

 private:
  const std::vector<ModelPtr> models;
  rx::ReactiveProperty<ModelPtr> selected, marked;
};

// The view of an option.
template <class TModel>
class SelectorOption : public engine::Component {
 public:
  virtual void Show(const TModel& model) = 0;
  virtual void Mark(bool isSelected) {
    if (contentsOnSelected) contentsOnSelected->SetActive(isSelected);
    if (contentsOnNotSelected) contentsOnNotSelected->SetActive(!isSelected);
  }
  rx::Observable<rx::Unit> ObserveClicked() const { return clickListener->ObserveClick(); }

 private:
  engine::Ref<engine::Button> clickListener{this, "clickListener"};
  engine::Ref<engine::SceneObject> contentsOnSelected{this, "contentsOnSelected", engine::Optional};
  engine::Ref<engine::SceneObject> contentsOnNotSelected{this, "contentsOnNotSelected", engine::Optional};
};

template <class TOption, class TModel>
class Selector : public DynamicScrollView<TOption, std::shared_ptr<const TModel>> {
 public:
  using ModelPtr = std::shared_ptr<const TModel>;
  using CollectionPtr = std::shared_ptr<SelectableModelCollection<TModel>>;

  // Replaces the options and clears the selection.
  CollectionPtr SetModels(std::vector<ModelPtr> models) {
    const auto collection = std::make_shared<SelectableModelCollection<TModel>>(std::move(models));
    this->Clear();
    for (const ModelPtr& model : collection->Models()) this->Add()->Connect(model);
    current = collection;
    return collection;
  }
  rx::Observable<CollectionPtr> ObserveModels() const {
    return current.Observe().Where([](const CollectionPtr& collection) { return collection != nullptr; });
  }

 private:
  rx::Disposable MakeRelation(TOption& option, const ModelPtr& model) final {
    const CollectionPtr collection = current.Value();
    option.Show(*model);
    const auto marks = collection->ObserveMarked().Subscribe(
        [&option, model](const ModelPtr& marked) { option.Mark(marked == model); });
    const auto clicks = option.ObserveClicked().Subscribe([collection, model](auto) { collection->Select(model); });
    return rx::Disposable([marks, clicks] {
      marks.Dispose();
      clicks.Dispose();
    });
  }

  rx::ReactiveProperty<CollectionPtr> current;
};

}  // namespace ui
