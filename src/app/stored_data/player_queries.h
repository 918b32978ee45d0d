// Queries on the player, their characters and jobs that many screens share.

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

// A player is temporary until the end of the first tutorial, and initial until its first step.
bool IsTmp(const puser::Player& player);
bool IsInit(const puser::Player& player);
bool IsTutorialDone(const puser::Player& player);

// The initial player, either logged in or in the account's list; null if there is none.
RecordPtr<puser::Player> InitPlayer(const StoredContext& stored);
// Replaces the initial player in the account's list by the logged-in one, after its creation. Throws InvalidOperation
// if the list has no initial player in that place.
void ReplaceInitPlayer(StoredContext& stored);

bool IsComebackPlayer(const StoredContext& stored);
bool IsInGuild(const StoredContext& stored);
bool IsBlocking(const StoredContext& stored, uint64_t playerId);
bool CanFriendRequest(const proto::OtherPlayer& other);
// Converts a profile to the short form in lists of players.
proto::PlayerSummary ToPlayerSummary(const proto::PlayerDetail& detail);

// Null before the login, and for a player without a job.
RecordPtr<puser::Job> CurrentJob(const StoredContext& stored);
uint32_t MaxJobLv(const StoredContext& stored);  // 0 without jobs
uint32_t GetTotalJobLevel(const StoredContext& stored);

uint32_t GetFunctionalTutorialStep(const StoredContext& stored, proto::FunctionalTutorialID::Enum tutorial);
bool IsFunctionalTutorialDone(const StoredContext& stored, proto::FunctionalTutorialID::Enum tutorial);

// Tells whether the equipment is shown on the player's profile: a front companion or the skin over it.
bool IsEquipedFavorite(const puser::Player& player, uint64_t equipmentId);
bool IsEquipedStylishFavorite(const puser::Player& player, uint64_t equipmentId);
uint64_t GetFirstFavorite(const puser::Player& player);
rx::Observable<rx::Unit> ObserveFavoriteEquipmentChanged(const StoredContext& stored);

}  // namespace app
