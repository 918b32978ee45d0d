/*
 * Lets the owner of a request ask about, cancel and release it through the shared slot, so what
 * one copy of the handle does holds for all copies.
 */
#include "assets/loading/async_loading_request.h"

#include <algorithm>
#include <utility>

#include "assets/loading/async_loading_manager.h"
#include "assets/loading/slot.h"
#include "engine/errors.h"

namespace assets {

bool AsyncLoadingRequest::IsExistRequest() const { return slot && !slot->isCancelled && !slot->left.IsDone(); }

bool AsyncLoadingRequest::IsExistData() const {
  if (!slot) return true;
  if (IsExistRequest()) return false;
  return slot->Is(Option::Optional) ||
         std::ranges::any_of(slot->loaded, [](const LoadedPtr& loaded) { return loaded->referenceCount > 0; });
}

void AsyncLoadingRequest::ClearRequest() const {
  if (IsExistRequest()) slot->Cancel();
}

void AsyncLoadingRequest::ClearLoadedData() const {
  if (!slot || IsExistRequest() || !AsyncLoadingManager::Exists()) return;
  // The list is emptied first, so that a second call, also from a copy, releases nothing twice.
  for (const auto& loaded : std::exchange(slot->loaded, {})) AsyncLoadingManager::Instance().Release(*loaded);
}

void AsyncLoadingRequest::Dispose() const {
  // Cancelling comes first, because ClearLoadedData does nothing while the request is running.
  ClearRequest();
  ClearLoadedData();
}

std::shared_ptr<LoadedAsset> AsyncLoadingRequest::GetAsset() const {
  if (slot && slot->isForNobody) throw engine::Cancelled();  // all requests were cancelled at once
  // `asset` is null once the last reference was released.
  return slot && !slot->loaded.empty() ? slot->loaded.front()->asset : nullptr;
}

engine::Task<> AsyncLoadingRequest::Done() const { return slot ? slot->left.GetTask() : engine::Finished(); }

}  // namespace assets
