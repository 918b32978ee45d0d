/*
 * Reads the equipment ids out of a deck message by reflection and resolves them to records. The
 * field descriptors are gathered once for each of the three lines, and every later call just walks
 * those lists.
 */
#include "features/character/stats/rules/deck_lines.h"

#include "engine/text/format.h"
#include "puser/job.pb.h"

namespace character {
namespace {

using SlotFields = std::vector<const google::protobuf::FieldDescriptor*>;

// A deck has nearly 300 slot fields; they are found by name, once.
struct LineSlotFields {
  explicit LineSlotFields(int line) {
    // With four positions a line has 4 main, 84 sub and 4 stylish slots, 92 in all.
    constexpr int kSubSets = 21;
    const auto field = [line](const std::string& slot) {
      // FindFieldByName gives null for an unknown name, and reflection can't read through that, so
      // the names built here, such as line2_sub3_front, must match the message.
      return puser::JobDeck::descriptor()->FindFieldByName(engine::Format("line{0}_{1}", line, slot));
    };
    // "front" has to stay first, because ResolveDeckLines takes the first main field for the front
    // slot. Sub slots run through all sets of one position before the next.
    for (const std::string position : {"front", "rear", "accessory1", "accessory2"}) {
      main.push_back(field("main_" + position));
      for (int set = 1; set <= kSubSets; ++set) sub.push_back(field(engine::Format("sub{0}_{1}", set, position)));
    }
    for (const std::string part : {"head", "body", "weapon", "device"})
      stylish.push_back(field("main_stylish_" + part));
  }

  SlotFields main, sub, stylish;
};

}  // namespace

DeckLines ResolveDeckLines(const puser::JobDeck& deck, const std::function<const puser::Equipment*(uint64_t)>& find) {
  static const std::array slots{LineSlotFields(1), LineSlotFields(2), LineSlotFields(3)};
  const auto& reflection = *deck.GetReflection();
  const auto resolve = [&](const SlotFields& fields) {
    std::vector<const puser::Equipment*> pieces;
    pieces.reserve(fields.size());
    for (const auto* field : fields) {
      const uint64_t id = reflection.GetUInt64(deck, field);
      if (const auto* piece = id != 0 ? find(id) : nullptr) pieces.push_back(piece);
    }
    return pieces;
  };

  DeckLines lines;
  for (size_t i = 0; i < lines.size(); ++i) {
    // The slot's id decides, not the resolved piece, so a front weapon that `find` doesn't know
    // still counts as set.
    const bool hasFront = reflection.GetUInt64(deck, slots[i].main.front()) != 0;
    lines[i] = {hasFront, resolve(slots[i].main), resolve(slots[i].sub), resolve(slots[i].stylish)};
  }
  return lines;
}

}  // namespace character
