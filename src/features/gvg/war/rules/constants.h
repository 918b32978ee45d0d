// Constants that the war server and its clients share.

#pragma once

#include <array>
#include <cstdint>
#include <optional>
#include <string_view>

#include "features/gvg/war/rules/enums.h"

namespace gvg {

// ---- field and frames
constexpr int kFieldSize = 300;  // cells on each side
constexpr int kCellCount = kFieldSize * kFieldSize;
constexpr int kCellSize = 10;  // position units per cell
constexpr int kFrameRate = 50;

// ---- periods, in seconds
constexpr int kMaterialSyncFrequency = 5;
constexpr int kPopMonsterFrequency = 1;
constexpr int kCheckFortressBonusTimeFrequency = 1;
constexpr int kAutoRecoveryFrequency = 1;
constexpr int kAutoRecoverySyncFrequency = 5;
constexpr int kAutoRecoveryFortressFrequency = 30;
constexpr int kArtilleryShootFrequency = 1;
constexpr int kTimeReminderFrequency = 300;
constexpr double kBattleCheerCoolDownSec = 10;

// ---- values that stand for "none"
constexpr int kArtilleryShooterNone = 99;
constexpr int kNoneBattleId = 0;
constexpr int kVirtualStickOff = 99;
constexpr int kEmptyPlayerNo = -1;

// ---- rules
constexpr int kHealthCheckWaitTime = 75;
constexpr int kReviveCount = 2;  // a fortress is lost with its second defeat
constexpr int kMaxFacilityBattle = 4;
constexpr int kApprovalDistance = 30;
constexpr int kArtilleryLiveCommentary = 10;
constexpr int kBattleJoinMax = 3;  // players per side
constexpr int kKillCountLimit = 3;
constexpr int kMonsterHP = 300;  // for waves without a monster
constexpr int kMultiplayRoomIdLen = 32;
constexpr int kBeastSize = 20;
constexpr eMapObjType kDefaultBuildingCategory = eMapObjType::Field;

constexpr float kDashConsumption = 0.2f;  // share of the gauge per second
constexpr float kDashRecover = 0.1f;
constexpr float kDashGaugeMax = 1;
constexpr float kDashSpeedRate = 2;

constexpr int kContributionCheer = 3;
constexpr int kContributionArtillery = 2;
constexpr int kContributionPvEWin = 30;
constexpr int kContributionConstruction = 50;

// Cell offsets at which joining players stand, best first.
constexpr std::array kJoinCellPriorityY{1, -1, -300, -299, -301, 2, -2, -600};
constexpr std::array kJoinCellPriorityX{-300, 300, -1, -301, 299, -600, 600, -2};

// ---- names of objects and assets
constexpr std::string_view kPlayerPrefix = "Player_";
constexpr std::string_view kFacilityPrefix = "633";
constexpr std::string_view kMonsterPrefix = "Monster_";
constexpr std::string_view kBattleIconPrefix = "BattleIcon_";
constexpr std::string_view kFieldTapName = "Field";
constexpr std::string_view kCharacterIdFormat = "631{0}{1, 0:00}{2}";
constexpr std::string_view kCharacterAnimFormat = "632{0, 0:D6}";
constexpr std::string_view kBuildingIdFormat = "633{0, 0:D3}";
constexpr std::string_view kFullMapIdFormat = "6301{0, 0:D5}";
constexpr std::string_view kMapIdFormat = "6300{0, 0:D5}";
constexpr uint32_t MapNumber(uint32_t mapId) { return mapId % 100'000; }  // the number in the two formats above
constexpr std::string_view kChatRedColor = "#ee688e";
constexpr std::string_view kChatBlueColor = "#5ce9f6";
constexpr std::string_view kChatNoneColor = "#d0b096";

// ---- triggers of the field's effects; the others are numbered from 1
constexpr int kGvGEffect01DeleteTrigger = 32;
constexpr int kGvGDashEffectTrigger = 1;
constexpr int kGvGDashEffectKillTrigger = 32;

constexpr int MonsterId(eBeastType type) { return 1302711 + static_cast<int>(type); }

// The clearance radius of a facility in position units; walls have none.
constexpr std::optional<int> BuildingSize(eMapObjType type) {
  using enum eMapObjType;
  constexpr std::pair<eMapObjType, int> kSizes[] = {
      {Castle, 46}, {WatchTower, 13}, {Artillery, 15}, {Fortress, 50},  {Shrine, 40},
      {Lumber, 50}, {BrokeStone, 50}, {Ironworks, 45}, {Sanctuary, 67}, {BrokenWall, 20}};
  for (const auto& [category, size] : kSizes) {
    if (category == type) return size;
  }
  return std::nullopt;
}

// Tells whether the type is a resource building, which changes hands instead of being destroyed.
constexpr bool IsNeutralFacility(eMapObjType type) {
  return type >= eMapObjType::Shrine && type <= eMapObjType::Ironworks;
}
constexpr bool IsConstruction(eMapObjType type) { return type >= eMapObjType::Wall && type <= eMapObjType::Artillery; }

// The kind of battle that starts when a facility of this type is attacked; none for ground and blocks.
constexpr std::optional<eBattleType> BattleTypeTable(eMapObjType type) {
  if (type == eMapObjType::Wall || BuildingSize(type)) return eBattleType::Facility;
  return std::nullopt;
}

// Counters from the server may have any value. They wrap around on overflow, as on the server.
constexpr int32_t Wrapped(int64_t value) { return static_cast<int32_t>(value); }
constexpr void AddWrapping(int32_t& counter, int64_t amount) { counter = Wrapped(counter + amount); }

}  // namespace gvg
