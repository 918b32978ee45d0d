// Which equipment a deck of a job uses, and which deck is in use.
//
// A deck has three lines. Each has a main set, 21 sub sets, and a skin: what is worn over the main set.

#pragma once

#include "app/stored_data/stored_context.h"
#include "app/text/localized_format_string.h"
#include "proto/stored_data.pb.h"

namespace app {

// For real ids: 0 means an empty slot.
bool IsEquipedMain(const puser::JobDeck& deck, uint64_t equipmentId);
bool IsEquipedSub(const puser::JobDeck& deck, uint64_t equipmentId);
bool IsEquipedStylish(const puser::JobDeck& deck, uint64_t equipmentId);
bool IsEquipedAny(const puser::JobDeck& deck, uint64_t equipmentId);

// The ids in those slots, without the empty ones.
std::vector<uint64_t> MainEquipmentIds(const puser::JobDeck& deck);
std::vector<uint64_t> SubEquipmentIds(const puser::JobDeck& deck);
std::vector<uint64_t> StylishEquipmentIds(const puser::JobDeck& deck);

bool IsChangedMain(const puser::JobDeck& a, const puser::JobDeck& b);
bool IsChangedSub(const puser::JobDeck& a, const puser::JobDeck& b);
bool IsChangedSkin(const puser::JobDeck& a, const puser::JobDeck& b);
bool IsChangedEquipment(const puser::JobDeck& a, const puser::JobDeck& b);
bool IsChangedAny(const puser::JobDeck& a, const puser::JobDeck& b);  // its name and potion settings count too

// The main weapon of the first line that has one. Throws InvalidOperation for a deck without any.
uint64_t FirstMainFrontId(const puser::JobDeck& deck);

// The deck that the current job uses, and the one that defends in the arena; null when there is none.
RecordPtr<puser::JobDeck> CurrentJobDeck(const StoredContext& stored);
RecordPtr<puser::JobDeck> JobDeckArea(const StoredContext& stored);
// Groups of decks have a record once they have a name; the others get one made here.
RecordPtr<puser::JobDeckGroup> GetJobDeckGroup(const StoredContext& stored, uint32_t jobId, uint32_t groupIdx);

// What the player called them, or their place: that of a deck is counted in its group.
std::string GetDeckName(const puser::JobDeck& deck, uint32_t indexInGroup);
std::string GetGroupName(const puser::JobDeckGroup& group);

struct JobDeckState {
  RecordPtr<puser::Player> player;
  RecordPtr<puser::Job> job;
  RecordPtr<puser::JobDeck> jobDeck;
};
// At once if somebody is logged in, then whenever the current job, its choice of a deck, or any deck changes.
rx::Observable<JobDeckState> ObserveJobDeckChanged(const StoredContext& stored);

}  // namespace app
