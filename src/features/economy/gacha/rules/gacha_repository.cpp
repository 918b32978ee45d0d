/*
 * Builds GachaModels by joining a master row with the player's stored history, and looks up the
 * pickup and pool rows they need. Both ways to a model go through CreateGacha, while the
 * GachaModel constructor calls back into FindPickups.
 */
#include "features/economy/gacha/rules/gacha_repository.h"

#include "app/stored_data/stored_context.h"
#include "engine/log.h"
#include "engine/text/format.h"
#include "schema/each_row.h"

namespace economy {

std::vector<GachaModel> GachaRepository::CreateAllInSession(bool isTutorial) {
  std::vector<GachaModel> gachas;
  schema::UseEach(master::MasterRepository::Get<pmaster::Gacha>(), [&](const auto* row) {
    if (master::IsInSession(*row) && (isTutorial || row->id() != TutorialGachaId)) gachas.push_back(CreateGacha(*row));
  });
  // False sorts before true, so drawable gachas lead. The priority is widened to a signed type
  // before it is negated, as an unsigned one would wrap. One `now` serves all comparisons, so the
  // order can't change during the sort.
  std::ranges::sort(gachas, {}, [now = app::AppDateTime::Now()](const GachaModel& gacha) {
    return std::tuple(!gacha.CanDraw(now), -int64_t{gacha.Master().priority()}, gacha.Id());
  });
  return gachas;
}

GachaModel GachaRepository::CreateById(uint32_t id) { return CreateGacha(*master::FirstWith<&pmaster::Gacha::id>(id)); }

GachaModel GachaRepository::CreateGacha(const pmaster::Gacha& row) {
  const auto history = app::FindRecord(app::StoredContext::Instance().Get<proto::StoredGachaHistory>(), row.id());
  GachaModel gacha(row, history ? *history : puser::GachaHistory());
  // Only logged: the model is still returned, and GachaMainView hides the single buttons for this
  // type.
  if (gacha.Type() == GachaType::Stepup && (row.single_price() != 0 || row.single_paid_price() != 0))
    engine::LogError(engine::Format("Step Up gacha does not support single gacha. id:{0}.", row.id()));
  return gacha;
}

master::List<pmaster::GachaPickup> GachaRepository::FindPickups(uint32_t gachaId) {
  const auto rows = master::AllWith<&pmaster::GachaPickup::gacha_id>(gachaId);
  master::List<pmaster::GachaPickup> pickups(rows.begin(), rows.end());
  // Stable, so pickups of equal priority keep their master order.
  std::ranges::stable_sort(pickups, std::greater(), &pmaster::GachaPickup::priority);
  return pickups;
}

master::Rows<pmaster::GachaPool> GachaRepository::FindPools(uint32_t gachaPoolId) {
  return master::AllWith<&pmaster::GachaPool::id>(gachaPoolId);
}

}  // namespace economy
