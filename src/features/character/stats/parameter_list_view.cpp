/*
 * Fills a column of rows with stats or passive skills, and switches its own object off when there
 * is nothing to list. Both stat methods first narrow the requested kinds to those that the base
 * and the enhanced set share, then hand the survivors to the row list, whose callback reads the
 * values again. Rows keep the order of the requested kinds.
 */
#include "features/character/stats/parameter_list_view.h"

#include "engine/log.h"
#include "engine/text/format.h"
#include "engine/text/names.h"

namespace character {
namespace {

std::vector<Parameter> KindsInBoth(ParameterListView::Kinds kinds, const ParameterSet& base,
                                   const ParameterSet& enhanced, bool excludeEmptyValue) {
  // With excludeEmptyValue a kind needs a nonzero value in both sets, so a base of 0 that rises to
  // 50 gets no row.
  const auto has = [=](const ParameterSet& set, Parameter kind) {
    return excludeEmptyValue ? set.Get(kind) != 0 : set.Contains(kind);
  };
  std::vector<Parameter> shown;
  for (const Parameter kind : kinds) {
    if (!has(base, kind)) continue;
    if (has(enhanced, kind))
      shown.push_back(kind);
    else
      engine::LogInfo(engine::Format("EnhancedValue {0} is empty.", engine::EnumName(kind)));
  }
  return shown;
}

}  // namespace

void ParameterListView::SetParameters(Kinds kinds, const ParameterSet& base, const ParameterSet& enhanced,
                                      bool excludeEmptyValue) {
  const auto shown = KindsInBoth(kinds, base, enhanced, excludeEmptyValue);
  Object().SetActive(!shown.empty());
  rows->ForEach(shown, [&](ParameterElementView& row, Parameter kind) {
    // The row takes the gain, not the enhanced total: base 100 and enhanced 130 give 100 and 30.
    row.Set(kind, base.Get(kind), enhanced.Get(kind) - base.Get(kind), true);
  });
}

void ParameterListView::SetParametersAwakening(Kinds kinds, const ParameterSet& base, const ParameterSet& enhanced,
                                               bool isMinus, bool isShowEnhancedPlus) {
  // Passing false keeps a kind whose value is 0, as long as both sets contain it.
  const auto shown = KindsInBoth(kinds, base, enhanced, false);
  Object().SetActive(!shown.empty());
  rows->ForEach(shown, [&](ParameterElementView& row, Parameter kind) {
    row.Set(kind, isMinus ? enhanced.Get(kind) - base.Get(kind) : base.Get(kind), isShowEnhancedPlus);
  });
}

void ParameterListView::SetPassiveSkills(master::Rows<pmaster::PassiveSkill> skills) {
  Object().SetActive(!skills.empty());
  rows->ForEach(skills, [](ParameterElementView& row, const pmaster::PassiveSkill* skill) { row.SetPassive(*skill); });
}

}  // namespace character
