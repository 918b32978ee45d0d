/*
 * Keeps one table that ties each message type to its code and to functions that convert it without
 * its static type. Row builds an entry, Rows builds the entries for single messages and for
 * arrays, and the two FindMessageType functions search them, by C++ type when a message is created
 * and by code when one is read. The table is built on the first search and doesn't change
 * afterwards, so the references handed out stay valid.
 */
#include "realtime/events/message_type.h"

#include <vector>

#include "engine/errors.h"
#include "realtime/events/message_protocol.h"
#include "realtime/events/message_text.h"
#include "realtime/messages/battle_enter_response.h"
#include "realtime/messages/gvg_entry_request.h"
#include "realtime/messages/profile.h"
#include "realtime/messages/progress_messages.h"
#include "realtime/messages/raid_stats_response.h"
#include "realtime/messages/sample_messages.h"
#include "realtime/messages/skill_messages.h"

namespace realtime {
namespace {

using namespace messages;

// The lambdas capture nothing, so they fit into plain function pointers; T is fixed in each. They
// cast from void without a check, so a row may only be given messages of its own type.
template <class T>
MessageType Row(uint8_t code) {
  return {code,
          IsArray<T>,
          &typeid(T),
          [](const void* message) { return Serialize(*static_cast<const T*>(message)); },
          [](std::string_view bytes) -> std::shared_ptr<const void> {
            auto message = std::make_shared<T>();
            MessageReader(bytes).Read(*message);
            // The pointer still deletes the message as a T after the conversion to const void.
            return message;
          },
          [](const void* message) { return ToFormatValue(*static_cast<const T*>(message)).ToString(); }};
}

// Carries the type as a template argument, so that Rows can deduce it from the list.
template <class T>
struct Code {
  uint8_t value;
};

// A message type and arrays of it share a code.
template <class... T>
std::vector<MessageType> Rows(Code<T>... codes) {
  // A HitEffect and an array of them both get code 10 and differ in isArray.
  return {Row<T>(codes.value)..., Row<std::vector<T>>(codes.value)...};
}

const std::vector<MessageType>& MessageTypes() {
  // clang-format off
  static const auto types = Rows(
      Code<SkillInputResponse>{1},
      Code<SkillActivateResponse>{2},
      Code<SkillInvokeResponse>{3},
      Code<SkillCoolResponse>{4},
      Code<SkillSealResponse>{5},
      Code<SkillCancelResponse>{6},
      Code<PotionInvokeResponse>{7},
      Code<PotionSettingInput>{8},
      Code<SkillUnit>{9},
      Code<HitEffect>{10},
      Code<DeckResponse>{11},
      Code<CharacterResponse>{12},
      Code<BattleEnterResponse>{13},
      Code<WaveResponse>{14},
      Code<NextWaveReponse>{15},
      Code<MidwayReadyResponse>{16},
      Code<DropRewardResponse>{17},
      Code<BattleExitResponse>{18},
      Code<TreasureBattleStatus>{19},
      Code<PossessionReleaseResponse>{20},
      Code<SwitchResponse>{21},
      Code<PassiveInvokeResponse>{22},
      Code<Profile>{23},
      Code<BreakRecoveryTimeResponse>{24},
      Code<GvgEntryRequest>{30},
      Code<GvgIntrudeRequest>{31},
      Code<GvgTeam>{32},
      Code<GvgPlayer>{33},
      Code<GuildFacility>{34},
      Code<RaidStatsResponse>{100},
      Code<RankingRow>{150},
      Code<SampleClass>{253},
      Code<SampleStruct>{254},
      Code<SampleComposite>{255});
  // clang-format on
  return types;
}

// The first match wins, so a code given to two types would hide the second.
template <class Matches>
const MessageType& Find(const Matches& matches, const std::string& what) {
  for (const auto& type : MessageTypes()) {
    if (matches(type)) return type;
  }
  throw engine::KeyNotFound(what + " is no message that events can carry.");
}

}  // namespace

const MessageType& FindMessageType(const std::type_info& type) {
  return Find([&](const MessageType& t) { return *t.type == type; }, std::string("The type ") + type.name());
}

const MessageType& FindMessageType(uint8_t code, bool isArray) {
  return Find([&](const MessageType& t) { return t.code == code && t.isArray == isArray; },
              "The code " + std::to_string(code));
}

}  // namespace realtime
