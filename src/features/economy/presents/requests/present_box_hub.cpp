#include "features/economy/presents/requests/present_box_hub.h"

#include <ranges>
#include <set>

#include "engine/log.h"
#include "net/api/shop_api.h"
#include "proto/enum_reward.pb.h"
#include "proto/reward.pb.h"

namespace economy {
namespace {

using Sender = proto::PresentBoxSenderCategory;
using enum PresentOwner;

constexpr size_t kMostInARequest = 500;  // servers refuse more than 1,000

engine::Task<> ReceiveOf(PresentOwner owner, PresentList presents, PresentGainingResult& result) {
  std::vector<uint64_t> ids;
  for (const PresentPtr& present : presents) {
    if (present->id.owner == owner) ids.push_back(present->id.value);
  }
  for (std::span<const uint64_t> rest = ids; !rest.empty();) {
    const auto portion = rest.first(std::min(rest.size(), kMostInARequest));
    rest = rest.subspan(portion.size());
    const auto reply = co_await (owner == Account ? net::PresentApi::ReceiveAccountAsync(portion)
                                                  : net::PresentApi::ReceiveAsync(portion));
    result.Add(*reply, portion);
    // Received presents aren't offered again, even if the lists can't be reloaded.
    for (const PresentPtr& present : presents)
      if (present->id.owner == owner && reply->list().contains(present->id.value)) present->MarkAsLost();
  }
}

}  // namespace

PresentBoxHubByRpc::PresentBoxHubByRpc()
    : subBoxes{{{app::Term("PresentBox/Group_Present"), PlayerCharacter, Sender::Game},
                {app::Term("PresentBox/Group_Guild"), PlayerCharacter, Sender::Guild},
                {app::Term("PresentBox/Group_UserGift"), PlayerCharacter, Sender::UserGift},
                {app::Term("PresentBox/Group_Administration"), PlayerCharacter, Sender::Operations},
                {app::Term("PresentBox/Group_Account"), Account, Sender::None}}} {}

engine::Task<> PresentBoxHubByRpc::Refresh() {
  const auto lists = co_await net::PresentApi::ListAsync();
  Apply(*lists);
}

void PresentBoxHubByRpc::Apply(const proto::PresentBoxList& lists) {
  std::map<const SubPresentBox*, PresentList> listed;
  std::set<PresentId> seen;
  const auto add = [&](PresentOwner owner, const proto::PresentBoxDetail& entry) {
    const PresentId id{owner, entry.box_info().id()};
    const uint32_t sender = entry.box_info().sender();
    const auto box = std::ranges::find_if(subBoxes, [&](const auto& each) { return each.Match(owner, sender); });
    if (box == subBoxes.end())
      return engine::LogWarning(engine::Format("Unexpected category: {0} (presentId: {1})", sender, id.value));
    if (!seen.insert(id).second) return;
    const PresentPtr known = box->Find(id);
    if (const auto present = known ? known : Present::Create(owner, entry)) listed[&*box].push_back(present);
  };
  for (const auto& entry : lists.list() | std::views::reverse) add(PlayerCharacter, entry);
  for (const auto& entry : lists.accountlist() | std::views::reverse) add(Account, entry);

  size_t total = 0;
  for (SubPresentBox& box : subBoxes) {
    box.Replace(std::move(listed[&box]));
    total += box.Presents().size();
  }
  count = static_cast<uint32_t>(total);
}

engine::Task<PresentGainingResult> PresentBoxHubByRpc::Gain(std::vector<PresentId> targets) {
  PresentList available;
  std::vector<rx::Guard> reservations;
  for (const PresentId id : targets) {
    const PresentPtr present = Find(id);
    if (!present || !present->CanReceive()) continue;
    available.push_back(present);
    reservations.push_back(present->Reserve());
  }

  PresentGainingResult result;
  if (available.empty()) {
    result.errorPresents = std::move(targets);
    co_return result;
  }
  try {
    co_await ReceiveOf(PlayerCharacter, available, result);
    co_await ReceiveOf(Account, available, result);
  } catch (const engine::Cancelled&) {
    if (result.gainedPresents.empty()) throw;
  }
  try {
    co_await Refresh();
  } catch (const engine::Cancelled&) {
    // The lists couldn't be reloaded. The player is still shown what has arrived.
  }
  if (result.gainedPresents.empty() && !result.HasLeftovers()) result.errorPresents = std::move(targets);
  co_return result;
}

PresentPtr PresentBoxHubByRpc::Find(PresentId id) const {
  for (const SubPresentBox& box : subBoxes) {
    if (auto present = box.Find(id)) return present;
  }
  return nullptr;
}

}  // namespace economy
