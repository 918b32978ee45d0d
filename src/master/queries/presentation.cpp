/*
 * Thin queries over the tables of things shown to the player: whole tables come straight from
 * MasterRepository, and filtered rows are matched on a single column. TutorialStage::At reads a
 * fixed list of ids instead of a table. View types are cast to uint32_t to match the plain numbers
 * in the rows.
 */
#include "master/queries/presentation.h"

#include "engine/errors.h"
#include "engine/text/format.h"
#include "master/look_up.h"
#include "pmaster/advertising.pb.h"
#include "pmaster/anima.pb.h"
#include "pmaster/condition.pb.h"
#include "pmaster/system.pb.h"

namespace master {

using namespace pmaster;

uint32_t TutorialStage::At(int index) {
  // Valid indexes are 0 to 13: 11 gives 111012, 13 gives 112001, and -1 or 14 throws.
  if (index >= 0 && index < static_cast<int>(Ids.size())) return Ids[index];
  throw engine::ArgumentOutOfRange(engine::Format("Tutorial stage: {0}/{1}", index, Ids.size()), "index");
}

Rows<FunctionalTutorial> TutorialMaster::FindAll() { return MasterRepository::Get<FunctionalTutorial>(); }
RowPtr<FunctionalTutorial> TutorialMaster::FindByPk(uint32_t id) { return FirstWith<&FunctionalTutorial::id>(id); }
List<FunctionalTutorial> TutorialMaster::AllByOrdered() { return SortedBy<&FunctionalTutorial::priority>(FindAll()); }

std::vector<uint32_t> GetResourceIds(const FunctionalTutorial& tutorial) {
  std::vector<uint32_t> ids{tutorial.resource_id_1(), tutorial.resource_id_2(), tutorial.resource_id_3(),
                            tutorial.resource_id_4(), tutorial.resource_id_5()};
  // Cuts the list at the first zero, so ids after a gap are dropped: 7, 0, 9, 0, 0 becomes 7. If
  // all five are set, find returns the end and nothing is erased.
  ids.erase(std::ranges::find(ids, 0u), ids.end());
  return ids;
}

Rows<Movie> MovieMaster::FindAll() { return MasterRepository::Get<Movie>(); }
RowPtr<Movie> MovieMaster::FindByViewType(ViewType viewType) {
  return FirstWith<&Movie::view_type>(static_cast<uint32_t>(viewType));
}
std::string MovieMaster::FindByViewTypeToResourceId(ViewType viewType) {
  const auto movie = FindByViewType(viewType);
  // A row with resource id 0 gives "0"; only a missing row gives the empty text.
  return movie ? std::to_string(movie->resource_id()) : "";
}

Rows<Tips> TipsMaster::FindAll() { return MasterRepository::Get<Tips>(); }
Rows<Tips> TipsMaster::FindAllByViewType(ViewType viewType) {
  return AllWith<&Tips::view_type>(static_cast<uint32_t>(viewType));
}

Rows<Banner> BannerMaster::FindAll() { return MasterRepository::Get<Banner>(); }
Rows<Advertising> AdvertisingMaster::FindAllByAdType(uint32_t type) { return AllWith<&Advertising::ad_type>(type); }

Rows<AnimaArea> AnimaAreaMaster::GetAll() { return MasterRepository::Get<AnimaArea>(); }
Rows<AnimaPage> AnimaPageMaster::FindAllByAnimaAreaId(uint32_t animaAreaId) {
  return AllWith<&AnimaPage::anima_area_id>(animaAreaId);
}

}  // namespace master
