#include "features/guild/castle/facility/facility_status_view.h"

#include "app/text/localized_format_string.h"
#include "engine/scene/scene_object.h"
#include "engine/ui/theme.h"

namespace guild {
namespace {

using app::Term;

// By proto::GuildFacilityType, from the obelisk to the guild hall.
constexpr const char* kGlyphs[] = {"obelisk", "castle", "wall",  "shop",   "home",  "anvil",
                                   "target",  "book",   "tower", "temple", "banner"};

}  // namespace

engine::SpritePtr PictureOf(Facility facility) { return engine::Glyph(kGlyphs[facility - 1]); }

void GuildCastleFacilityStatusInfoListView::Show(const FacilityEffect& effect) const {
  name->SetText(Term(effect.name));
  value->SetDefaultValue(effect.Text());
}

void GuildCastleFacilityStatusInfoListView::ShowDifference(const FacilityEffect& before,
                                                           const FacilityEffect& after) const {
  name->SetText(Term(before.name));
  value->SetDifferenceValue(before.Text(), after.Text());
}

void GuildCastleFacilityStatusNodeView::ShowFacility(Facility facility) const {
  picture->SetSprite(PictureOf(facility));
  facilityName->SetText(GuildCastle::GetFacilityName(facility));
}

void GuildCastleFacilityStatusNodeView::ShowLevel(Facility facility, uint32_t level) const {
  ShowFacility(facility);
  if (level == GuildCastle::GetFacilityMaxlv(facility))
    levels->SetMaxText();
  else
    levels->SetDefaultValue(Term("Guild/Level", level));
  const auto effects = EffectsOf(facility, level);
  for (size_t i = 0; i < infos.size(); ++i) {
    infos[i]->Object().SetActive(i < effects.size());
    if (i < effects.size()) infos[i]->Show(effects[i]);
  }
}

void GuildCastleFacilityStatusNodeView::ShowNextLevel(Facility facility, uint32_t level) const {
  ShowLevel(facility, level);
  levels->SetDifferenceValue(Term("Guild/Level", level), Term("Guild/Level", level + 1));
  const auto before = EffectsOf(facility, level), after = EffectsOf(facility, level + 1);
  for (size_t i = 0; i < std::min(before.size(), after.size()); ++i) infos[i]->ShowDifference(before[i], after[i]);
}

}  // namespace guild
