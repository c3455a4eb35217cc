/*
 * Turns a locale name into a language and a country, and has ICU write numbers and money the way
 * that pair does. No ICU object is kept: each query builds a new format from the two strings, so
 * what one call changes on its format cannot reach the next.
 */
#include "standins/phone/PhoneLocale.h"

#include <unicode/decimfmt.h>
#include <unicode/locid.h>

namespace StandIns {
namespace {

using Symbol = icu::DecimalFormatSymbols::ENumberFormatSymbol;

std::string ToUtf8(const icu::UnicodeString& text)
{
    std::string utf8;
    return text.toUTF8String(utf8);
}

// A failed creation leaves a null pointer, and the cast of null is null as well, so the one test
// covers that and a format of another class.
std::unique_ptr<icu::DecimalFormat> MakeFormat(const PhoneLocale& locale, UNumberFormatStyle style)
{
    UErrorCode status = U_ZERO_ERROR;
    const icu::Locale place(locale.Language().c_str(), locale.Country().c_str());
    std::unique_ptr<icu::NumberFormat> format(icu::NumberFormat::createInstance(place, style, status));
    if (!dynamic_cast<icu::DecimalFormat*>(format.get())) {
        throw std::runtime_error("There is no number format for " + locale.Code());
    }
    return std::unique_ptr<icu::DecimalFormat>(static_cast<icu::DecimalFormat*>(format.release()));
}

std::string SymbolOf(const PhoneLocale& locale, Symbol symbol)
{
    return ToUtf8(MakeFormat(locale, UNUM_CURRENCY)->getDecimalFormatSymbols()->getSymbol(symbol));
}

std::string Format(icu::DecimalFormat& format, double number, int groupingSize)
{
    // Zero or less turns grouping off. With a size of 3, 1234567 becomes "1,234,567" for en-US.
    format.setGroupingUsed(groupingSize > 0);
    format.setGroupingSize(groupingSize);
    icu::UnicodeString text;
    return ToUtf8(format.format(number, text));
}

} // namespace

PhoneLocale::PhoneLocale(const std::string& name)
{
    icu::Locale locale = name.empty() ? icu::Locale::getDefault() : icu::Locale::createCanonical(name.c_str());
    UErrorCode status = U_ZERO_ERROR;
    // Fills in what the name leaves out: "de" gains the country DE. If language or country is
    // still empty after this, both fields keep their defaults, en and US.
    locale.addLikelySubtags(status);
    if (U_SUCCESS(status) && *locale.getLanguage() != '\0' && *locale.getCountry() != '\0') {
        language = locale.getLanguage();
        country = locale.getCountry();
    }
}

std::string PhoneLocale::CurrencyCode() const
{
    return SymbolOf(*this, Symbol::kIntlCurrencySymbol);
}

std::string PhoneLocale::CurrencySymbol() const
{
    return SymbolOf(*this, Symbol::kCurrencySymbol);
}

std::string PhoneLocale::FormatNumber(double number, int groupingSize) const
{
    return Format(*MakeFormat(*this, UNUM_DECIMAL), number, groupingSize);
}

std::string PhoneLocale::FormatMoney(double amount, int groupingSize, bool withSymbol) const
{
    const auto money = MakeFormat(*this, UNUM_CURRENCY);
    if (withSymbol) {
        return Format(*money, amount, groupingSize);
    }
    // The plain number takes its count of decimals from the currency format, so for de-DE 1234.5
    // with groups of 3 reads "1.234,50".
    const auto plain = MakeFormat(*this, UNUM_DECIMAL);
    plain->setMinimumFractionDigits(money->getMinimumFractionDigits());
    plain->setMaximumFractionDigits(money->getMaximumFractionDigits());
    return Format(*plain, amount, groupingSize);
}

std::string PhoneLocale::FormatPrice(double amount, const std::string& currencyCode) const
{
    const auto money = MakeFormat(*this, UNUM_CURRENCY);
    money->setCurrency(icu::UnicodeString::fromUTF8(currencyCode).getTerminatedBuffer());
    // Format overwrites the grouping, so the locale's own size is handed back to it.
    return Format(*money, amount, money->getGroupingSize());
}

} // namespace StandIns
