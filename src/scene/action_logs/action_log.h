// Sends statistics about the use of the game to the server:
//
//   ActionLog::Send(ActionLog::CreateShopTabTap(shopId));

#pragma once

#include <string>

#include "client/navigation.pb.h"
#include "proto/action_log.pb.h"
#include "proto/enum_system.pb.h"

namespace scene {

struct ActionLog {
  using Log = proto::ActionLog;
  using ContentType = client::ContentType::Enum;

  static Log CreateOfferWall(uint32_t resourceId, uint32_t priority, bool isClick);
  static Log CreateHomeBanner(uint32_t resourceId, uint32_t priority, bool isClick);
  static Log CreateTutorial(proto::ActionlogTutorialStep::Enum step);
  static Log CreateShopTabTap(uint32_t shopId);
  static Log CreateShopItemTap(uint32_t shopItemId, bool fromBanner);
  static Log CreateBattleAroundStart(uint32_t stageId, bool isBackground, int32_t count);
  static Log CreateBattleAroundFinish(uint32_t stageId, bool isBackground, int32_t reason, int32_t count);
  static Log CreateSceneJump(ContentType source, ContentType target, uint32_t sourceEventGroupMasterId);

  struct Download {
    int64_t size = 0, totalSize = 0;
    float progress = 0;  // from 0 to 1
    int64_t elapsedSeconds = 0;
    std::string reason, os, deviceName, connectionType;
  };
  static Log CreateDownloadProgress(const Download& download);

  // Sends the log in the background; a failure is only logged.
  static void Send(const Log& log);
};

}  // namespace scene
