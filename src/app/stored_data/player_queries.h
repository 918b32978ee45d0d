// Questions about the player, their characters and jobs that many screens ask the stored data.

#pragma once

#include "app/stored_data/stored_context.h"
#include "proto/enum_system.pb.h"
#include "proto/stored_data.pb.h"

namespace proto {
class OtherPlayer;
class PlayerDetail;
class PlayerSummary;
}  // namespace proto

namespace app {

// A player is provisional until the first tutorial is over, and untouched before its first step.
bool IsTmp(const puser::Player& player);
bool IsInit(const puser::Player& player);
bool IsTutorialDone(const puser::Player& player);

// The untouched character, be it logged in or in the account's list; null when there is none.
RecordPtr<puser::Player> InitPlayer(const StoredContext& stored);
// After its creation the logged-in player takes its place in the account's list. Throws InvalidOperation when that
// place is not an untouched player's.
void ReplaceInitPlayer(StoredContext& stored);

bool IsComebackPlayer(const StoredContext& stored);
bool IsInGuild(const StoredContext& stored);
bool IsBlocking(const StoredContext& stored, uint64_t playerId);
bool CanFriendRequest(const proto::OtherPlayer& other);
// The short form of a profile, as lists show players.
proto::PlayerSummary ToPlayerSummary(const proto::PlayerDetail& detail);

// Null before the login, and while the player has no job.
RecordPtr<puser::Job> CurrentJob(const StoredContext& stored);
uint32_t MaxJobLv(const StoredContext& stored);  // 0 without jobs
uint32_t GetTotalJobLevel(const StoredContext& stored);

uint32_t GetFunctionalTutorialStep(const StoredContext& stored, proto::FunctionalTutorialID::Enum tutorial);
bool IsFunctionalTutorialDone(const StoredContext& stored, proto::FunctionalTutorialID::Enum tutorial);

// The equipment that the player shows on the profile: the fronts, and what is worn over them.
bool IsEquipedFavorite(const puser::Player& player, uint64_t equipmentId);
bool IsEquipedStylishFavorite(const puser::Player& player, uint64_t equipmentId);
uint64_t GetFirstFavorite(const puser::Player& player);
rx::Observable<rx::Unit> ObserveFavoriteEquipmentChanged(const StoredContext& stored);

}  // namespace app
