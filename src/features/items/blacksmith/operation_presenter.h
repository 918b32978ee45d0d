// The bases of the blacksmith's operations. See docs/blacksmith.md.

#pragma once

#include "engine/task/task_owner.h"
#include "features/items/blacksmith/list/possession_equipment.h"
#include "features/items/blacksmith/parts/decision_button.h"
#include "features/items/blacksmith/parts/display_item.h"
#include "features/items/blacksmith/parts/status_rows.h"
#include "features/items/blacksmith/results/blacksmith_result_view.h"
#include "ui/messages/shown_view.h"

namespace items {

class BlacksmithRootBehaviour;

// Held from a request until its result is closed. A refusal releases all of them, the last one first.
class RequestLocks {
 public:
  explicit RequestLocks(PossessionModel& list);
  // When the result has played. The back key and the marquee stay held.
  void ReleaseInput();

 private:
  rx::Guard backKey, marquee, input, listUpdates;
};

// Lives while its sub-menu is shown, so no choice survives a change of tabs.
class OperationPresenter : public engine::TaskOwner {
 public:
  virtual ~OperationPresenter() = default;
  virtual void Start() = 0;  // opens the list

 protected:
  explicit OperationPresenter(BlacksmithRootBehaviour& root);

  // A result over the screen, for as long as the handle lives.
  template <class TView>
  ui::ShownView<TView> OpenResult() const {
    return ui::ShownView<TView>(scene::Window::Instance().GetChild(scene::Window::Hierarchy::Dialog));
  }
  // Toggles a piece as material, with its sound. One with runes is refused with an alert, unless the offer takes them.
  // Where one material is enough, the new one replaces it; otherwise a full choice takes no more.
  void ToggleMaterial(const LightweightEquipment& piece);
  static void PlaySelection(bool isSelected);
  // Makes the button offer a video in place of the price. `redeem` runs when it has been watched.
  void OfferVideo(DecisionButton& button, proto::AdvertisingType::Enum type, std::function<std::string()> question,
                  std::function<engine::Task<>()> redeem);

  BlacksmithRootBehaviour& root;
  PossessionEquipment& list;
  PossessionModel& choice;
};

// The parts that all operations on one base have. The layout of the derived view places them.
class SingleBaseView : public engine::Component {
 public:
  DisplayItem& BaseItem() const { return *baseItem; }
  DecisionButton& Decision() const { return *decision; }
  void ShowStatus(const StatusRows& rows) { status->Show(rows); }
  // Shows a hint about the next step, or with `isShortage` about a missing material.
  void ShowHelp(std::string text, bool isShortage = false);
  virtual void SetHasBase(bool hasBase) { details->SetActive(hasBase); }

 private:
  engine::Ref<DisplayItem> baseItem{this, "baseItem"};
  engine::Ref<engine::SceneObject> details{this, "details"};  // all that needs a base
  engine::Ref<BlacksmithResultStatusGroup> status{this, "status"};
  engine::Ref<engine::Text> helpText{this, "helpText"};
  engine::Ref<DecisionButton> decision{this, "decision"};
};

// An operation in two phases: the player chooses a base, then its materials. The base is the root's, so it carries over
// to other tabs.
class SingleBasePresenter : public OperationPresenter {
 public:
  void Start() override;

 protected:
  using Record = engine::CheckedShared<const puser::Equipment>;

  // `baseHelp` says which pieces the operation takes.
  SingleBasePresenter(BlacksmithRootBehaviour& root, SingleBaseView& view, SubTitleType menu, std::string baseHelp);

  virtual bool CanBeBase(const puser::Equipment& piece) const;  // by default the rule of its tab
  virtual PossessionOffer BaseOffer() const;                    // the list while a base is chosen
  virtual void PickBase(const LightweightEquipment& piece);     // a tap in that list
  // Opens the list with the materials for this base.
  virtual void SetupMaterialItem(Record base) = 0;
  // Called at most once a frame, after the choice or the owned things changed.
  virtual void ShowPreview(const puser::Equipment& base) = 0;
  // Confirmation, request and result.
  virtual engine::Task<> Decide() = 0;

  // The stored record. A reply replaces it, so one that is kept across a request is the state before.
  Record Base() const;
  void SelectBase();
  // With an empty choice. Returns to the choice of a base when the operation can do no more for this one.
  void SelectMaterials();
  // Lists what is missing, or else shows the hint.
  void ShowHelp(std::string hint, std::vector<std::string> shortages = {});

 private:
  void Refresh();

  SingleBaseView& frame;
  const SubTitleType menu;
  const std::string baseHelp;
};

}  // namespace items
