#include "app/currency.h"

#include "app/text/localized_format_string.h"
#include "engine/text/names.h"

namespace app {

std::string CurrencyName(Currency currency) { return Term(engine::EnumName(currency)); }

}  // namespace app
