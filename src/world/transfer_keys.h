// The keys that are saved in place of transfer codes and their passwords, which can't be read from them. Deriving one
// takes long on purpose, against guessing.

#pragma once

#include <future>
#include <optional>
#include <string>

namespace world {

class TransferKeys {
 public:
  struct Entry {
    std::string code, key;
  };

  // Derives a key on a thread of its own, one at a time, so that guesses delay nobody else. Returns whether it is ready
  // for Derive(); until then, call it again. An empty code stands for a new one.
  bool Prepare(const std::string& code, const std::string& password);
  // Frees the thread for the next key.
  void Finish() { prepared.reset(); }

  // Returns the prepared key. Any other is derived at once.
  Entry Derive(const std::string& code, const std::string& password) const;

 private:
  struct Prepared {
    std::string code, password;
    std::shared_future<Entry> entry;  // waits for the thread when it is destroyed
  };
  std::optional<Prepared> prepared;
};

}  // namespace world
