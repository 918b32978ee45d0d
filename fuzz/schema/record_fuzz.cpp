// Feeds damaged bytes to the decoder of every record type.

#include <google/protobuf/message.h>

#include <cstdint>
#include <cstdlib>
#include <cstring>
#include <iostream>

#include "engine/errors.h"
#include "schema/every_type.h"
#include "schema/record.h"
#include "support/record.h"

// Defined by libFuzzer itself. A custom mutator calls it to get the usual random mutations.
extern "C" size_t LLVMFuzzerMutate(uint8_t* data, size_t size, size_t capacity);

namespace schema {
namespace {

using google::protobuf::Descriptor;
using google::protobuf::FieldDescriptor;
using google::protobuf::Message;

// A fuzzer input is the index of a record type, followed by the record's bytes.
using Number = uint16_t;
// Inputs name a type by its index here, so a change of the order gives kept inputs another type.
const std::vector<const Descriptor*>& Types() {
  static const auto types = EveryRecord();
  return types;
}

// The fuzzer reads these counters to keep inputs that reach new records and fields.
__attribute__((section("__libfuzzer_extra_counters"))) uint8_t reached[1 << 16];
// Dividing by 8 drops the low bits, which hardly differ between aligned objects. An address of
// 0x80010 gives 0x10002, and the modulus of 65536 makes that counter 2. Descriptors may share a
// counter.
void Count(const void* descriptor) { ++reached[reinterpret_cast<uintptr_t>(descriptor) / 8 % sizeof reached]; }

void CountFields(const Message& record) {
  Count(record.GetDescriptor());
  std::vector<const FieldDescriptor*> fields;
  // ListFields returns only fields that are set and repeated ones that aren't empty, so element 0
  // exists when it is read below.
  record.GetReflection()->ListFields(record, &fields);
  for (const FieldDescriptor* field : fields) {
    Count(field);
    if (!field->message_type()) continue;
    if (!field->is_repeated())
      CountFields(record.GetReflection()->GetMessage(record, field));
    else
      CountFields(record.GetReflection()->GetRepeatedMessage(record, field, 0));
  }
}

void Require(bool holds, const char* what, const Descriptor& type) {
  if (holds) return;
  std::cerr << type.full_name() << ": " << what << '\n';
  // Aborting makes libFuzzer report a crash and keep the input. An exception of the kind caught
  // below would pass unnoticed.
  std::abort();
}

void ReadAndWrite(const Descriptor& type, std::string_view bytes) {
  const auto record = Decode(type, bytes);
  // The 16 gives small inputs a base: an empty one must stay below 16384 bytes, one of 100 bytes
  // below 118784.
  Require(record->SpaceUsedLong() < 1024 * (bytes.size() + 16), "takes far more memory than its bytes", type);
  const std::string written = Encode(*record);
  // Only the sizes are compared, since protobuf promises no order for the entries of maps.
  Require(Encode(*Decode(type, written)).size() == written.size(), "isn't read as it was written", type);
  CountFields(*record);
}

}  // namespace
}  // namespace schema

extern "C" int LLVMFuzzerInitialize(int*, char***) {
  static const google::protobuf::LogSilencer silence;
  return 0;
}

extern "C" int LLVMFuzzerTestOneInput(const uint8_t* data, size_t size) {
  schema::Number number = 0;
  std::string_view bytes;
  // An input of fewer than two bytes is read as an empty record of type 0.
  if (size >= sizeof number) {
    // Copied because the data needn't be aligned for a Number. The mutator writes it the same way,
    // so the byte order agrees.
    std::memcpy(&number, data, sizeof number);
    bytes = {reinterpret_cast<const char*>(data) + sizeof number, size - sizeof number};
  }
  try {
    schema::ReadAndWrite(*schema::Types()[number % schema::Types().size()], bytes);
  } catch (const engine::FormatError&) {
  }
  return 0;
}

// Sometimes replaces the input by a valid record, as random mutations rarely produce one.
extern "C" size_t LLVMFuzzerCustomMutator(uint8_t* data, size_t size, size_t capacity, unsigned seed) {
  if (seed % 8 == 0) {
    // The bits that the test above leaves over choose the type: a seed of 80 gives number 10 if
    // there are more than ten types.
    const schema::Number number = seed / 8 % schema::Types().size();
    const auto* type = schema::Types()[number];
    const std::unique_ptr<google::protobuf::Message> record(
        google::protobuf::MessageFactory::generated_factory()->GetPrototype(type)->New());
    FillRecord(*record, 1);
    const std::string bytes = schema::Encode(*record);
    // A record that doesn't fit is dropped, and the old input is mutated instead.
    if (sizeof number + bytes.size() <= capacity) {
      std::memcpy(data, &number, sizeof number);
      std::memcpy(data + sizeof number, bytes.data(), bytes.size());
      size = sizeof number + bytes.size();
    }
  }
  // Valid records are mutated, too, so they arrive with slight damage.
  return LLVMFuzzerMutate(data, size, capacity);
}
