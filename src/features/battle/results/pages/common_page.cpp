#include "features/battle/results/pages/common_page.h"

#include "master/enumeration_texts.h"
#include "master/look_up.h"
#include "master/queries/stages.h"
#include "pmaster/stage.pb.h"
#include "proto/enum_system.pb.h"

namespace battle {
namespace {

std::string ResultStageTitle(uint32_t stageId) {
  const auto stage = master::Find<pmaster::Stage>(stageId);
  if (!stage) return {};
  if (stage->difficulty() == 0) return master::Name(*stage);
  return master::Name(*stage) + " <i>" + master::Localize(proto::EnumGroup::Difficulty, stage->difficulty()) + "</i>";
}

}  // namespace

PageFlow CommonPage::Setup(const BattleResultModel& model) {
  resultImages[static_cast<size_t>(model.result)]->SetActive(true);
  stageTitleLabel->SetRichText(ResultStageTitle(model.clear.stage_id()));
  return {};
}

}  // namespace battle
