// The party and notification services of the small world: nobody is in a party yet, and there is no news.

#pragma once

#include <memory>
#include <string>

namespace world {

class PartyServices {
 public:
  PartyServices();
  ~PartyServices();

  std::string Address() const;  // "localhost:PORT", for both

 private:
  struct Running;
  std::unique_ptr<Running> running;
};

}  // namespace world
