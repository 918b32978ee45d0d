// Putting tokens into animas, and the rewards of their areas.

#include "features/character/animas/rules/anima.h"
#include "master/look_up.h"
#include "master/master_cache.h"
#include "master/queries/presentation.h"
#include "pmaster/anima.pb.h"
#include "world/belongings.h"
#include "world/conditions.h"
#include "world/handlers/economy/presents.h"
#include "world/routes.h"

namespace world {
namespace {

uint32_t PutInto(Request& request, uint32_t animaId) {
  const auto& list = request.Data().anima().list();
  return list.contains(animaId) ? list.at(animaId).put() : 0;
}

// As many tokens as the player has, or as the last level needs.
void PutTokens(Request& request) {
  for (const uint32_t id : request.Numbers("anima_page_id")) {
    const auto& page = Existing(master::FirstWith<&pmaster::AnimaPage::id>(id));
    const uint32_t put = PutInto(request, id), total = character::AnimaLevelTable(id).GetTotalRequiredToken();
    const uint32_t owned = Owned(*request.Data().mutable_item(), page.item_id()).quantity();
    const uint32_t added = std::min(owned, total - std::min(put, total));
    if (added == 0) continue;
    TakeItem(request, page.item_id(), added);
    puser::Anima& record = (*request.Data().mutable_anima()->mutable_list())[id];
    record.set_id(id);
    record.set_put(put + added);
    if (record.put() == total) CountCondition(request, proto::ConditionTypeID::AnimaPageComplete);
  }
}

void ReceiveAreaReward(Request& request) {
  const auto& area = Existing(master::FirstWith<&pmaster::AnimaArea::id>(request.Number("anima_area_id")));
  const auto* const step = std::ranges::find(character::kAnimaAreaRewardSteps, request.Number("target"),
                                             &character::AnimaAreaRewardStep::key);
  Require(step != std::end(character::kAnimaAreaRewardSteps), "there is no such reward");
  character::AnimaProgress progress;
  for (const auto* page : master::AnimaPageMaster::FindAllByAnimaAreaId(area.id())) {
    progress.progress += PutInto(request, page->id());
    progress.requirement += character::AnimaLevelTable(page->id()).GetTotalRequiredToken();
  }
  puser::AnimaArea& record = (*request.Data().mutable_anima_area()->mutable_list())[area.id()];
  Require(step->IsAchieved(progress) && (record.acquired() & step->acquiredBit) == 0, "the reward isn't due");
  record.set_anima_area_id(area.id());
  record.set_acquired(record.acquired() | step->acquiredBit);
  GrantOrSendGroup(request, (area.*step->rewardGroupId)());
}

const Routes animaRoutes = {
    {"/anima/put", PutTokens},
    {"/anima/reward", ReceiveAreaReward},
};

}  // namespace
}  // namespace world
