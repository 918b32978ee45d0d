// Queries on a job's decks: the equipment in them, and the deck in use.
//
// A deck has three lines. Each has a main set, 21 sub sets, and a skin, which is worn over the main set.

#pragma once

#include "app/stored_data/stored_context.h"
#include "app/text/localized_format_string.h"
#include "proto/stored_data.pb.h"

namespace app {

// Pass a real equipment id: 0 means an empty slot.
bool IsEquipedMain(const puser::JobDeck& deck, uint64_t equipmentId);
bool IsEquipedSub(const puser::JobDeck& deck, uint64_t equipmentId);
bool IsEquipedStylish(const puser::JobDeck& deck, uint64_t equipmentId);
bool IsEquipedAny(const puser::JobDeck& deck, uint64_t equipmentId);

// The equipment ids in those slots, without the empty ones.
std::vector<uint64_t> MainEquipmentIds(const puser::JobDeck& deck);
std::vector<uint64_t> SubEquipmentIds(const puser::JobDeck& deck);
std::vector<uint64_t> StylishEquipmentIds(const puser::JobDeck& deck);

bool IsChangedMain(const puser::JobDeck& a, const puser::JobDeck& b);
bool IsChangedSub(const puser::JobDeck& a, const puser::JobDeck& b);
bool IsChangedSkin(const puser::JobDeck& a, const puser::JobDeck& b);
bool IsChangedEquipment(const puser::JobDeck& a, const puser::JobDeck& b);
bool IsChangedAny(const puser::JobDeck& a, const puser::JobDeck& b);  // compares names and potion settings, too

// The main weapon of the first line that has one. Throws InvalidOperation if no line does.
uint64_t FirstMainFrontId(const puser::JobDeck& deck);

// The current job's deck, and the deck that fights in the arena; null if there is none.
RecordPtr<puser::JobDeck> CurrentJobDeck(const StoredContext& stored);
RecordPtr<puser::JobDeck> JobDeckArea(const StoredContext& stored);
// The group of decks. The server has a record only for groups with a name; for others a default one is returned.
RecordPtr<puser::JobDeckGroup> GetJobDeckGroup(const StoredContext& stored, uint32_t jobId, uint32_t groupIdx);

// The player's name for a deck or group, or its number. A deck's number is counted in its group.
std::string GetDeckName(const puser::JobDeck& deck, uint32_t indexInGroup);
std::string GetGroupName(const puser::JobDeckGroup& group);

struct JobDeckState {
  RecordPtr<puser::Player> player;
  RecordPtr<puser::Job> job;
  RecordPtr<puser::JobDeck> jobDeck;
};
// Emits at once if a player is logged in, then whenever the current job, its selected deck or any deck changes.
rx::Observable<JobDeckState> ObserveJobDeckChanged(const StoredContext& stored);

}  // namespace app
