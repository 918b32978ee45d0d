// The selection of members who receive an item of the guild's warehouse, within the limits of the guild, the members
// and the stock.

#pragma once

#include <cstdint>
#include <vector>

#include "proto/guild.pb.h"

namespace guild {

struct PresentReceiver {
  proto::GuildMember member;
  std::vector<pmisc::GuildWarehouseHistory> receivedItems;  // this week
  bool isSelected = false;
};

class PresentChoice {
 public:
  struct Limits {
    uint32_t presents = 0;   // that the guild may still give; one per member, for any quantity
    uint32_t perMember = 0;  // that a member may receive in a week
    uint32_t stock = 0;      // of the item
    uint32_t quantity = 0;   // that a member may receive at once
  };

  PresentChoice() = default;
  // Members with the highest contribution of this week come first.
  PresentChoice(const proto::GuildMemberList& reply, const Limits& limits);

  uint32_t MaxQuantity() const;                                       // for each of the selected members
  void SetQuantity(uint32_t quantity) { this->quantity = quantity; }  // per member
  uint32_t Quantity() const { return quantity; }
  uint64_t Total() const { return uint64_t{Count()} * quantity; }

  const std::vector<PresentReceiver>& Receivers() const { return receivers; }
  uint32_t Count() const;
  std::vector<uint64_t> SelectedPlayers() const;

  const char* Toggle(size_t index);  // null, or the term for the reason why the member can't be selected
  void SelectAll();                  // all members that the limits allow
  void Clear();
  bool IsCovered() const { return Count() > 0 && Total() <= limits.stock; }

 private:
  const char* ObjectionTo(const PresentReceiver& receiver) const;

  std::vector<PresentReceiver> receivers;
  Limits limits;
  uint32_t quantity = 1;
};

}  // namespace guild
