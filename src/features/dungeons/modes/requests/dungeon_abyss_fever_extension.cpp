/*
 * Supplies the shared fever extension with the abyss's constants, remaining time and server
 * request. The constants are read once, when the object is made, while the remaining time is
 * worked out at each call.
 */
#include "features/dungeons/modes/requests/dungeon_abyss_fever_extension.h"

#include "features/dungeons/modes/abyss/rules/dungeon_abyss_fever.h"
#include "master/master_util.h"
#include "net/api/battle_api.h"

namespace dungeons {

DungeonAbyssFeverExtension::DungeonAbyssFeverExtension()
    : DungeonFeverExtension({.seconds = master::MasterUtil::GetConstantValue<int32_t>("abyss_fever_charge_time"),
                             .maxCount = master::MasterUtil::GetConstantValue<int32_t>("abyss_fever_charge_limit"),
                             .baseCost = master::MasterUtil::GetConstantValue<int32_t>("abyss_fever_charge_cost"),
                             .advertisement = proto::AdvertisingType::DungeonAbyss}) {}

int32_t DungeonAbyssFeverExtension::RemainTimeSeconds() const { return DungeonAbyssFever::RemainTimeSeconds(); }

int32_t DungeonAbyssFeverExtension::ExtensionAddMinutes() const {
  // The boost is applied to the base's result. The call must name the base class, or this override
  // would call itself without end.
  return DungeonAbyssFever::WithBoost(DungeonFeverExtension::ExtensionAddMinutes());
}

engine::Task<> DungeonAbyssFeverExtension::ExtensionFever(bool isForAd) {
  co_await net::DungeonAbyssApi::ExtensionFever(isForAd);
}

}  // namespace dungeons
