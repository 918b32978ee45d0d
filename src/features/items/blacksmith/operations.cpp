/*
 * Maps sub-menus to the view and the presenter that carry them out. BuildOperation looks the
 * sub-menu up in a constant table and calls the function of its entry, which instantiates the view
 * under the parent and then makes a presenter for it. The presenter isn't started here, so the
 * caller still has to call Start.
 */
#include "features/items/blacksmith/operations.h"

#include "features/items/enhancement/batch_level_up/batch_level_presenter.h"
#include "features/items/enhancement/enhance/enhance_presenter.h"
#include "features/items/enhancement/inheritance/inheritance_presenter.h"
#include "features/items/enhancement/level_up/level_presenter.h"
#include "features/items/enhancement/limit_break/limit_break_presenter.h"
#include "features/items/runes/attach/rune_attach_presenter.h"
#include "features/items/runes/rarity_up/rune_rarity_up_presenter.h"
#include "features/items/synthesis/lr_evolution/lr_evolution_presenter.h"
#include "features/items/synthesis/options/option_change_presenter.h"
#include "features/items/synthesis/rank_up/batch_rank_presenter.h"
#include "features/items/synthesis/rank_up/rank_presenter.h"
#include "features/items/synthesis/skills/skill_level_presenter.h"
#include "features/items/synthesis/synthetic/batch_synthetic_presenter.h"
#include "features/items/synthesis/synthetic/synthetic_presenter.h"

namespace items {
namespace {

// Each pair of types gives a function with the same signature, which lets one table hold them all.
// The presenter is returned as its base type, though the shared pointer still destroys it as
// TPresenter.
template <class TView, class TPresenter>
Operation MakeOperation(BlacksmithRootBehaviour& root, engine::SceneObject& parent) {
  // The view has to come first, because the presenter takes it by reference. The result refers to
  // the view only weakly and shares ownership of the presenter alone.
  TView& view = engine::Instantiate(ui::ResidentView<TView>(), &parent);
  return {view.Object(), std::make_shared<TPresenter>(root, view)};
}

// A new operation needs an entry here. The entries are plain function pointers, so nothing is
// built until one is called. Two sub-menus share SyntheticPresenter, and neither it nor its view
// is passed the sub-menu that was asked for.
constexpr struct {
  SubTitleType menu;
  Operation (*make)(BlacksmithRootBehaviour&, engine::SceneObject&);
} kOperations[] = {
    {SubTitleType::LevelUp, MakeOperation<BlacksmithLevelView, LevelPresenter>},
    {SubTitleType::BatchLevelUp, MakeOperation<BlacksmithBatchLevelView, BatchLevelPresenter>},
    {SubTitleType::Enhancement, MakeOperation<BlacksmithEnhancedView, EnhancePresenter>},
    {SubTitleType::Inheritance, MakeOperation<BlacksmithInheritanceView, InheritancePresenter>},
    {SubTitleType::LimitBreak, MakeOperation<BlacksmithLimitExceededView, LimitBreakPresenter>},
    {SubTitleType::RankUp, MakeOperation<BlacksmithRankView, RankPresenter>},
    {SubTitleType::BatchRankUp, MakeOperation<BlacksmithBatchRankView, BatchRankPresenter>},
    {SubTitleType::LREvolution, MakeOperation<BlacksmithLREvolutionView, LREvolutionPresenter>},
    {SubTitleType::SkillLvUp, MakeOperation<BlacksmithSkillLevelView, SkillLevelPresenter>},
    {SubTitleType::OptionChange, MakeOperation<BlacksmithOptionChangeView, OptionChangePresenter>},
    {SubTitleType::UnitSynthetic, MakeOperation<BlacksmithSyntheticView, SyntheticPresenter>},
    {SubTitleType::EquipmentSynthetic, MakeOperation<BlacksmithSyntheticView, SyntheticPresenter>},
    {SubTitleType::BatchSynthetic, MakeOperation<BlacksmithBatchSyntheticView, BatchSyntheticPresenter>},
    {SubTitleType::RuneAttach, MakeOperation<BlacksmithRuneAttachView, RuneAttachPresenter>},
    {SubTitleType::RuneRarityUp, MakeOperation<BlacksmithRuneRarityUpView, RuneRarityUpPresenter>},
};

}  // namespace

Operation BuildOperation(SubTitleType menu, BlacksmithRootBehaviour& root, engine::SceneObject& parent) {
  // The first match wins, so a second entry for the same sub-menu would never be reached.
  for (const auto& operation : kOperations) {
    if (operation.menu == menu) return operation.make(root, parent);
  }
  return {};
}

}  // namespace items
