#include "app/stored_data/sample_dump.h"

#include "engine/text/format.h"
#include "proto/stored_character.pb.h"

namespace app {
namespace {

template <class Samples>
std::string DumpSamples(const Samples& samples) {
  std::string text;
  for (const auto& [id, sample] : std::map(samples.begin(), samples.end()))
    text += engine::Format("    {0} -> {1}\n", sample.id(), sample.name());
  return text;
}

}  // namespace

std::string Dump(const proto::StoredSample& self) {
  std::string text = "List\n" + DumpSamples(self.list()) + "Add\n" + DumpSamples(self.add()) + "Del\n";
  for (const uint64_t id : self.del()) text += engine::Format("    {0}\n", id);
  return text;
}

}  // namespace app
