// The lists of the friend screen. The scene's argument keeps them for the return to the screen.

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

  // Marks lists that have changed on the server. They are reloaded when the player looks at them.
  void Outdate(std::span<const Category> changed) { outdated.insert(changed.begin(), changed.end()); }
  bool IsOutdated(Category category) const { return outdated.contains(category); }
  // False until the list has loaded for the first time. Search results are known to be none before a search.
  bool IsKnown(Category category) const { return known.contains(category); }
  engine::Task<> Load(Category category, net::RequestOption option = {});
  engine::Task<> Search(std::string word);
  bool HasSearched() const { return hasSearched; }
  // Tells whether a friend request was sent to a player who was found. Such players leave the list.
  bool HasRequested() const { return hasRequested; }
  const std::string& SearchedWord() const { return searchedWord; }

  // The players in the list for whom the action is possible.
  FriendRows TargetsOfAll(FriendAction action, Category category) const;
  // Applies the result of an action. Returns the lists that are now outdated.
  std::vector<Category> Take(FriendAction action, const FriendReactionResult& result);
  void ForgetSuggestion(uint64_t playerId) { lists.RemoveData(Category::Recommended, playerId); }

  std::map<Category, glm::vec2> positions;  // the scroll position of each list

 private:
  engine::Task<> LoadFound(net::RequestOption option);

  Friend lists;
  std::set<Category> outdated, known = {Category::Search};
  bool hasSearched = false, hasRequested = false;
  std::string searchedWord;
};

}  // namespace social
