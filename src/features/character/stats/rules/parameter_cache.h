// Stats that are kept between builds.

#pragma once

#include <cstdint>
#include <memory>
#include <unordered_map>

#include "app/singleton.h"

namespace puser {
class Equipment;
}

namespace character {

class CompositeParameter;

struct ParameterCache : app::Singleton<ParameterCache> {
  // The last total that ParameterFactory built for the current deck; null before the first.
  std::shared_ptr<const CompositeParameter> playerParameter;
};

class ParameterMasterCache {
 public:
  // New master data brings a new, empty one.
  static ParameterMasterCache& Instance();

  // The power of a stylish piece's enhancement group at that job level.
  uint32_t GetEquipmentPower(const puser::Equipment& equipment, uint32_t jobLevel);

 private:
  std::unordered_map<uint64_t, uint32_t> powerCache;
};

}  // namespace character
