#include "app/stored_data/job_deck_queries.h"

#include <algorithm>

#include "app/stored_data/player_queries.h"
#include "engine/errors.h"
#include "engine/text/blank.h"

namespace app {

using google::protobuf::FieldDescriptor;
using puser::JobDeck;

namespace {

// The deck's slot fields by kind: nearly 300 in total.
struct Slots {
  std::vector<const FieldDescriptor*> main, sub, skin;

  Slots() {
    const auto& deck = *JobDeck::descriptor();
    for (int i = 0; i < deck.field_count(); ++i) {
      const std::string& name = deck.field(i)->name();
      const auto contains = [&](const char* part) { return name.find(part) != std::string::npos; };
      if (!name.starts_with("line")) continue;
      const bool isSkin = contains("stylish") || contains("costume");
      (contains("_sub") ? sub : isSkin ? skin : main).push_back(deck.field(i));
    }
  }
};

const Slots& AllSlots() {
  static const Slots slots;
  return slots;
}

// Reads an equipment id or one of the skin's flags, which are 32-bit numbers.
uint64_t Read(const JobDeck& deck, const FieldDescriptor* slot) {
  const auto& reflection = *deck.GetReflection();
  return slot->cpp_type() == FieldDescriptor::CPPTYPE_UINT64 ? reflection.GetUInt64(deck, slot)
                                                             : reflection.GetUInt32(deck, slot);
}

bool Contain(const std::vector<const FieldDescriptor*>& slots, const JobDeck& deck, uint64_t equipmentId) {
  return std::ranges::any_of(slots, [&](const auto* slot) {
    return slot->cpp_type() == FieldDescriptor::CPPTYPE_UINT64 && Read(deck, slot) == equipmentId;
  });
}

std::vector<uint64_t> IdsIn(const std::vector<const FieldDescriptor*>& slots, const JobDeck& deck) {
  std::vector<uint64_t> ids;
  for (const auto* slot : slots) {
    if (slot->cpp_type() != FieldDescriptor::CPPTYPE_UINT64) continue;
    if (const uint64_t id = Read(deck, slot)) ids.push_back(id);
  }
  return ids;
}

bool Differ(const std::vector<const FieldDescriptor*>& slots, const JobDeck& a, const JobDeck& b) {
  return std::ranges::any_of(slots, [&](const auto* slot) { return Read(a, slot) != Read(b, slot); });
}

}  // namespace

bool IsEquipedMain(const JobDeck& deck, uint64_t equipmentId) { return Contain(AllSlots().main, deck, equipmentId); }
bool IsEquipedSub(const JobDeck& deck, uint64_t equipmentId) { return Contain(AllSlots().sub, deck, equipmentId); }
bool IsEquipedStylish(const JobDeck& deck, uint64_t equipmentId) { return Contain(AllSlots().skin, deck, equipmentId); }
bool IsEquipedAny(const JobDeck& deck, uint64_t equipmentId) {
  return IsEquipedMain(deck, equipmentId) || IsEquipedSub(deck, equipmentId) || IsEquipedStylish(deck, equipmentId);
}

std::vector<uint64_t> MainEquipmentIds(const JobDeck& deck) { return IdsIn(AllSlots().main, deck); }
std::vector<uint64_t> SubEquipmentIds(const JobDeck& deck) { return IdsIn(AllSlots().sub, deck); }
std::vector<uint64_t> StylishEquipmentIds(const JobDeck& deck) { return IdsIn(AllSlots().skin, deck); }

bool IsChangedMain(const JobDeck& a, const JobDeck& b) { return Differ(AllSlots().main, a, b); }
bool IsChangedSub(const JobDeck& a, const JobDeck& b) { return Differ(AllSlots().sub, a, b); }
bool IsChangedSkin(const JobDeck& a, const JobDeck& b) { return Differ(AllSlots().skin, a, b); }
bool IsChangedEquipment(const JobDeck& a, const JobDeck& b) {
  return IsChangedMain(a, b) || IsChangedSub(a, b) || IsChangedSkin(a, b);
}
bool IsChangedAny(const JobDeck& a, const JobDeck& b) {
  return IsChangedEquipment(a, b) || a.hp_use_at() != b.hp_use_at() || a.hp_use_order() != b.hp_use_order() ||
         a.label() != b.label();
}

uint64_t FirstMainFrontId(const JobDeck& deck) {
  for (const uint64_t id : {deck.line1_main_front(), deck.line2_main_front(), deck.line3_main_front()})
    if (id != 0) return id;
  throw engine::InvalidOperation("Main deck front does not set.");
}

RecordPtr<JobDeck> CurrentJobDeck(const StoredContext& stored) {
  const auto job = CurrentJob(stored);
  if (!job || job->job_deck_idx() == 0) return nullptr;
  return FindRecordIf(stored.Get<proto::StoredJobDeck>(), [&](const JobDeck& deck) {
    return deck.job_id() == job->job_id() && deck.idx() == job->job_deck_idx();
  });
}

RecordPtr<JobDeck> JobDeckArea(const StoredContext& stored) {
  const auto arena = stored.Get<puser::Arena>();
  if (!arena || arena->job_deck_id() == 0) return CurrentJobDeck(stored);
  return FindRecordIf(stored.Get<proto::StoredJobDeck>(),
                      [&](const JobDeck& deck) { return deck.id() == arena->job_deck_id(); });
}

RecordPtr<puser::JobDeckGroup> GetJobDeckGroup(const StoredContext& stored, uint32_t jobId, uint32_t groupIdx) {
  const auto found = FindRecordIf(stored.Get<proto::StoredJobDeckGroup>(), [&](const puser::JobDeckGroup& group) {
    return group.job_id() == jobId && group.idx() == groupIdx;
  });
  if (found) return found;
  const auto unnamed = std::make_shared<puser::JobDeckGroup>();
  unnamed->set_job_id(jobId);
  unnamed->set_idx(groupIdx);
  return unnamed;
}

std::string GetDeckName(const JobDeck& deck, uint32_t indexInGroup) {
  return engine::IsBlank(deck.label()) ? Term("Deck/DefaultName", indexInGroup).ToString() : deck.label();
}
std::string GetGroupName(const puser::JobDeckGroup& group) {
  return engine::IsBlank(group.label()) ? Term("Deck/DefaultGroupName", group.idx()).ToString() : group.label();
}

rx::Observable<JobDeckState> ObserveJobDeckChanged(const StoredContext& stored) {
  const auto isOtherChoice = [](const JobDeckState& before, const JobDeckState& now) {
    const auto idx = [](const auto& job) { return job ? job->job_deck_idx() : 0; };
    return before.player->job_id() != now.player->job_id() || idx(before.job) != idx(now.job);
  };
  return stored.ObserveStoredDataDelta().StartWith(nullptr).To<JobDeckState>(
      [&stored, isOtherChoice, last = std::optional<JobDeckState>()](auto& sink, const auto& delta) mutable {
        const JobDeckState now{stored.Get<puser::Player>(), CurrentJob(stored), CurrentJobDeck(stored)};
        if (!now.player) return;
        if (last && !isOtherChoice(*last, now) && !(delta && delta->has_job_deck())) return;
        last = now;
        sink.OnNext(now);
      });
}

}  // namespace app
