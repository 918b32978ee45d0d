// A reward that waits in the present box, and the sub boxes that hold presents by who sent them.

#pragma once

#include <memory>
#include <optional>
#include <vector>

#include "app/clock/period.h"
#include "engine/rx/property.h"
#include "engine/rx/subject.h"
#include "features/common/rewards/rules/bonus_factory.h"

namespace proto {
class PresentBoxDetail;
}

namespace economy {

enum class PresentOwner { PlayerCharacter = 1, Account = 2 };

// The server counts the presents of players and of accounts separately.
struct PresentId {
  PresentOwner owner;
  uint64_t value;
  auto operator<=>(const PresentId&) const = default;
};

class Present {
 public:
  // Returns null, with a warning, for an entry whose expiry can't be read.
  static std::shared_ptr<Present> Create(PresentOwner owner, const proto::PresentBoxDetail& entry);

  bool CanReceive() const { return canReceive.Value(); }
  rx::Observable<bool> ObserveCanReceive() const { return canReceive; }
  // The present can't be received until the guard is released. It must outlive the guard.
  rx::Guard Reserve();
  void MarkAsLost();  // the server lists it no longer

  PresentId id{};
  std::string title, description;
  std::string senderName;  // empty unless a player sent it
  app::Period period = app::Period::Unlimited();
  common::BonusSource primitive{};

 private:
  void UpdateState() { canReceive = reservations == 0 && !isLost; }

  int reservations = 0;
  bool isLost = false;
  rx::ReactiveProperty<bool> canReceive{true};
};

using PresentPtr = std::shared_ptr<Present>;
using PresentList = std::vector<PresentPtr>;

// The reward in a present; none if it is empty or, with a warning, unknown to this client.
std::optional<common::Bonus> BonusOfPresent(const common::BonusSource& primitive);

class SubPresentBox {
 public:
  SubPresentBox(app::LocalizedFormatString name, PresentOwner owner, uint32_t sender)
      : name(std::move(name)), owner(owner), sender(sender) {}

  const app::LocalizedFormatString& Name() const { return name; }
  bool Match(PresentOwner of, uint32_t from) const;

  const PresentList& Presents() const { return presents.Value(); }
  rx::Observable<PresentList> ObservePresents() const { return presents; }
  PresentPtr Find(PresentId id) const;
  // Presents that the new list lacks are marked as lost.
  void Replace(PresentList listed);

 private:
  app::LocalizedFormatString name;
  PresentOwner owner;
  uint32_t sender;  // a proto::PresentBoxSenderCategory; the account's box takes any
  rx::ReactiveProperty<PresentList> presents;
};

}  // namespace economy
