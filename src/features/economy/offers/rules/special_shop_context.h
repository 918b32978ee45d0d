// The special sales that a stage's clear has unlocked, until the story screen or the shop offers them.

#pragma once

#include <cstdint>
#include <vector>

#include "app/singleton.h"

namespace economy {

class SpecialShopContext : public app::Singleton<SpecialShopContext> {
 public:
  void Update(std::vector<uint32_t> saleIds, uint32_t stageId);
  // To those that are still to be offered, such as after several battles in a row.
  void Add(const std::vector<uint32_t>& saleIds, uint32_t stageId);
  // Those given to Update; without any, the stored sales that haven't expired.
  const std::vector<uint32_t>& ShopListIds();
  uint32_t SaleStageId() const { return saleStageId; }  // 0: no offer is pending

 private:
  std::vector<uint32_t> shopIdsList;
  uint32_t saleStageId = 0;
};

}  // namespace economy
