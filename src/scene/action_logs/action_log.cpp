/*
 * Builds the records of what the player does and sends them to the server. Each Create method
 * picks a type and its parameters and hands them to Make, which fills the message; nothing goes
 * out until the result is passed to Send. Parameters travel as text under fixed names, so numbers,
 * flags and enum values are converted first.
 */
#include "scene/action_logs/action_log.h"

#include "engine/text/format.h"
#include "net/api/app_api.h"

namespace scene {
namespace {

using engine::ToString;

// The parameters land in a map, so a name given twice would keep only its last value, and their
// order isn't preserved.
proto::ActionLog Make(const char* type, std::initializer_list<std::pair<const char*, std::string>> parameters) {
  proto::ActionLog log;
  log.set_type(type);
  for (const auto& [name, value] : parameters) (*log.mutable_param())[name] = value;
  return log;
}

// Yes and no travel as "1" and "0", not as words.
std::string Flag(bool value) { return value ? "1" : "0"; }

}  // namespace

proto::ActionLog ActionLog::CreateOfferWall(uint32_t resourceId, uint32_t priority, bool isClick) {
  return Make("offerwall::view",
              {{"resource_id", ToString(resourceId)}, {"priority", ToString(priority)}, {"click", Flag(isClick)}});
}

proto::ActionLog ActionLog::CreateHomeBanner(uint32_t resourceId, uint32_t priority, bool isClick) {
  return Make("home_banner::view",
              {{"resource_id", ToString(resourceId)}, {"priority", ToString(priority)}, {"click", Flag(isClick)}});
}

// The step is sent as its number, so renumbering the enum would change the meaning of the records.
proto::ActionLog ActionLog::CreateTutorial(proto::ActionlogTutorialStep::Enum step) {
  return Make("tutorial::step", {{"step", ToString(int{step})}});
}

proto::ActionLog ActionLog::CreateShopTabTap(uint32_t shopId) {
  return Make("shop::tab_tap", {{"shop_id", ToString(shopId)}});
}

// Here "reason" is a flag: "1" for a tap that came from a banner, otherwise "0".
proto::ActionLog ActionLog::CreateShopItemTap(uint32_t shopItemId, bool fromBanner) {
  return Make("shop::item_tap", {{"shop_item_id", ToString(shopItemId)}, {"reason", Flag(fromBanner)}});
}

// The background flag is sent as "flag" and the count as "round", the same names as in the finish
// record, so that the two can be matched.
proto::ActionLog ActionLog::CreateBattleAroundStart(uint32_t stageId, bool isBackground, int32_t count) {
  return Make("battle_around::start",
              {{"stage_id", ToString(stageId)}, {"flag", Flag(isBackground)}, {"round", ToString(count)}});
}

// Unlike in the shop record, "reason" is a number here, passed on as the caller gives it.
proto::ActionLog ActionLog::CreateBattleAroundFinish(uint32_t stageId, bool isBackground, int32_t reason,
                                                     int32_t count) {
  return Make("battle_around::finish", {{"stage_id", ToString(stageId)},
                                        {"flag", Flag(isBackground)},
                                        {"round", ToString(count)},
                                        {"reason", ToString(reason)}});
}

proto::ActionLog ActionLog::CreateSceneJump(ContentType source, ContentType target, uint32_t sourceEventGroupMasterId) {
  return Make("scene::jump", {{"before", ToString(int{source})},
                              {"after", ToString(int{target})},
                              {"event_id", ToString(sourceEventGroupMasterId)}});
}

// The progress is a fraction here but is sent as a percentage with two decimals: 0.5 becomes
// "50.00". The sizes and the seconds stay whole numbers.
proto::ActionLog ActionLog::CreateDownloadProgress(const Download& download) {
  return Make("download::progress", {{"downloaded_size", ToString(download.size)},
                                     {"download_total_size", ToString(download.totalSize)},
                                     {"progress", engine::Format("{0:F2}", download.progress * 100)},
                                     {"elapsed_seconds", ToString(download.elapsedSeconds)},
                                     {"reason", download.reason},
                                     {"os", download.os},
                                     {"device_name", download.deviceName},
                                     {"connection_type", download.connectionType}});
}

// The API takes a list, so the log is wrapped in a list of one.
void ActionLog::Send(const Log& log) {
  proto::ActionLogList list;
  *list.add_list() = log;
  net::ActionLogApi::SendActionLog(list);
}

}  // namespace scene
