/*
 * Holds the one shared set of functions, created at first use.
 */
#include "features/home/title/entry_services.h"

namespace home {

EntryServices& EntryServices::Current() {
  static EntryServices services;
  return services;
}

}  // namespace home
