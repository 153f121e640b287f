#pragma once

#include <litehtml/litehtml.h>

namespace Internal {

/// The library that reads pages and lays them out takes them at their word: a small one can keep it busy for hours, or
/// use up the stack. Here stands what a page may ask of it. One that asks for more ends in a `FormatError`.
class PageLimits {
public:
    static constexpr int MostBytes = 256 << 10;

    /// Gives the page a new span of time, for one call into the library.
    void Renew();
    void CheckTime();

    /// Before the library reads the page.
    void CheckSource(const std::string& source);

    /// One that the time is checked in, for whatever tag.
    litehtml::element::ptr CreateElement(const std::string& tag, const litehtml::document::ptr& document);

private:
    double _end = 0;
    unsigned _looks = 0;
};

} // namespace Internal
