// The special sales that a stage's clear has unlocked, until the story screen or the shop offers them.

#pragma once

#include <cstdint>
#include <vector>

#include "app/singleton.h"

namespace economy {

class SpecialShopContext : public app::Singleton<SpecialShopContext> {
 public:
  void Update(std::vector<uint32_t> saleIds, uint32_t stageId);
  // Adds to the sales that wait to be offered, such as those of several battles in a row.
  void Add(const std::vector<uint32_t>& saleIds, uint32_t stageId);
  // The sales given to Update or, without any, the stored sales that haven't expired.
  const std::vector<uint32_t>& ShopListIds();
  uint32_t SaleStageId() const { return saleStageId; }  // 0: no offer is pending

 private:
  std::vector<uint32_t> shopIdsList;
  uint32_t saleStageId = 0;
};

}  // namespace economy
