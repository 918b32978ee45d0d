// What the friend screen knows. Its scene's argument keeps it, so that nothing is lost on the way to a guild and back.

#pragma once

#include <glm/vec2.hpp>
#include <set>
#include <span>
#include <string>

#include "features/social/friends/requests/friend_actions.h"
#include "net/request_option.h"

namespace social {

class FriendModel {
 public:
  const Friend& Lists() const { return lists; }
  void Sort() { lists.Sort(FriendSort::Load()); }

  // Lists that have changed at the server are loaded anew when somebody looks at them.
  void Outdate(std::span<const Category> changed) { outdated.insert(changed.begin(), changed.end()); }
  bool IsOutdated(Category category) const { return outdated.contains(category); }
  engine::Task<> Load(Category category, net::RequestOption option = {});
  engine::Task<> Search(std::string word);
  bool HasSearched() const { return hasSearched; }
  bool HasRequested() const { return hasRequested; }  // somebody's friendship since then; they leave the list
  const std::string& SearchedWord() const { return searchedWord; }

  // Those in the list with whom it can be done.
  FriendRows TargetsOfAll(FriendAction action, Category category) const;
  // Gives the lists that it has outdated.
  std::vector<Category> Take(FriendAction action, const FriendReactionResult& result);
  void ForgetSuggestion(uint64_t playerId) { lists.RemoveData(Category::Recommended, playerId); }

  std::map<Category, glm::vec2> positions;  // to which the player has scrolled

 private:
  engine::Task<> LoadFound(net::RequestOption option);

  Friend lists;
  std::set<Category> outdated;
  bool hasSearched = false, hasRequested = false;
  std::string searchedWord;
};

}  // namespace social
